// The lower part of a building's window: what the next level takes and brings, how far it is, or that there is none.
#pragma once
#include "engine/ui/button.h"
#include "game/buildings/next_level_order.h"
#include "game/ui/buildings/building_panel.h"
#include "game/ui/price.h"

namespace Orbek {

void ShowRefusal(Refusal refusal); // says why the next level can't begin

class BuildUpLvWindow : public BuildingPanel {
public:
  // The next level can be ordered ...
  Ref<SceneObject> m_UpLvMatWindow, m_DeficiencyHonor;
  Rows<Price> m_UpLvMatsParent;
  Ref<Text> Honor, m_HonorNum;
  Ref<Button> m_UpBuildBtn;
  // ... or is being built.
  Ref<SceneObject> m_BuildingWindow, m_NotPeopleBuildTip;
  Ref<Image> m_BuildingBar;
  Ref<Text> m_BuildTimeDes;
  Ref<Price> m_FinishMatParent;
  Ref<Button> m_FinishBtn;
  Ref<SceneObject> Hands; // in its place while nothing is offered: how many build
  Ref<Text> m_HandsNum;
  FIELDS(m_UpLvMatWindow, m_DeficiencyHonor, m_UpLvMatsParent, Honor, m_HonorNum, m_UpBuildBtn, m_BuildingWindow,
         m_NotPeopleBuildTip, m_BuildingBar, m_BuildTimeDes, m_FinishMatParent, m_FinishBtn, Hands, m_HandsNum)

  void OnCreate() override;
  void UpLvBuild();
  void FinishCreat();

protected:
  void OnBind() override;
  void Show() override;

private:
  void ShowUpLvMat();
  void ShowBuildingWindow();
  void UpdateEduranceBar(float seconds);
};

class BuildMaxLevelWindow : public BuildingPanel {
public:
  Ref<Image> m_BuildIcon;
  FIELDS(m_BuildIcon)

protected:
  void Show() override;
};

} // namespace Orbek
