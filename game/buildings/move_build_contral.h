// Moves a building: it stays where it is while a pulsing copy looks for the new place.
#pragma once
#include "game/buildings/ground_drag.h"
#include "game/buildings/tint_pulse.h"

namespace Orbek {

class BuildingBase;

class MoveBuildContral : public Component {
public:
  Ref<SceneObject> m_ShowControlTran; // where confirm and cancel float
  FIELDS(m_ShowControlTran)

  void SetData(BuildingBase& building);
  void SetMovePos(vec3 _MovePos);
  bool AffirmMovePos(); // false: it can't stand there
  void CancleContral();
  bool g_CurrPosCanCreat() const;
  const Ref<BuildingBase>& g_BuildingBase() const { return m_BuildingBase; }

  void OnFrame() override;

private:
  Ref<BuildingBase> m_BuildingBase;
  GroundDrag drag_;
  TintPulse tint_;
  Ref<SceneObject> ghost_;
  std::optional<bool> fits_; // as the ghost shows it
};

} // namespace Orbek
