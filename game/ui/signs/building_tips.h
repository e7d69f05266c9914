// Signs over buildings that something is wrong. A tap on one says what.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "game/buildings/building_base.h"
#include "game/framework/text_name.h"
#include "game/scene/world_ui.h"
#include "texts/10.h"

namespace Orbek {

class BuildingBase;

class BuildingTip : public WorldUISign {
public:
  Ref<Button> m_MySelfBtn;
  FIELDS(m_MySelfBtn)
  void OnCreate() override;

protected:
  virtual void OnTap();
  virtual TextName Text() const = 0; // what a tap says
};

// Nobody works at this site. A tap brings somebody.
class WUI_NotHaveBuildTip : public BuildingTip {
public:
  Ref<BuildingBase> site;

private:
  TextName Text() const override;
};
class WUI_BurningTip : public BuildingTip { // it burns, and nobody is free to put it out
public:
  Ref<BuildingBase> building;

private:
  void OnTap() override;
  TextName Text() const override { return texts::t10::burning_alone; }
};
class WBuildWareHouseUI : public BuildingTip { // the store is full
  TextName Text() const override { return texts::t10::store_full; }
};

// The lighthouse's fire.
class WUI_FireTip : public BuildingTip {
public:
  enum ShowType : int { FireDie, AboutFireDie };
  std::vector<Ref<SceneObject>> m_ShowIcons; // one for each
  FIELDS_AFTER(BuildingTip, m_ShowIcons)
  void SetData(ShowType type);
  static TextName Says(ShowType type) { return type == FireDie ? texts::t10::light_fire : texts::t10::wood_comes; }
  // Opens the lighthouse's window, which says what is wrong as long as nobody works there.
  static void LeadToKeepers(ShowType type);

private:
  void OnTap() override { LeadToKeepers(type_); }
  TextName Text() const override { return Says(type_); }
  ShowType type_ = FireDie;
};

// Something to work with is missing.
class WUI_NotHaveNeedMatTip : public BuildingTip {
public:
  Ref<Image> m_Icon;
  FIELDS_AFTER(BuildingTip, m_Icon)
  void SetData(int _MatID);

private:
  TextName Text() const override;
  int m_CurrShowMatID = -1;
};

} // namespace Orbek
