// Signs over buildings that something is wrong. A tap on one says what.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "game/scene/world_ui.h"

namespace Orbek {

class BuildingTip : public WorldUIBase {
public:
  Ref<Button> m_MySelfBtn;
  FIELDS(m_MySelfBtn)
  void OnCreate() override;

protected:
  virtual int Text() const = 0; // its place in the table of tips
};

class WUI_NotHaveBuildTip : public BuildingTip { // nobody works at this site
  int Text() const override { return 26; }
};
class WBuildWareHouseUI : public BuildingTip { // the store is full
  int Text() const override { return 28; }
};

// The lighthouse's fire.
class WUI_FireTip : public BuildingTip {
public:
  enum ShowType : int { FireDie, AboutFireDie };
  std::vector<Ref<SceneObject>> m_ShowIcons; // one for each
  FIELDS_AFTER(BuildingTip, m_ShowIcons)
  void SetData(ShowType type);

private:
  int Text() const override { return type_ == AboutFireDie ? 17 : 18; }
  ShowType type_ = FireDie;
};

// Something to work with is missing.
class WUI_NotHaveNeedMatTip : public BuildingTip {
public:
  Ref<Image> m_Icon;
  FIELDS_AFTER(BuildingTip, m_Icon)
  void SetData(int _MatID);

private:
  int Text() const override;
  int m_CurrShowMatID = -1;
};

} // namespace Orbek
