// One of a building's efficiency tracks, on kit/efficiency: how far it is, what it gives, and the button that pays its
// next step. The window BuildDesWindow shows both tracks of a building.
#pragma once
#include "engine/ui/button.h"
#include "game/production/build_efficiency.h"
#include "game/ui/buildings/building_panel.h"
#include "game/ui/buildings/show_eff_setting.h"
#include "game/ui/price.h"

namespace Orbek {

class BuildEffItem : public BuildingPanel {
public:
  bool minor = false;                              // which of the two
  Ref<Image> m_EffIcon, m_EffLvBar, m_EffLvBigBar; // of the stage; of what the building's level allows
  Ref<Text> m_EffName, m_EffLv;
  Ref<Image> m_ShowPropertyIcon; // what it raises ...
  Ref<Text> m_ShowPropertyCurrNum;
  Ref<SceneObject> m_TargetPropertyParent; // ... and what the end of the stage brings besides
  Ref<Image> m_TargetPropertyIcon;
  Ref<Text> m_TargetPropertyDes;
  Ref<Price> m_CanUpObj;
  Ref<SceneObject> m_CanNotUpObj; // in place of the price, with the reason
  Ref<Text> m_UnLockDesStr;
  Ref<Button> m_UpLvBtn;
  Ref<ShowEffSetting> m_IconChanageEff;
  FIELDS(minor, m_EffIcon, m_EffLvBar, m_EffLvBigBar, m_EffName, m_EffLv, m_ShowPropertyIcon, m_ShowPropertyCurrNum,
         m_TargetPropertyParent, m_TargetPropertyIcon, m_TargetPropertyDes, m_CanUpObj, m_CanNotUpObj, m_UnLockDesStr,
         m_UpLvBtn, m_IconChanageEff)

  void OnCreate() override;

protected:
  void OnBind() override;
  void Show() override;

private:
  void ShowIcon();
  void ShowBars();
  void ShowTarger();
  void ShowCurrAdd();
  void ShowUpLvBtn();
  void UpLvEff();
  std::unique_ptr<BuildEfficiency> track_;
  std::string m_CurrShowIcon; // empty: nothing has been shown of this building yet
  float shown_ = 0;           // of the stage
};

} // namespace Orbek
