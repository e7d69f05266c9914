/*
 * Shows the offers in one window with three faces, and the lucky box in another.
 * UIAdvPanel::OnShow turns on the part that advType names and fills it. The song is begun or
 * prolonged in Sing; for presents and the chest, Watch and Buy both end in the closure from
 * Taking, which books the gain through AdvControl::OnClickBtnCom and then shows it. A video can
 * outlast the window, so those closures hold a Ref and book without it. UIAdvBoxPanel plays no
 * video and adds its gold itself.
 */
#include "game/ui/store/ui_adv_panel.h"
#include "engine/core/format.h"
#include "engine/core/rounding.h"
#include "game/framework/game_event_system.h"
#include "game/framework/language_mgr.h"
#include "game/framework/math_tools.h"
#include "game/framework/tips.h"
#include "game/framework/ui_mgr.h"
#include "game/rewards/adv_control.h"
#include "game/rewards/sdk_ad_mgr.h"
#include "game/scene/map_cw_mgr.h"
#include "game/state/cd_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/offer_tables.h"
#include "game/tables/resource_tables.h"
#include "game/tables/static_value.h"
#include "game/ui/store/open_chest.h"
#include "game/ui/store/store_panel.h"
#include "game/ui/store/ui_res_eff.h"
#include "texts/1.h"
#include "texts/10.h"
#include "texts/130.h"
#include "texts/28.h"

