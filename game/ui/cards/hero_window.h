// One hero: who it is, what it does, how it grows. Left and right lead to the others.
#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/framework/ui_base.h"
#include "game/ui/cards/ability_page.h"

namespace Orbek {

struct UIRoleCardDesData : UIDataBase {
  int hero = 0;
  std::vector<int> among;             // the others, in their order
  std::function<void()> NpcShow = {}; // when it closes
  FIELDS(hero, among)
};

class UIRoleCardDes : public UIWindow<UIRoleCardDesData> {
public:
  std::vector<Ref<SceneObject>> m_RareBGs, m_StarBGObjs;
  Ref<Button> Dim, close_Btn, m_LeftBtn, m_RightBtn, m_UpStarBtn, m_UpLvBtn, m_GetBtn, m_EffBtn, SkillBtn, WiaponBtn;
  Ref<Text> m_RoleName, m_RoleDes, m_RoleAttStr, AttackValue, DefenseValue, HPValue, SpeedValue, m_DebrisNum, m_LvDes,
      m_ExpDes, m_UnlockBuildTipDes, m_EffDes;
  Ref<Image> m_RoleIcon, m_Efficon, jobImg, m_DebrisIcon, Band;
  Ref<SceneObject> m_UnlockObj, Unknown, m_Lockobj, Helps, m_EffObj, m_MaxUpStarObj, m_UpStarBigEff, m_UpStarMinEff;
  Ref<SceneObject> m_UpLvShowTran;    // holds the effects of new levels
  Ref<SceneObject> SkillDot, GearDot; // it can be better
  Ref<SceneObject> propertyPanel;
  Ref<Button> ClosePropBtn;
  Ref<AbilityPage> SkillPanel, WiaponPanel;
  FIELDS_AFTER(UIBase, m_RareBGs, m_StarBGObjs, Dim, close_Btn, m_LeftBtn, m_RightBtn, m_UpStarBtn, m_UpLvBtn, m_GetBtn,
               m_EffBtn, SkillBtn, WiaponBtn, m_RoleName, m_RoleDes, m_RoleAttStr, AttackValue, DefenseValue, HPValue,
               SpeedValue, m_DebrisNum, m_LvDes, m_ExpDes, m_UnlockBuildTipDes, m_EffDes, m_RoleIcon, m_Efficon, jobImg,
               m_DebrisIcon, Band, m_UnlockObj, Unknown, m_Lockobj, Helps, m_EffObj, m_MaxUpStarObj, m_UpStarBigEff,
               m_UpStarMinEff, m_UpLvShowTran, SkillDot, GearDot, propertyPanel, ClosePropBtn, SkillPanel, WiaponPanel)

  void OnInit() override;
  void OnShow() override;
  void OnHide() override;
  void OnFrame() override;

private:
  void ShowPanel();
  void ShowGrowth(CardData& card);
  void ShowAbility(bool gear);
  void ShowStarEffect();
  void ShowUpLvEff();
  void HideEffects();
  void Turn(int way);
  void UpCardLv();
  int64_t explained_ = 0; // the frame in which the bubble opened
};

struct UIRoleUpStarData : UIDataBase {
  int m_CardID = 0;
  FIELDS(m_CardID)
};

// One more star: the hero steps out, and the next star waits over its head.
class UIRoleUpStar : public UIWindow<UIRoleUpStarData> {
public:
  std::vector<Ref<SceneObject>> m_StarBGObjs;
  Ref<Button> Bigclose_Btn, close_Btn, m_UpStar_Btn;
  Ref<Image> Hero, m_RoleIcon;
  Ref<SceneObject> Next, Rays;
  Ref<Text> m_CurrMaxLv, m_NextMaxLv, m_RoleNum, m_UpStatPropNum;
  FIELDS_AFTER(UIBase, m_StarBGObjs, Bigclose_Btn, close_Btn, m_UpStar_Btn, Hero, m_RoleIcon, Next, Rays, m_CurrMaxLv,
               m_NextMaxLv, m_RoleNum, m_UpStatPropNum)

  void OnInit() override;
  void OnShow() override;

private:
  void UpStar();
};

struct UINpcBulidTipsData : UIDataBase {
  int npc_id = 0;
  FIELDS(npc_id)
};

// A hero who would help in a building, but hasn't been met yet.
class UINpcBulidTips : public UIWindow<UINpcBulidTipsData> {
public:
  Ref<Button> closeBG_Btn, close_Btn, affirm_Btn;
  Ref<Image> npc_img;
  FIELDS_AFTER(UIBase, closeBG_Btn, close_Btn, affirm_Btn, npc_img)

  void OnInit() override;
  void OnShow() override;
};

} // namespace Orbek
