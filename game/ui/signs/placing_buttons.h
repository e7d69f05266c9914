// Confirm and cancel, beside a building that looks for its place. They lie on the buildings' layer: a press on any
// other button gives the place up.
#pragma once
#include "engine/ui/button.h"
#include "game/buildings/building_base.h"
#include "game/buildings/move_build_contral.h"
#include "game/scene/world_ui.h"

namespace Orbek {

class PlacingButtons : public WorldUIBase {
public:
  Ref<Button> m_CancleBtn, m_AffiremBtn;
  FIELDS(m_CancleBtn, m_AffiremBtn)
  Button& GetBuildBtn() const { return *m_AffiremBtn; } // the guide points at it

  void OnCreate() override;
  void OnUpdate() override { m_AffiremBtn->interactable = Fits(); }
  void UpDatePos() override; // never beyond the screen's edge, wherever the building is

protected:
  virtual bool Fits() const = 0;
};

// For a new building.
class WBuildCreatUI : public PlacingButtons {
public:
  void SetData(BuildingBase& building) { m_BuildingBase = &building; }
  void OnUpdate() override;

private:
  bool Fits() const override { return m_BuildingBase && m_BuildingBase->m_CurrPosCanCreat(); }
  Ref<BuildingBase> m_BuildingBase;
};

// For one that moves.
class WBuildControlUI : public PlacingButtons {
public:
  void SetData(MoveBuildContral& control) { m_MoveBuildContral = &control; }

private:
  bool Fits() const override { return m_MoveBuildContral && m_MoveBuildContral->g_CurrPosCanCreat(); }
  Ref<MoveBuildContral> m_MoveBuildContral;
};

} // namespace Orbek
