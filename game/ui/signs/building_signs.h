// What floats over a building: the buttons that place it, how far its construction is, its hit points, what is wrong.
#pragma once
#include "game/buildings/building_base.h"
#include "game/ui/signs/building_badge.h"
#include "game/ui/signs/building_bars.h"
#include "game/ui/signs/building_tips.h"
#include "game/ui/signs/placing_buttons.h"

namespace Orbek {

// Stands beside the BuildingBase.
class BuildingSigns : public Component {
public:
  Ref<SceneObject> m_SiteUIPos; // where the signs of a new site float; it is lower than the building
  FIELDS(m_SiteUIPos)

  // Those inside; their building's behaviour asks for it.
  UIBuildItem* ShowAIBuildUI(int x);
  void ShowAIBuildUI(bool isZZZ); // sleepers show by night only
  void HideAIBuildUI();

  void OnCreate() override;
  void OnFrame() override;
  void OnDestroy() override;

private:
  AIBuildUIControl& Badge();
  SceneObject& WorkPos() const;
  void ShowWork(); // the bar of the present phase
  void HideWork();
  void ShowHP();
  void ShowBurning();

  Ref<BuildingBase> building_;
  Ref<WBuildCreatUI> m_CreatWorldUI;
  Ref<WUI_CreatMatBar> m_CreatMatBar;
  Ref<WUI_CreatBuildBar> m_CreatBuildBar;
  Ref<WUI_NotHaveBuildTip> m_NotHaveBuildTip;
  Ref<WUI_BurningTip> burning_;
  Ref<WUI_BuildHPBar> m_BuildHPBar;
  Ref<AIBuildUIControl> AIBuildUIControl_;
  float workTime_ = 0, m_ShowHpTime = 0; // seconds for which the bars stay
};

// The buttons of one that moves, beside its handle.
class MoveSigns : public Component {
public:
  void OnStart() override;
  void OnDestroy() override;

private:
  Ref<WBuildControlUI> buttons_;
};

} // namespace Orbek
