// A box is opened: tap, light, and one thing after the other; then all of it at once. It has been paid by then.
#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/skeleton.h"
#include "engine/ui/text.h"
#include "game/framework/rows.h"
#include "game/framework/ui_base.h"
#include "game/rewards/treasure_box.h"

namespace Orbek {

struct UIBoxRewardData : UIDataBase {
  BoxRewardType m_BoxRewardType = BoxRewardType::Normal;
  std::vector<ShowRewardData> m_ShowRewardDatas;
  FIELDS(m_BoxRewardType)
};

// What both cards have in common: they fly in, turn over and say what they are.
class RewardCard : public Component {
public:
  // Calls when all of it has been shown; at twice the speed for those in a hurry.
  void SetData(const ShowRewardData& reward, std::function<void()> shown);
  void SetAddSpeedAni() { m_OpenSequence.Speed(2); }

protected:
  virtual void ShowItem(const ShowRewardData& reward) = 0;
  virtual void Build(Sequence& timeline) = 0; // what appears, and when
  virtual void OnComplete(const ShowRewardData&) {}

private:
  Sequence m_OpenSequence;
};

class ResRewardAniItem : public RewardCard {
public:
  Ref<SceneObject> m_BorderGroup, m_HaveStrGroup, m_ResHaveGrop;
  Ref<Image> m_HaveResIcon, m_CurrResIcon;
  Ref<Text> m_HaveResNum, m_CurrResNum, m_RewardResName, m_RewardResDes;
  FIELDS(m_BorderGroup, m_HaveStrGroup, m_ResHaveGrop, m_HaveResIcon, m_CurrResIcon, m_HaveResNum, m_CurrResNum,
         m_RewardResName, m_RewardResDes)

private:
  void ShowItem(const ShowRewardData& reward) override;
  void Build(Sequence& timeline) override;
  void OnComplete(const ShowRewardData& reward) override;
};

class RoleRewardAniItem : public RewardCard {
public:
  std::vector<Ref<SceneObject>> m_CompoundBGbjs; // by rarity
  Ref<SceneObject> m_BorderCanvasGroup, m_RareDuStrGroup, m_RewardRoleAddGroup;
  Ref<SceneObject> m_NewObj, m_NewObjTran; // a new hero ...
  Ref<SceneObject> m_Compoundbjs;          // ... or pieces of one that is known
  Ref<SceneObject> m_UpLvIconObj;          // enough for another star
  Ref<Image> m_RoleIcon, m_EffIcon, m_CompoundBar;
  Ref<Text> m_RareDuStr, m_RewardRoleName, m_RewardRoleDes, m_RewardRoleAdd, m_Level, m_AddNum, m_CurrNum, m_NewAddNum;
  FIELDS(m_CompoundBGbjs, m_BorderCanvasGroup, m_RareDuStrGroup, m_RewardRoleAddGroup, m_NewObj, m_NewObjTran,
         m_Compoundbjs, m_UpLvIconObj, m_RoleIcon, m_EffIcon, m_CompoundBar, m_RareDuStr, m_RewardRoleName,
         m_RewardRoleDes, m_RewardRoleAdd, m_Level, m_AddNum, m_CurrNum, m_NewAddNum)

private:
  void ShowItem(const ShowRewardData& reward) override;
  void Build(Sequence& timeline) override;
  void OnComplete(const ShowRewardData& reward) override;
  void ShowPieces(int id, int num, float seconds);
};

class ShowOneRewardWindow : public Component {
public:
  std::vector<Ref<Skeleton>> m_BoxNormalAnis; // by the kind of box
  Ref<Button> m_OpenBtn, m_SkipBtn;
  Ref<SceneObject> m_RewardNumTran;
  Ref<Text> m_RewardNumStr, m_LickStr;
  Ref<Skeleton> CardLightOpenAni, CardLightZuanDongAni;
  Ref<ResRewardAniItem> m_ResRewardAniItem;
  Ref<RoleRewardAniItem> m_RoleRewardAniItem;
  FIELDS(m_BoxNormalAnis, m_OpenBtn, m_SkipBtn, m_RewardNumTran, m_RewardNumStr, m_LickStr, CardLightOpenAni,
         CardLightZuanDongAni, m_ResRewardAniItem, m_RoleRewardAniItem)

  void SetData(const UIBoxRewardData& data);
  void OnCreate() override;
  void OnFrame() override;

private:
  void OpenBox();
  void Reveal(); // the light is at its brightest
  Skeleton& Box() const;
  UIBoxRewardData data_;
  size_t shown_ = 0;
  bool m_IsPlaying = false;
  float m_CurrAutoLick = 0; // seconds since the last touch
};

class ShowAllRewardItem : public RowOf<ShowRewardData> {
public:
  Ref<SceneObject> m_ResRewardObj, m_RoleRewardObj, m_NewObj;
  std::vector<Ref<SceneObject>> m_RoleBGs;
  Ref<Image> m_ResRewardIcon, m_RoleIcon;
  Ref<Text> m_ResRewardNum, m_AddNumNum, m_RoleLvDes;
  FIELDS(m_ResRewardObj, m_RoleRewardObj, m_NewObj, m_RoleBGs, m_ResRewardIcon, m_RoleIcon, m_ResRewardNum, m_AddNumNum,
         m_RoleLvDes)
  void Show() override;
};

class UIBoxReward : public UIWindow<UIBoxRewardData> {
public:
  std::vector<Ref<SceneObject>> m_BG;
  Ref<Orbek::ShowOneRewardWindow> ShowOneRewardWindow;
  Ref<SceneObject> ShowAllRewardWindow;
  Ref<Rect> AllYours;
  Rows<ShowAllRewardItem> m_ItemParent;
  Ref<Button> m_GetBtn;
  FIELDS_AFTER(UIBase, m_BG, ShowOneRewardWindow, ShowAllRewardWindow, AllYours, m_ItemParent, m_GetBtn)

  void OpenAllRewardPanel();
  void OnInit() override;
  void OnShow() override;

  // What was drawn more than once comes out as one card.
  static std::vector<ShowRewardData> Together(const std::vector<ShowRewardData>& all);
  // The same as the last page lists them: pieces of known heroes after everything else.
  static std::vector<ShowRewardData> Summary(const std::vector<ShowRewardData>& all);
};

} // namespace Orbek
