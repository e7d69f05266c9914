/*
 * Shows the month as one button per day and lets the player sign today or make up for a missed day
 * with a video. DailySign keeps the record; the window redraws from it when shown, after each
 * success and when the day changes.
 */
#include "game/ui/store/ui_daily_sign_pop.h"
#include "game/framework/ui_mgr.h"
#include "game/rewards/daily_sign.h"
#include "game/rewards/sdk_ad_mgr.h"
#include "game/tables/static_value.h"
#include "game/ui/store/get_goods_panel.h"

namespace Orbek {
COMPONENT(SignButton)
COMPONENT(UIDailySignPop)

void SignButton::Show() {
  const int today = DailySign::Today();
  const bool done = DailySign::Signed(item), missed = DailySign::Missed(item);
  Bg2->SetActive(item == today);
  Resign->SetActive(missed);
  ClaimedMask->SetActive(done);
  // The number gives way to the mark of a signed or missed day.
  Date->Object().SetActive(!done && !missed);
  Date->Set(std::to_string(item));
}

void UIDailySignPop::OnInit() {
  ClosedBy({_closeBtn1, _closeBtn2});
  _signBtn->clicked.Listen(*this, [this] {
    SDK_AD_Mgr::SendData("Checkin_UI_Checkin");
    if (DailySign::Sign()) Got();
  });
  _resignBtn->clicked.Listen(*this, [this] {
    // Day and month are fixed before the video, since midnight may pass while it plays. A day of 0
    // means none was missed.
    const int day = DailySign::FirstMissed(), month = DailySign::Month();
    if (day == 0) return;
    SDK_AD_Mgr::SendData("AD_Checkin");
    SDK_AD_Mgr::PlayRewardVideo(AdTypeID::ads_DailySign, [=, window = Ref(this)] {
      // MakeUp stands first, so the day is made up even if the window has gone; only the reward
      // window is left out.
      if (DailySign::MakeUp(day, month) && window) window->Got();
    });
  });
}

void UIDailySignPop::OnShow() {
  Object().MoveLast();
  ResetPanel();
  SDK_AD_Mgr::HandleEntryAdScenario("Checkin_UI");
  SDK_AD_Mgr::SendData("Checkin_UI");
}

void UIDailySignPop::ResetPanel() {
  shownDay_ = DailySign::Today();
  std::vector<int> days;
  for (int day = 1; day <= DailySign::DaysInMonth(); ++day) days.push_back(day);
  _signButtonParent.Fill(days);
}

void UIDailySignPop::OnFrame() { // midnight may pass
  if (shownDay_ != DailySign::Today()) ResetPanel();
  _signBtn->interactable = DailySign::CanSign();
  _resignBtn->interactable = DailySign::CanMakeUp() && SDK_AD_Mgr::CheckAdReady();
}

void UIDailySignPop::Got() {
  UIMgr::Ins().ShowUI<GetGoodsPanel>(
      {.goods = GoodsType::jewel_sign, .all = {{StaticValue::DiamPropID, DailySign::Diamonds}}});
  SDK_AD_Mgr::SendData("Checkin_Reward_UI");
  ResetPanel();
}

} // namespace Orbek
