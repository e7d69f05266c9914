/*
 * Handles three small windows: collecting what exploration found, getting stamina, and the result
 * of a fight. Cave and Exploration keep the values; the windows read them when shown and redraw
 * after a change. Rewards for a video are given in a callback that may run after its window is
 * gone, so these callbacks do not depend on the window to pay.
 */
#include "game/ui/cave/cave_tips.h"
#include "game/cave/cave.h"
#include "game/framework/language_mgr.h"
#include "game/framework/math_tools.h"
#include "game/framework/music_mgr.h"
#include "game/framework/tips.h"
#include "game/rewards/sdk_ad_mgr.h"
#include "game/state/cooldowns.h"
#include "game/tables/static_value.h"
#include "game/ui/store/ui_res_eff.h"
#include "texts/1.h"
#include "texts/10.h"
#include "texts/149.h"

namespace Orbek {
COMPONENT(AwardTips)
COMPONENT(VitTips)
COMPONENT(CompleteSettle)
namespace {

constexpr float Looks = 29; // seconds between two counts of what was found

} // namespace

// ---- found on the way ----

void AwardTips::OnCreate() {
  AwardGet_btn->clicked.Listen(*this, [this] { Collect(1); });
  ADAwardGet_btn->clicked.Listen(*this, [this] {
    // If the window has gone when the video ends, the double amount is still collected, just
    // without the flying pearls.
    SDK_AD_Mgr::PlayRewardVideo(AdTypeID::ads_gameLevel, [tips = Ref(this)] {
      if (tips) tips->Collect(2);
      else Exploration::Collect(2);
    });
  });
}
void AwardTips::OnEnable() {
  Show();
  SDK_AD_Mgr::SetBtnInteractable(*ADAwardGet_btn);
}

void AwardTips::Show() {
  timeCd_ = 0;
  // Called before Found() is read, so that the count shown includes what OnHook adds.
  Exploration::OnHook();
  exp_num->Set(MathToolss::GetLongString(Exploration::Found()));
  ADAwardGet_btn->Object().SetActive(Exploration::CanDouble());
  AwardGet_btn->interactable = Exploration::Found() > 0;
  LanguageMgr::SetTranstion(AwardTitleTips_Text.get(), texts::t149::explore,
                            {Exploration::FirstRate(), Exploration::Rate()});
}
void AwardTips::OnFrame() {
  timeCd_ += InWorld().clock.Delta();
  // The bar and the clock move each frame, while the count is renewed only after more than 29
  // seconds. Show sets the timer back to zero.
  if (timeCd_ > Looks) Show();
  EndBar_Slider->Set(Exploration::Progress());
  CD1_Text->Set(CooldownTextWithHours(Exploration::Left()));
}

void AwardTips::Collect(int times) {
  // Nothing flies when nothing was collected, but the window is redrawn in either case.
  if (const int found = Exploration::Collect(times)) UIResEff::SetEffShow(StaticValue::ExpGemID, found, ICON_IMG.get());
  Show();
}

// ---- stamina ----

void VitTips::OnCreate() {
  for (auto& close : {Vit_X, VitClose_Btn}) close->clicked.Listen(*this, [this] { Object().SetActive(false); });
  VitGet_btn->clicked.Listen(*this, [this] {
    if (Cave::BuyStamina()) Object().SetActive(false);
    else ShowGameTip(texts::t10::short_);
  });
  VitAD_btn->clicked.Listen(*this, [this] {
    SDK_AD_Mgr::SendData("AD_GetTravelSupply");
    Object().SetActive(false);
    SDK_AD_Mgr::PlayRewardVideo(AdTypeID::ads_gameLevel_Vit, [] { Cave::WatchForStamina(); });
  });
}
void VitTips::OnEnable() {
  // adNum counts against the one video a day: at 0 the label says (1/1) and the button may work,
  // above that (0/1).
  const bool today = Cave::Data().adNum <= 0;
  LanguageMgr::SetTranstion(VitTitleTips_Text.get(), texts::t1::stamina_des,
                            {PZB_PlayOnHook_DataGetter::GetDataByID(CaveRule::StaminaSale).Vit});
  VitGet_Text->Set(MathToolss::GetLongString(Cave::StaminaPrice()));
  VitAd_Text->Set(LanguageMgr::GetNewTranstion(texts::t1::stamina_get) + (today ? " (1/1)" : " (0/1)"));
  VitAD_btn->interactable = today && SDK_AD_Mgr::CheckAdReady();
}

// ---- the end of a fight ----

void CompleteSettle::OnCreate() {
  NEXT_btn->clicked.Listen(*this, [this] { next(); });
  Twice_btn->clicked.Listen(*this, [this] {
    // Takes its own copy of the reward, because a later Show may replace ExpIdNumDic_ while the
    // video plays.
    SDK_AD_Mgr::PlayRewardVideo(AdTypeID::ads_advReward, [window = Ref(this), reward = ExpIdNumDic_] {
      // Paid before the window is looked at, so closing it does not cost the player the reward.
      Cave::Pay(reward);
      if (window) window->paidTwice();
      ShowGains(AsGoods(reward));
    });
  });
}

void CompleteSettle::Show(bool won, const std::vector<int>& reward, bool great) {
  Object().SetActive(true);
  succeed->SetActive(won);
  fail_obj->SetActive(!won);
  MusicMgr::Ins().PlayBattleMusicEff(won ? SoundType::win : SoundType::lose);
  won ? winSkeleton->PlayAnim("win") : failSkeleton->PlayAnim("fail");
  const bool twice = great && SDK_AD_Mgr::CheckAdReady();
  // Filled only when the second payment is offered, in step with the button below.
  ExpIdNumDic_ = twice ? reward : std::vector<int>();
  Twice_btn->Object().SetActive(twice);
  // Given as a function, so that the advice is worked out when the text is set.
  if (!won) LanguageMgr::SetTranstion(failTips_Text.get(), [this] { failTips_Text->Set(Cave::Advice()); });
  succeedItem_obj.Fill(AsGoods(reward));
  LanguageMgr::SetTranstion(NEXT_Text.get(), won ? texts::t149::next : texts::t149::retry);
}

} // namespace Orbek
