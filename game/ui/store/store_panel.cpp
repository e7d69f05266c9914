/*
 * Runs the store window, its tiles, the packs won by watching videos, and the small window that
 * sends a player short of diamonds here. StorePanel::ShowStore switches between the full list and
 * a single page; tiles and stages find their parent with GetAbove. What time changes is polled in
 * the OnFrame methods, while a change of diamonds arrives by event and runs through the counter.
 * Got only tells what the calls before it have brought.
 */
#include "game/ui/store/store_panel.h"
#include "engine/core/format.h"
#include "game/framework/game_event_system.h"
#include "game/framework/language_mgr.h"
#include "game/framework/math_tools.h"
#include "game/framework/ui_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/card_tables.h"
#include "game/tables/constants.h"
#include "game/tables/offer_tables.h"
#include "game/tables/static_value.h"
#include "game/ui/store/box_windows.h"
#include "game/ui/store/get_goods_panel.h"
#include "texts/1.h"
#include "texts/160.h"
#include "texts/52.h"

namespace Orbek {
COMPONENT(GiftBoxItem)
COMPONENT(DiamondAdFree)
COMPONENT(PackHero)
COMPONENT(PackStage)
COMPONENT(PackPage)
COMPONENT(StorePanel)
COMPONENT(UIDiamondShop)
NAMES(GiftBoxItem::Leads, Crate, Chest, Vault, Builders, Keeper)
namespace {

int Diamonds() { return GlobalFunction::GetProp(StaticValue::DiamPropID); }

void Got(GoodsType kind, const std::vector<Goods>& all, const std::vector<int>& heroes = {}) {
  UIMgr::Ins().ShowUI<GetGoodsPanel>({.goods = kind, .all = all, .unlockID = heroes});
}
template <class Window> void ShowBox(BoxRewardType type, const char* event) {
  SDK_AD_Mgr::SendData(event);
  UIMgr::Ins().ShowUI<Window>({.m_BoxRewardType = type});
}

} // namespace

// ---- tiles ----

void GiftBoxItem::OnCreate() {
  onClick_Btn->clicked.Listen(*this, [this] {
    auto* store = Object().GetAbove<StorePanel>();
    switch (leads) {
    case Leads::Crate:
      return ShowBox<UIBoxTips>(BoxRewardType::Normal, "AD_ShopCrates1");
    case Leads::Chest:
      return ShowBox<UIBoxSpecialTips>(BoxRewardType::Advanced, "ShopCrates2");
    case Leads::Vault:
      return ShowBox<UIBoxSpecialTips>(BoxRewardType::Rare, "ShopCrates3");
    case Leads::Builders:
      SDK_AD_Mgr::SendData("ShopResource_Button");
      return store->ShowStore(StoreType::S_giftBag3, true);
    case Leads::Keeper:
      return store->ShowStore(StoreType::S_Offline, true);
    }
  });
}

// Runs at every enable, and each frame for the crate and the keeper, so those two set both sides
// of each switch, and nothing here adds a listener.
void GiftBoxItem::OnInit() {
  const auto price = [this](int row) {
    down_Text->Set(MathToolss::GetLongString(Store_DataGetter::GetDataByID(row).pisces));
  };
  switch (leads) {
  case Leads::Crate: {
    // Asked once, so that icon, grey and label agree: Free gives the word for it, Video the
    // invitation to watch, Wait the time left until a video.
    const NormalBox::Way way = NormalBox::Now();
    const auto left = [](int seconds) { return GlobalFunction::GetTimeStr_00_00_00(seconds); };
    ads_obj->SetActive(way == NormalBox::Video);
    Face->grey = way == NormalBox::Wait;
    Waits->SetActive(way == NormalBox::Wait);
    down_Text->Set(way == NormalBox::Free    ? LanguageMgr::GetNewTranstion(texts::t1::free)
                   : way == NormalBox::Video ? LanguageMgr::GetNewTranstion(texts::t52::box_watch)
                                             : left(NormalBox::SecondsToVideo()));
    dec_Text->Set(way == NormalBox::Free
                      ? LanguageMgr::GetNewTranstion(texts::t52::box_free, Const_DataGetter::Data().boxFreeTime)
                      : LanguageMgr::GetNewTranstion(texts::t1::tells, LanguageMgr::GetNewTranstion(texts::t1::free),
                                                     left(NormalBox::SecondsToFree())));
    break;
  }
  case Leads::Chest:
    return price(StoreRow::AdvancedBox);
  case Leads::Vault:
    return price(StoreRow::RareBox);
  case Leads::Keeper:
    if (PlayerDataMgr::GetOfflineAdmini()) LanguageMgr::SetTranstion(down_Text.get(), texts::t52::bought);
    else down_Text->Set(std::to_string(StorePanel::KeeperPrice));
    for (const auto& diamond : down_Text->Object().Children()) diamond->SetActive(!PlayerDataMgr::GetOfflineAdmini());
    break;
  case Leads::Builders:
    break;
  }
}
void GiftBoxItem::OnFrame() {
  if (leads == Leads::Crate || leads == Leads::Keeper) OnInit(); // they change while one looks
}

// ---- diamonds for videos ----

void DiamondAdFree::OnCreate() {
  numTxt->Set(std::to_string(_rewardAmount));
  getBtn->clicked.Listen(*this, [this] {
    if (_rewardAmount == 88) SDK_AD_Mgr::SendData("AD_88Diamond");
    if (_rewardAmount == 10) SDK_AD_Mgr::SendData("AD_10Diamond");
    // Videos() is copied into the callback, which therefore needs nothing of the tile when the
    // video ends. A zero from Watched opens no window.
    SDK_AD_Mgr::PlayRewardVideo(AdTypeID::ads_DiamondAdFree, [videos = Videos()] {
      if (const int num = videos.Watched()) Got(GoodsType::jewel_adFree, {{StaticValue::DiamPropID, num}});
    });
  });
}

void DiamondAdFree::OnFrame() {
  const DiamondVideos videos = Videos();
  const int wait = videos.SecondsToVideo();
  const bool ready = SDK_AD_Mgr::CheckAdReady();
  // Three cases exclude each other: a wait above 0 shows the countdown, no wait but no video ready
  // shows the note, and no wait with a video ready makes the button live.
  getBtn->interactable = wait == 0 && ready;
  _cdText->Object().SetActive(wait > 0);
  if (wait > 0) _cdText->Set(GlobalFunction::GetTimeStr(wait));
  _adNotReadyObj->SetActive(wait == 0 && !ready);
  _dailyExtraObj->SetActive(_dailyExtraReward > 0 && wait == 0 && ready && videos.FirstToday());
  const std::string claim = LanguageMgr::GetNewTranstion(texts::t52::claim);
  // If one video is enough the button just says claim; with three required and a Progress() of 1
  // it adds 1/3.
  _claimTextEnable->Set(_watchAdRequire == 1 ? claim
                                             : Format("{0} {1}/{2}", claim, videos.Progress(), _watchAdRequire));
}

// ---- packs ----

void PackHero::Show() {
  static constexpr const char* Frames[] = {"kit/frame-normal", "kit/frame-advanced", "kit/frame-rare"};
  const auto& hero = PZBSpecialRole_DataGetter::GetDataByID(item.id);
  // Rarity 1 to 3 picks frame 0 to 2. The clamp keeps other values inside the array: 0 gets the
  // normal frame, 5 the rare one.
  Frame->SetSprite(Frames[std::clamp(hero.rarity, 1, 3) - 1]);
  Face->SetSprite(Amount ? "specialroleicon/" + hero.img : "specialrolebigicon/" + hero.Bigimg);
  if (Amount) Amount->Set(std::to_string(item.num));
}

void PackStage::OnCreate() {
  ClaimBtn->clicked.Listen(*this, [this] { Object().GetAbove<PackPage>()->ClaimReward(item); });
}
void PackStage::Show() {
  // The page decides which pack this is, so the same row serves heroes and resources; `item` is
  // the index of the stage in that pack.
  const AdPack pack = Object().GetAbove<PackPage>()->Pack();
  const AdPack::State state = pack.Of(size_t(item));
  const AdPack::Stage& stage = pack.Stages()[size_t(item)];
  RewardItems.Fill(stage.goods);
  Videos->Set(std::to_string(stage.videos));
  Lock->SetActive(state == AdPack::Locked);
  ClaimBtn->Object().SetActive(state == AdPack::Due);
  Claimed->SetActive(state == AdPack::Claimed);
}

void PackPage::OnCreate() {
  _adButton->clicked.Listen(*this, [this] {
    SDK_AD_Mgr::SendData(heroes ? "AD_ShopFighters" : "AD_ShopResource_Button");
    // The page may be gone when the video ends, so the callback holds a Ref and redraws only if it
    // still answers.
    Pack().Watch([page = Ref(this)] {
      if (page) page->ResetProgress();
    });
  });
}
void PackPage::OnEnable() {
  SDK_AD_Mgr::SendData(heroes ? "ShopFighters_UI" : "ShopResource_UI");
  ResetProgress();
}

// Gives each row its index, 0 to n-1, from which PackStage::Show looks up the rest. A NextGoal()
// of 0 means there is nothing left to watch for; otherwise the button reads like 3/5, watched and
// goal.
void PackPage::ResetProgress() {
  const AdPack pack = Pack();
  std::vector<int> stages;
  for (size_t i = 0; i < pack.Stages().size(); ++i) stages.push_back(int(i));
  Stages.Fill(stages);
  _progressImage->SetFillAmount(pack.Progress());
  if (const int goal = pack.NextGoal()) _buttonText->Set(Format("{0}/{1}", pack.Watched(), goal));
  else LanguageMgr::SetTranstion(_buttonText.get(), texts::t160::all_watched);
}

void PackPage::OnFrame() {
  const AdPack pack = Pack();
  const int wait = pack.NextGoal() ? pack.SecondsToVideo() : 0;
  _adButton->interactable = pack.NextGoal() && wait == 0 && SDK_AD_Mgr::CheckAdReady();
  _countdownObj->SetActive(wait > 0);
  if (wait > 0) _countdownText->Set(GlobalFunction::GetTimeStr(wait));
}

void PackPage::ClaimReward(int stage) {
  const AdPack pack = Pack();
  // Asks the state anew, so a press on a stage that is no longer due claims nothing.
  if (pack.Of(size_t(stage)) != AdPack::Due) return;
  const auto heroesFound = pack.Claim(size_t(stage));
  Got(GoodsType::cardGiftPack2, pack.Stages()[size_t(stage)].goods, heroesFound);
  ResetProgress();
}

// ---- the window ----

void StorePanel::OnInit() {
  // Both buttons do the same. A page reached from the full list goes back to it first, which
  // clears returnStorePanel, so the next press closes the window. A page reached through Open
  // closes at once.
  for (Button* close : {Dim.get(), Close_btn.get()})
    close->clicked.Listen(*this, [this] {
      if (mPanelData.returnStorePanel) ShowStore(StoreType::S_giftBag, false);
      else ClosePanel();
    });
  CharacterPack_obj->clicked.Listen(*this, [this] {
    SDK_AD_Mgr::SendData("ShopFighters_Button");
    ShowStore(StoreType::CharacterPack, true);
  });
  _purchaseButton->clicked.Listen(*this, [this] { BuyKeeper(); });
  Heroes.Fill(AdPack::HeroesShown());
  Portraits.Fill(AdPack::HeroesShown());
  Also.Fill(AdPack::Heroes().ResourcesInAll());
}

void StorePanel::OnShow() {
  Object().MoveLast();
  // Set before RefreshJwele, so that the counter starts at the present amount and does not run up
  // from that of the last visit.
  shown_ = float(Diamonds());
  RefreshJwele();
  GameEventSystem::m_OnResMatChanage.Listen(Showing(), [this](int resource, int) {
    if (resource == StaticValue::DiamPropID) RefreshJwele();
  });
  _Scroll_View->SetVerticalPosition(1);
  ShowStore(mPanelData.storeType, mPanelData.returnStorePanel);
}

StorePanel* StorePanel::Open(StoreType page) {
  auto* open = UIMgr::Ins().GetUIByShowingUIDic<StorePanel>();
  if (!open) return UIMgr::Ins().ShowUI<StorePanel>({.storeType = page});
  open->Object().MoveLast();
  open->ShowStore(page, false);
  return open;
}

void StorePanel::ShowStore(StoreType storeType, bool returnStore) {
  mPanelData.storeType = storeType;
  mPanelData.returnStorePanel = returnStore;
  const bool all = storeType == StoreType::S_giftBag;
  Store2_obj->SetActive(all);
  Store1_obj->SetActive(!all);
  SecondKeeper->SetActive(storeType == StoreType::S_Offline);
  BuildersPack->SetActive(storeType == StoreType::S_giftBag3);
  HeroesPack->SetActive(storeType == StoreType::CharacterPack);
  const bool boxes = PlayerDataMgr::GetStoreSave().unlockBox;
  Boxes->SetActive(boxes);
  // The list is short only while the boxes are still locked and hidden: 620 then, and 1180 with
  // boxes or on a single page.
  Panel->SetHeight(all && !boxes ? 620 : 1180);
  CharacterPack_obj->Object().SetActive(boxes);
}
void StorePanel::SetScrollView() { _Scroll_View->SetVerticalPosition(0); }

GiftBoxItem* StorePanel::Crate() const { return Boxes->GetBelow<GiftBoxItem>(true); }

void StorePanel::RefreshJwele() {
  const bool keeper = PlayerDataMgr::GetOfflineAdmini();
  Hired->SetActive(keeper);
  _purchaseButton->Object().SetActive(!keeper);
  _purchaseButton->interactable = Diamonds() >= KeeperPrice;
  // The old count is stopped so that two don't write the same text. The new one starts from
  // shown_, which the old one left at the number on display, so a change in mid-count goes on
  // without a jump. Adding 0.5 rounds: 411.6 shows as 412.
  count_.Kill();
  count_ = Tween(*this).Unscaled().Value(shown_, float(Diamonds()), 0.8f, [this](float now) {
    shown_ = now;
    jewelCount_Text->Set(MathToolss::GetLongString(int(now + 0.5f)));
  });
}

void StorePanel::BuyKeeper() {
  // The order matters: a keeper already hired ends the test before UseProp can take another 888
  // diamonds, and a failed payment hires nobody.
  if (PlayerDataMgr::GetOfflineAdmini() || !GlobalFunction::UseProp(StaticValue::DiamPropID, KeeperPrice, true)) return;
  SDK_AD_Mgr::SendData("Buy_BOT");
  PlayerDataMgr::BuyOfflineAdmini();
  RefreshJwele();
  Got(GoodsType::offline, {});
  // Sent after BuyOfflineAdmini, because the listening windows ask GetOfflineAdmini again when
  // they redraw.
  GameEventSystem::OnBuyOfflineTimeComplete();
}

void UIDiamondShop::OnInit() {
  ClosedBy({bg_Img, cancel_btn, close_Btn});
  go_btn->clicked.Listen(*this, [this] {
    ClosePanel();
    // Scrolling has to follow Open: StorePanel::OnShow puts the list at 1, the top, and this takes
    // it to 0, the bottom.
    if (auto* store = StorePanel::Open(StoreType::S_giftBag)) store->SetScrollView();
    if (mPanelData.ByShop) mPanelData.ByShop();
  });
}

} // namespace Orbek
