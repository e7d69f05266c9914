// A building that isn't finished: first its materials come, then the builders work.
#pragma once
#include "engine/ui/button.h"
#include "game/ui/buildings/building_panel.h"
#include "game/ui/price.h"

namespace Orbek {

// A material on its way to the site: how much it takes, or a tick once it is there.
class CreatAndMatItem : public RowOf<Cost> {
public:
  Ref<Image> m_Icon;
  Ref<Text> m_Num;
  Ref<SceneObject> m_FullBg, m_NotFullBg, m_DaGou;
  FIELDS(m_Icon, m_Num, m_FullBg, m_NotFullBg, m_DaGou)
  void Show() override;
  void SetThere(bool there);
};

class BuildingSite : public BuildingPanel {
public:
  Ref<Text> m_PeopleNumDes, m_CurrBarDes;
  Ref<SceneObject> m_FullMatStr, m_FullEnduranceStr, m_NotPeopleBuildTip, Hurry;
  Ref<Image> m_FullMatBar, m_FullEnduranceBar;
  Rows<CreatAndMatItem> Materials;
  Ref<Button> m_FishNowBtn;
  Ref<Text> m_FinishMatNum;
  FIELDS(m_PeopleNumDes, m_CurrBarDes, m_FullMatStr, m_FullEnduranceStr, m_NotPeopleBuildTip, Hurry, m_FullMatBar,
         m_FullEnduranceBar, Materials, m_FishNowBtn, m_FinishMatNum)

  void OnCreate() override;

protected:
  void OnBind() override;
  void Show() override;

private:
  float Done() const; // of what the present half needs
  void ShowPeople();
  float shown_ = 0;
  bool works_ = false; // in its second half
};

} // namespace Orbek