namespace Orbek {
COMPONENT(UIAdvPanel)
COMPONENT(RegularItem)
COMPONENT(UIAdvBoxPanel)
namespace {

const auto& Song() { return PZB_ResidentAdv_DataGetter::GetDataByID(1); }
int Verse() { return GMData::Data().regADnum; } // -1: nobody sings
std::string Say(const TextId& text) { return LanguageMgr::GetNewTranstion(text); }

// "Watch", and by how much a trader raises it.
std::string WatchFor(bool goods) {
  // With a trade of 2 the label gets x2 behind the word. Offers that aren't goods count as 1 and
  // keep the plain word.
  const std::string watch = LanguageMgr::GetNewTranstion(texts::t28::watch);
  const float trade = goods ? AdvControl::Trade() : 1;
  return trade > 1 ? Format("{0} x{1}", watch, trade) : watch;
}

} // namespace

void UIAdvPanel::Open(int id, AdvType kind) { UIMgr::Ins().ShowUI<UIAdvPanel>({.adv_id = id, .advType = kind}); }

void UIAdvPanel::OnInit() {
  ClosedBy({bg_Img, close_Btn});
  regAdc_btn->clicked.Listen(*this, [this] { Sing(false); });
  regDiam_btn->clicked.Listen(*this, [this] { Sing(true); });
  for (Button* video : {Adv_btn.get(), otAdv_btn.get()}) video->clicked.Listen(*this, [this] { Watch(); });
  diam_btn->clicked.Listen(*this, [this] { Buy(); });
  get_btn->clicked.Listen(*this, [] { StorePanel::Open(StoreType::S_Offline); }); // and from there back here
}

void UIAdvPanel::OnShow() {
  const AdvType kind = mPanelData.advType;
  Object().MoveLast();
  regular_obj->SetActive(kind == AdvType::regular);
  loop_obj->SetActive(kind == AdvType::loop);
  other_obj->SetActive(kind == AdvType::other);
  if (kind == AdvType::regular) {
    ShowSong();
    // The keeper can be bought in the store while this window is open; ShowSong then swaps get_btn
    // for ad_complete.
    GameEventSystem::OnBuyOfflineTimeComplete.Listen(Showing(), [this] { ShowSong(); });
    SDK_AD_Mgr::HandleEntryAdScenario("Workefficiency_UI");
    SDK_AD_Mgr::SendData("Workefficiency_UI");
  }
  if (kind == AdvType::loop) ShowPresent();
  if (kind == AdvType::other) ShowChest();
}
// Takes back the hold that ShowPresent put on AdvControl, without asking which kind was on show.
void UIAdvPanel::OnHide() { AdvControl::Ins().isStop = false; }

// ---- the work song ----

void UIAdvPanel::ShowSong() {
  const auto& song = Song();
  // Remembered so that OnFrame notices when the verse on display is no longer the one being sung.
  const int verse = shownVerse_ = Verse();
  for (size_t i = 0; i < RegularItem.size(); ++i) {
    const std::string factor = "x" + ToText(MathToolss::_GetArrayValue(song.effNum2, int(i)), "0.0");
    RegularItem[i]->regular_obj->SetActive(int(i) == verse);
    RegularItem[i]->regTitle_Text->Set(factor);
    RegularItem[i]->regDes_text->Set(factor);
  }
  LanguageMgr::SetTranstion(regTitle.get(), song.title);
  // In silence the verse is -1, and the clamp lets the text speak of the first one. The factor is
  // told in percent: 1.5 becomes 150.
  const int next = std::clamp(verse, 0, int(song.effNum2.size()) - 1);
  LanguageMgr::SetTranstion(regDes_text.get(), song.Des1,
                            {RoundEven(100 * MathToolss::_GetArrayValue(song.effNum2, next))});
  LanguageMgr::SetTranstion(CD1_Text.get(), texts::t28::most, {song.effTime / 60});

  // The first time in a chapter costs nothing; later a video begins it, and diamonds go on with it.
  const bool first = !GMData::Data().mPlayADNumn.Contains(1), silent = verse < 0;
  regAdc_btn->Object().SetActive(silent);
  regDiam_btn->Object().SetActive(!silent);
  adbg_obj->SetActive(!first);
  if (first) LanguageMgr::SetTranstion(regAd_text.get(), texts::t1::free);
  else LanguageMgr::SetTranstion(regAd_text.get(), texts::t28::minutes, {song.effTime / 60});
  LanguageMgr::SetTranstion(regDiam_text.get(), texts::t28::minutes, {song.effTime / 60});
  // The price goes by the verse now sung; Sing reads the entry again when pressed, so it charges
  // for the verse of that moment.
  regDiam_Text->Set(std::to_string(MathToolss::_GetArrayValue(song.DiamExpNum, verse)));

  const bool keeper = PlayerDataMgr::GetOfflineAdmini();
  get_btn->Object().SetActive(!keeper);
  ad_complete->SetActive(keeper);
}

void UIAdvPanel::Sing(bool forDiamonds) {
  if (Closing()) return;
  if (forDiamonds && Verse() < 0) return; // the song has ended meanwhile: the next one has no price yet
  if (forDiamonds && !AdvControl::MaySing()) return ShowGameTip(texts::t10::most);
  // Books first and closes after. If the window has gone before the video ends, the song begins
  // all the same.
  const auto sing = [window = Ref(this)] {
    AdvControl::Ins().OnClickBtnCom(1, AdvType::regular);
    if (window) window->ClosePanel();
  };
  if (forDiamonds) {
    SDK_AD_Mgr::SendData("Diamond_Workefficiency");
    const int price = MathToolss::_GetArrayValue(Song().DiamExpNum, Verse());
    if (GlobalFunction::UseProp(StaticValue::DiamPropID, price, true)) sing();
    else ShowGameTip(texts::t10::no_goods);
    return;
  }
  SDK_AD_Mgr::SendData("AD_Speed_10Min");
  SDK_AD_Mgr::SendData("AD_Workefficiency");
  // Without an entry 1 in mPlayADNumn the song begins at once; with one, it has to wait for the
  // video.
  if (GMData::Data().mPlayADNumn.Contains(1)) SDK_AD_Mgr::PlayRewardVideo(AdTypeID::Add_resource, sing);
  else sing();
}

void UIAdvPanel::OnFrame() {
  const bool ready = SDK_AD_Mgr::CheckAdReady(); // again after a video that was broken off
  Adv_btn->interactable = otAdv_btn->interactable = ready;
  // The first time needs no video, so the button stays live even when none is ready.
  regAdc_btn->interactable = ready || !GMData::Data().mPlayADNumn.Contains(1);
  if (mPanelData.advType != AdvType::regular) return;
  // Sing changes the verse while the window is on its way out; without the Closing() test it would
  // be redrawn for the new verse as it leaves.
  if (shownVerse_ != Verse() && !Closing()) ShowSong(); // it has ended meanwhile
  const std::string& effect = AdvBuff::GetAdvCDId(1, AdvType::regular);
  // Grey but not disabled, so that a press still reaches Sing, which answers with a tip.
  regDiam_btn->grey = !AdvControl::MaySing();
  regAdCd_text->Set(CDMgr::GetTextHours(effect));
  EndBar_Slider->Set(MathToolss::Division(CDMgr::Get_AllCD(effect), float(Song().maxTime)));
}

// ---- presents and the chest ----

void UIAdvPanel::ShowPresent() {
  AdvControl& control = AdvControl::Ins();
  control.isStop = true; // it won't go while one looks at it
  const auto& offer = PZB_IntervalAdv_DataGetter::GetDataByID(mPanelData.adv_id);
  // An effect time below 1 marks goods, shown with picture and amount. Anything else is an effect
  // that lasts, told in percent and minutes: 0.5 for 600 seconds reads 50 and 10.
  const bool goods = offer.effTime < 1;
  title_Text->Set(Say(offer.title));
  // Icons are matched by place: the child at index offer.ID is lit, so their order has to follow
  // the table.
  for (int i = 0; i < loopIocn_Obj->ChildCount(); ++i) loopIocn_Obj->Child(i)->SetActive(i == offer.ID);
  loop_img->Object().SetActive(goods);
  loop_text->Object().SetActive(goods);
  expDiam_Text->Set(std::to_string(offer.DiamExpNum));
  loop2_Text->Object().SetActive(!goods);
  Adv_text->Set(WatchFor(goods));
  LanguageMgr::SetTranstion(Des_text.get(), offer.Des1, {offer.effNum2});
  if (goods) {
    loop_text->Set(MathToolss::GetLongString(control.Promised(offer.ID)));
    loop_img->SetSprite(GlobalFunction::GetBigPropIcon(offer.mtID));
  } else LanguageMgr::SetTranstion(loop2_Text.get(), offer.Des2, {RoundEven(offer.effNum2 * 100), offer.effTime / 60});
}

void UIAdvPanel::ShowChest() {
  const auto& row = PZB_SpecialAdv_DataGetter::GetDataByID(1);
  const AdvBoxData& chest = GMData::Data().advBoxData;
  otTitle_Text->Set(Say(chest.id == 3 ? row.title3 : chest.id == 2 ? row.title2 : row.title1));
  otDes_text->Set(Say(chest.id == 3 ? row.Des3 : chest.id == 2 ? row.Des2 : row.Des1));
  other_text->Set(MathToolss::GetLongString(chest.res_Num));
  other_img->SetSprite(GlobalFunction::GetBigPropIcon(chest.res_id));
  otAdv_text->Set(WatchFor(true));
}

void UIAdvPanel::Watch() {
  if (Closing()) return;
  const bool chest = mPanelData.advType == AdvType::other;
  if (!chest) SDK_AD_Mgr::SendData("AD_Get_MoreResource");
  // A present's id doubles as its AdTypeID, so the two numberings have to agree. Taking() is
  // called now, before the video, and keeps the offer as it stands.
  SDK_AD_Mgr::PlayRewardVideo(chest ? AdTypeID::Surprise_chest : AdTypeID(mPanelData.adv_id), Taking());
}

void UIAdvPanel::Buy() {
  const int price = PZB_IntervalAdv_DataGetter::GetDataByID(mPanelData.adv_id).DiamExpNum;
  if (Closing()) return;
  if (GlobalFunction::UseProp(StaticValue::DiamPropID, price, true)) Taking()();
  else ShowGameTip(texts::t10::no_goods);
}

// What is on show now, whatever will be when a video ends.
std::function<void()> UIAdvPanel::Taking() {
  return [taken = mPanelData, window = Ref(this)] {
    // Booked before anything moves; what follows is only show, and a gain of 0 shows no effect.
    const Goods paid = AdvControl::Ins().OnClickBtnCom(taken.adv_id, taken.advType);
    const auto show = [window, paid] {
      if (window) window->ClosePanel();
      if (paid.num > 0) UIResEff::SetEffShow(paid.id, paid.num);
    };
    // The chest can open only in a window that is still there and not closing; otherwise the gain
    // is shown straight away.
    if (taken.advType == AdvType::other && window && !window->Closing()) OpenChest(*window, *window->Chest, show);
    else show();
    if (taken.advType != AdvType::loop) return;
    if (taken.adv_id == 3) UIResEff::SetADEff(AdvAllType::Move_SP);
    if (taken.adv_id == 2) UIResEff::SetADEff(AdvAllType::EfficiencyWork);
  };
}

// ---- the lucky box ----

void UIAdvBoxPanel::OnInit() {
  for (Button* close : {bg_Img.get(), close_Btn.get()})
    close->clicked.Listen(*this, [this] {
      SDK_AD_Mgr::SendData("LimiitedCrates");
      ClosePanel();
    });
  otAdv_btn->clicked.Listen(*this, [this] {
    if (Closing()) return;
    // The box leaves the map and the gold is added before the lid moves, as OpenChest asks of its
    // callers.
    MapCWMgr::Ins().LuckyBox->Hide();
    // The amount on display plus as much again times the trade: 300 gives 600 at a trade of 1, and
    // 750 at 1.5.
    const int gold = Truncate(float(gold_) * (1 + AdvControl::Trade()));
    GlobalFunction::AddProp(StaticValue::GlobPropID, gold);
    OpenChest(*this, *Chest, [this, gold] {
      ClosePanel();
      UIResEff::SetEffShow(StaticValue::GlobPropID, gold);
    });
  });
}

void UIAdvBoxPanel::OnShow() {
  const auto& row = PZB_LuckyBox_DataGetter::GetDataByID(1);
  otTitle_Text->Set(Say(row.title1));
  otDes_text->Set(Say(row.Des1));
  // Kept in gold_ so that the button pays by the number shown, even if GlobCreat() would answer
  // differently by then. The fraction is cut: 120.7 and 200 make 320.
  gold_ = Truncate(GlobalFunction::GlobCreat() + float(row.gold)); // what it says is what gets doubled
  other_text->Set(MathToolss::GetLongString(gold_));
  LanguageMgr::SetTranstion(otAdv_text.get(), texts::t130::box_more, {1 + AdvControl::Trade()});
}

} // namespace Orbek
