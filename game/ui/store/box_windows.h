// The windows before a box is opened: what is in it, how likely, and what it takes.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/skeleton.h"
#include "engine/ui/text.h"
#include "game/framework/rows.h"
#include "game/framework/ui_base.h"
#include "game/rewards/treasure_box.h"

namespace Orbek {

// Something that a box holds, by its pool.
class BoxRewardItem : public RowOf<int> {
public:
  Ref<Image> m_RewardIcon;
  Ref<Text> m_RewardDes, Percent;
  Ref<SceneObject> percentTxt; // how likely it is; only for what isn't certain
  FIELDS(m_RewardIcon, m_RewardDes, Percent, percentTxt)
  void OnCreate() override;
  void Show() override;
};

// Says more about it, for a moment.
class BoxItemTips : public Component {
public:
  Ref<Text> nameTxt, contentTxt, Odds;
  Ref<Rect> Body, arrowTrans;
  FIELDS(nameTxt, contentTxt, Odds, Body, arrowTrans)
  void Show(BoxRewardType box, int pool, const SceneObject& above);
  void OnFrame() override;

private:
  float left_ = 0; // seconds
};

struct UIBoxTipsData : UIDataBase {
  BoxRewardType m_BoxRewardType = BoxRewardType::Normal;
  FIELDS(m_BoxRewardType)
};

class BoxWindow : public UIWindow<UIBoxTipsData> {
public:
  Ref<Text> m_BoxName, m_GetBoxDes;
  Rows<BoxRewardItem> m_MustRewardItemParent;
  Ref<Button> m_OpenBtn, m_CloseBtn, m_CloseBGBtn;
  Ref<BoxItemTips> tips;
  FIELDS_AFTER(UIBase, m_BoxName, m_GetBoxDes, m_MustRewardItemParent, m_OpenBtn, m_CloseBtn, m_CloseBGBtn, tips)

  void OnInit() override;
  void OnShow() override;

protected:
  virtual void Press() = 0; // the button
  virtual Skeleton& Box() = 0;
  static void Open(BoxRewardType type);
};

// Washed ashore: free every few hours, for a video in between.
class UIBoxTips : public BoxWindow {
public:
  Ref<Skeleton> m_BoxNormalAni;
  Ref<SceneObject> m_ProbabilityRewardObj, m_ADSObj, Waits; // its chances; a video opens it; what one waits for
  Rows<BoxRewardItem> m_ProbabilityRewardItemParent;
  Ref<Text> m_OpenStr;
  FIELDS_AFTER(BoxWindow, m_BoxNormalAni, m_ProbabilityRewardObj, m_ADSObj, Waits, m_ProbabilityRewardItemParent,
               m_OpenStr)

  void OnShow() override;
  void OnFrame() override;

private:
  void Press() override;
  Skeleton& Box() override { return *m_BoxNormalAni; }
  void ShowWay();
};

// Bought with diamonds.
class UIBoxSpecialTips : public BoxWindow {
public:
  Ref<SceneObject> Deck, Deep;
  Ref<Skeleton> m_BoxAdvanceAni, m_BoxRareAni;
  Ref<Text> m_CostNum, Diamonds;
  FIELDS_AFTER(BoxWindow, Deck, Deep, m_BoxAdvanceAni, m_BoxRareAni, m_CostNum, Diamonds)

  void OnShow() override;

private:
  void Press() override;
  Skeleton& Box() override;
  int Price() const;
};

} // namespace Orbek
