/*
 * Lets the player call castaways by the signal fire. While it doesn't burn, Search brings one
 * villager and lights it; while it burns, a video or diamonds fill all free beds at once and put
 * it out. ShowPanel reads the cooldown SignalFire twice a second and shows the one button that
 * fits.
 */
#include "game/ui/main/search_pop.h"
#include "engine/core/timers.h"
#include "game/framework/game_event_system.h"
#include "game/framework/language_mgr.h"
#include "game/framework/math_tools.h"
#include "game/framework/tips.h"
#include "game/framework/ui_mgr.h"
#include "game/rewards/sdk_ad_mgr.h"
#include "game/state/cd_mgr.h"
#include "game/state/cooldown_names.h"
#include "game/state/game_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/constants.h"
#include "game/tables/static_value.h"
#include "game/ui/small/pop_anim.h"
#include "game/villagers/ai_mgr.h"
#include "texts/10.h"
#include "texts/129.h"

namespace Orbek {
COMPONENT(UISearchPop)
namespace {

float Burns() { return CDMgr::Get_AllCD(SignalFire); }
int VideosLeft() { return Const_DataGetter::Data().SearchPopNum - GMData::Data().curDaySearchPopNum; }

} // namespace

void UISearchPop::OnInit() {
  ClosedBy({close_Btn, close2_Btn});
  com_btn->clicked.Listen(*this, [this] { Search(); });
  AD_btn->clicked.Listen(*this, [this] { Watch(); });
  ExpDome_btn->clicked.Listen(*this, [this] { Pay(); });
  dm_text->Set(MathToolss::GetLongString(Const_DataGetter::Data().SearchPopDiamondExp));
}

void UISearchPop::OnShow() {
  SDK_AD_Mgr::SendData("Search_UI");
  Object().MoveLast();
  ShowPanel();
  Every(Showing(), 0.5, 0.5, [this] { ShowPanel(); }); // castaways come, and the fire burns down
}

void UISearchPop::ShowPanel() {
  const bool isSearch = Burns() > 0;
  // The video comes first; with a limit of 3 and 3 seen today, VideosLeft() is 0 and the diamonds
  // take its place.
  const bool video = isSearch && VideosLeft() > 0;
  com_btn->Object().SetActive(!isSearch);
  com_btn->grey = AD_btn->grey = ExpDome_btn->grey = GameMgr::sea_pop() <= 0;
  AD_btn->Object().SetActive(video);
  AD_btn->interactable = SDK_AD_Mgr::CheckAdReady();
  deTips_text->Object().SetActive(video);
  deTips_text->Set(LanguageMgr::GetNewTranstion(texts::t129::left, VideosLeft()));
  ExpDome_btn->Object().SetActive(isSearch && !video);
  One->SetActive(!isSearch);
  Full->SetActive(isSearch);
  Cooldown->SetActive(isSearch);
  // Clamped, so a negative sea_pop() reads as 0 beds.
  SURV_Text->Set(LanguageMgr::GetNewTranstion(texts::t129::beds, std::max(0, GameMgr::sea_pop())));
  if (!isSearch) return;
  const CDTime* fire = CDMgr::GetCDItem(SignalFire);
  // It fills as the fire burns down: 30 of 120 seconds left give 0.75.
  bar_Img->SetFillAmount(1 - MathToolss::Division(Burns(), fire ? fire->max_CD : 0));
  cd_Text->Set(CDMgr::OnCdText(SignalFire));
}

void UISearchPop::Search() {
  const int beds = GameMgr::sea_pop();
  if (beds <= 0) return ShowGameTip(texts::t10::homes_full);
  const AppConst_Property& rule = Const_DataGetter::Data();
  // Beds are counted before the newcomer is added. With recPopTime 10, recPopNum 3 and recPopCD
  // 60, 5 free beds burn 10 * 2 + 60 = 80, and 3 or fewer just 60.
  const float burns = rule.recPopTime * float(std::max(0, beds - rule.recPopNum)) + float(rule.recPopCD);
  // This comes first, since the next line needs the cooldown's item to exist.
  CDMgr::Set_CDReplace(SignalFire, burns, false); // only while somebody plays: then people come
  CDMgr::GetCDItem(SignalFire)->max_CD = burns;   // it isn't as long as the last one
  AIMgr::Ins().ADAddPop();
  UIMgr::Ins().ShowUI<UIPopAnim>();
  ClosePanel();
}

// Nobody pays for beds that aren't there.
void UISearchPop::Watch() {
  if (GameMgr::sea_pop() <= 0) return ShowGameTip(texts::t10::homes_full);
  SDK_AD_Mgr::SendData("AD_Search_Finish");
  // The callback holds no this: the window may be closed by the time the video ends. The day's
  // count rises only there.
  SDK_AD_Mgr::PlayRewardVideo(AdTypeID::ads_SearchPop, [] {
    ++GMData::Data().curDaySearchPopNum;
    FillHouses();
  });
}
void UISearchPop::Pay() {
  if (GameMgr::sea_pop() <= 0) return ShowGameTip(texts::t10::homes_full);
  if (!GlobalFunction::UseProp(StaticValue::DiamPropID, Const_DataGetter::Data().SearchPopDiamondExp, true))
    return ShowGameTip(texts::t10::no_goods);
  FillHouses();
}

void UISearchPop::FillHouses() {
  // Counted once at the start, as each newcomer may change sea_pop().
  for (int beds = GameMgr::sea_pop(); beds > 0; --beds) AIMgr::Ins().ADAddPop();
  CDMgr::Set_CDReplace(SignalFire, 0);
  GameEventSystem::OnNews(LanguageMgr::GetNewTranstion(texts::t129::on_way));
  UIMgr::Ins().HideUI<UISearchPop>();
}

} // namespace Orbek
