/*
 * Shows what is in a raiders' box and pays it out, as it is or raised by a video. Both buttons
 * lead to Open, which takes the award at once, then plays the chest, closes the window and shows
 * the gains. The box may vanish meanwhile, so it is held by Ref and OnFrame closes the window once
 * it has gone.
 */
#include "game/ui/raid/monster_award_box_panel.h"
#include "engine/core/format.h"
#include "game/framework/math_tools.h"
#include "game/rewards/sdk_ad_mgr.h"
#include "game/state/global_function.h"
#include "game/tables/static_value.h"
#include "game/ui/store/open_chest.h"
#include "game/ui/store/ui_res_eff.h"

namespace Orbek {
COMPONENT(AwardItem)
COMPONENT(MonsterAwardBoxPanel)

void AwardItem::Show() {
  icon->SetSprite(GlobalFunction::GetBigPropIcon(item.first));
  count->Set(MathToolss::GetLongString(item.second));
}

void MonsterAwardBoxPanel::OnInit() {
  ClosedBy({CloseBg_btn, Close_btn});
  Receive_Btn->clicked.Listen(*this, [this] { Open(false); });
  AdsDouble_Btn->clicked.Listen(*this, [this] {
    const Ref<MonsterBoxAward> box = mPanelData.box;
    box->waits = true; // it won't go meanwhile
    Use<Publishing>().videoOver.Listen(Showing(), [box] {
      if (box) box->waits = false;
    });
    SDK_AD_Mgr::PlayRewardVideo(AdTypeID::ads_monsterBox, [window = Ref(this), box] {
      // If the window was closed during the video, the box pays out directly, without the chest.
      if (window && !window->Closing()) window->Open(true);
      else if (box) box->ReceiveAward(true);
    });
  });
}

void MonsterAwardBoxPanel::Open(bool video) {
  if (!mPanelData.box || opens_) return;
  // Stops a second tap from paying twice, and keeps OnFrame from closing the window under the
  // chest if the box goes once it is emptied.
  opens_ = true;
  std::vector<Goods> paid;
  for (const auto& [id, count] : mPanelData.box->ReceiveAward(video)) paid.push_back({id, count});
  const auto shown = std::ranges::find_if(boxIcon, [](auto& one) { return one->ActiveSelf(); });
  OpenChest(*this, *(*shown)->Get<Skeleton>(), [this, paid] {
    opens_ = false;
    ClosePanel();
    ShowGains(paid);
  });
}

void MonsterAwardBoxPanel::OnShow() {
  const MonsterBoxAwardSave& award = mPanelData.box->awardSave();
  std::vector<std::pair<int, int>> awards;
  for (const auto& [id, count] : award.awards) awards.emplace_back(id, count);
  awardItem.Fill(awards);
  PiecesNote->SetActive(award.awards.Contains(StaticValue::MapFragPropID));
  // Level 2 lights boxIcon[1]. Open plays the chest of the lit icon, so the level must have one.
  for (size_t i = 0; i < boxIcon.size(); ++i) boxIcon[i]->SetActive(int(i) + 1 == award.level);
  AdsDoule_text->Set(Format("x{0}", MonsterBoxAward::AdsFactor()));
  AdsDouble_Btn->interactable = SDK_AD_Mgr::CheckAdReady();
}

void MonsterAwardBoxPanel::OnFrame() {
  if (!mPanelData.box && !opens_ && !Closing()) ClosePanel(); // it has gone
}

} // namespace Orbek
