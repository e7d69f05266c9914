// The small windows over the cave: what the heroes found, more stamina, how a fight ended.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/framework/skeleton_anim_play.h"
#include "game/ui/store/gain_row.h"

namespace Orbek {

// Pearls that the heroes found while nobody needed them.
class AwardTips : public Component {
public:
  Ref<Slider> EndBar_Slider;
  Ref<Text> CD1_Text, exp_num, AwardTitleTips_Text;
  Ref<Button> AwardGet_btn, ADAwardGet_btn;
  Ref<SceneObject> ICON_IMG;
  FIELDS(EndBar_Slider, CD1_Text, exp_num, AwardTitleTips_Text, AwardGet_btn, ADAwardGet_btn, ICON_IMG)
  void OnCreate() override;
  void OnEnable() override;
  void OnFrame() override;

private:
  void Show();
  void Collect(int times);
  float timeCd_ = 0;
};

// More stamina: for gold, or once a day for a video.
class VitTips : public Component {
public:
  Ref<Text> VitTitleTips_Text, VitGet_Text, VitAd_Text;
  Ref<Button> VitGet_btn, VitAD_btn, Vit_X, VitClose_Btn;
  FIELDS(VitTitleTips_Text, VitGet_Text, VitAd_Text, VitGet_btn, VitAD_btn, Vit_X, VitClose_Btn)
  void OnCreate() override;
  void OnEnable() override;
};

class CompleteSettle : public Component {
public:
  Ref<SceneObject> succeed, fail_obj;
  Ref<SkeletonAnimPlay> winSkeleton, failSkeleton;
  Ref<Text> NEXT_Text, failTips_Text;
  Ref<Button> NEXT_btn, Twice_btn; // a great boss pays a second time for a video
  Rows<GainRow> succeedItem_obj;
  FIELDS(succeed, fail_obj, winSkeleton, failSkeleton, NEXT_Text, failTips_Text, NEXT_btn, Twice_btn, succeedItem_obj)

  Event<> next;      // on to the present stage
  Event<> paidTwice; // it flies to its counters, behind the cave
  void Show(bool won, const std::vector<int>& reward, bool great);
  void OnCreate() override;

private:
  std::vector<int> ExpIdNumDic_; // what the video would pay
};

} // namespace Orbek
