#include "game/ui/raid/monster_award_box_panel.h"
#include "engine/core/format.h"
#include "game/ads/sdk_ad_mgr.h"
#include "game/state/global_function.h"

namespace Orbek {
COMPONENT(AwardItem)
COMPONENT(MonsterAwardBoxPanel)

void AwardItem::Show() {
  icon->SetSprite(GlobalFunction::GetBigPropIcon(item.first));
  count->Set(std::to_string(item.second));
}

void MonsterAwardBoxPanel::OnInit() {
  for (auto* close : {&CloseBg_btn, &Close_btn}) (*close)->clicked.Listen(*this, [this] { ClosePanel(); });
  Receive_Btn->clicked.Listen(*this, [this] { ReceiveAward(false); });
  AdsDouble_Btn->clicked.Listen(*this, [this] {
    const Ref<MonsterBoxAward> box = mPanelData.box;
    box->waits = true; // it won't go meanwhile
    Use<Publishing>().videoOver.Listen(Showing(), [box] {
      if (box) box->waits = false;
    });
    SDK_AD_Mgr::PlayRewardVideo(AdTypeID::ads_monsterBox, [this, box] {
      if (box) ReceiveAward(true);
    });
  });
}

void MonsterAwardBoxPanel::OnShow() {
  const MonsterBoxAwardSave& award = mPanelData.box->awardSave();
  std::vector<std::pair<int, int>> awards;
  for (const auto& [id, count] : award.awards) awards.emplace_back(id, count);
  awardItem.Fill(awards);
  for (size_t i = 0; i < boxIcon.size(); ++i) boxIcon[i]->SetActive(int(i) + 1 == award.level);
  AdsDoule_text->Set(Format("x{0}", MonsterBoxAward::AdsFactor()));
  AdsDouble_Btn->interactable = SDK_AD_Mgr::CheckAdReady();
}

void MonsterAwardBoxPanel::OnFrame() {
  if (!mPanelData.box && !Closing()) ClosePanel(); // it has gone
}

void MonsterAwardBoxPanel::ReceiveAward(bool isPlayAds) {
  if (mPanelData.box) mPanelData.box->ReceiveAward(isPlayAds);
  ClosePanel();
}

} // namespace Orbek
