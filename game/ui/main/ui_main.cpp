/*
 * Keeps the main screen up to date and opens what its buttons stand for. OnInit wires buttons and
 * events; the rest is looked up by two timers, numbers and the map often, red marks seldom.
 * OnFrame counts the time played and fades the screen out while StepsAside holds. During the guide
 * HideDownUi picks by step what may be seen, and Arrange shows or hides it. Whether a sign is
 * already active serves as memory of the last look, so its news is told once.
 */
#include "game/ui/main/ui_main.h"
#include "engine/core/timers.h"
#include "engine/motion/tween.h"
#include "engine/ui/tween_ui.h"
#include "game/buildings/building_mgr.h"
#include "game/cards/growth.h"
#include "game/cave/cave.h"
#include "game/framework/camera_moves.h"
#include "game/framework/game_event_system.h"
#include "game/framework/language_mgr.h"
#include "game/framework/math_tools.h"
#include "game/framework/music_mgr.h"
#include "game/framework/pool_mgr.h"
#include "game/framework/tips.h"
#include "game/framework/ui_mgr.h"
#include "game/guide/task_mgr.h"
#include "game/rewards/daily_sign.h"
#include "game/rewards/sdk_ad_mgr.h"
#include "game/rewards/treasure_box.h"
#include "game/state/cd_mgr.h"
#include "game/state/cooldown_names.h"
#include "game/state/day_clock.h"
#include "game/state/game_mgr.h"
#include "game/state/idea_order.h"
#include "game/state/player_data_mgr.h"
#include "game/state/usual_music.h"
#include "game/tables/constants.h"
#include "game/tables/static_value.h"
#include "game/tables/world_tables.h"
#include "game/ui/main/counter.h"
#include "game/ui/main/news.h"
#include "game/ui/main/people_mgr.h"
#include "game/ui/store/ad_pack.h"
#include "game/villagers/ai_mgr.h"
#include "texts/1.h"
#include "texts/10.h"
#include "texts/128.h"
#include "texts/53.h"
#include "texts/57.h"

namespace Orbek {
COMPONENT(UIMain)
namespace {

constexpr double Often = 0.5, Seldom = 2; // seconds between two looks at what may have changed
constexpr float Freezing = 1.25f;         // seconds
const vec4 Grey{0.8f, 0.82f, 0.85f, 1};   // one can still read it over grass

bool IdeasOpen() {
  const AppConst_Property& rule = Const_DataGetter::Data();
  return BuildingMgr::Ins().GetBuildLv(rule.tyBuild, rule.tyBuildLevel);
}
// Someone could go to work, and there is work. The fire calls for its keepers itself.
bool PlaceToFill() {
  // Both halves are needed: idle people without room, or room without idle people, light no sign.
  return UIPeopleMgr::SomebodyToSend() && std::ranges::any_of(BuildingMgr::Ins().m_AllBuilds, [](const auto& building) {
           return building->m_BuildFunType() != BuildFunType::LightHouse && UIPeopleMgr::WantsWorker(*building);
         });
}
bool HeroCanRise() {
  // One card that can gain a level or a star is enough.
  for (const auto& [id, card] : GMData::GetAllCard())
    if (CanGrow(card, Growth::Level) || CanGrow(card, Growth::Star)) return true;
  return false;
}
void NoHeroes() {
  // Once boxes are unlocked the tip is plain; before that it names the level that the first crate
  // needs.
  if (PlayerDataMgr::GetStoreSave().unlockBox) return ShowGameTip(texts::t53::no_cards);
  const auto& crate = GuideMsg_DataGetter::GetDataByID(GuideRow::FirstCrate).NeedSomeID; // the boat's level
  ShowGameTip(LanguageMgr::GetNewTranstion(texts::t53::no_cards_yet, crate.at(1)));
}
void PlayMusic() {
  MusicMgr::Ins().PlayMusicBG(UsualMusic());
  MusicMgr::Ins().RestartMusic();
}

} // namespace

void UIMain::OnInit() {
  ++PlayerDataMgr::data->logins;
  PlayMusic();

  build_Btn->clicked.Listen(*this, [this] { Build(); });
  AddPop_btn->clicked.Listen(*this, [] {
    if (IdeasOpen()) return void(UIMgr::Ins().ShowUI("A_NewTey"));
    const AppConst_Property& rule = Const_DataGetter::Data();
    const auto name = LanguageMgr::GetNewTranstion(DBuildingInfo_DataGetter::GetDataByID(rule.tyBuild).Name);
    ShowGameTip(LanguageMgr::GetNewTranstion(texts::t128::needs_building, name, rule.tyBuildLevel));
  });
  Btn01_btn->clicked.Listen(*this, [this] {
    if (GMData::GetAllCard().empty()) return NoHeroes();
    UIMgr::Ins().ShowUI("UIRoleCard");
    PlayerDataMgr::data->S_isFristLickIllustrated = true;
    UpDateIllustratedBtn();
  });
  prestige_bg->clicked.Listen(*this, [this] { prestigeTips_Obj->SetActive(!prestigeTips_Obj->ActiveSelf()); });

  DayClock::second.Listen(*this, [](int) {
    // Whole minutes: 1250 seconds make 20, which is reported, 1500 make 25, which isn't. Above 60
    // none is.
    const int minutes = int(PlayerDataMgr::data->gmTime) / 60;
    if (minutes >= 20 && minutes <= 60 && minutes % 10 == 0)
      SDK_AD_Mgr::SetEvent("OnlineGameTime_" + std::to_string(minutes));
  });
  GameEventSystem::OnHonorChanange.Listen(*this, [this] { ShowProsperity(); });
  GameEventSystem::OnGetProp.Listen(*this, [this](int resource, int num) { ShowGetPropAni(resource, num); });
  GameEventSystem::OnRoleCardDebrisChanange.Listen(*this, [this](int) { UpDateIllustratedBtn(); });
  UIDeathTipsPanel::heard.Listen(*this, [this](bool wantsNewcomers) {
    if (wantsNewcomers) OnPopBtn();
  });
  BuildingMgr::OnBuildCreatCallBack.Listen(*this, [this](BuildingBase&) { ShowCreatBtnState(); });
  BuildingMgr::OnBuildDesCallBack.Listen(*this, [this](BuildingBase&) { ShowCreatBtnState(); });
  // A new or better building may add to the ceiling, so the number of villagers is renewed at
  // once.
  BuildingMgr::OnBuildCreatOrUpLevelCallBack.Listen(*this, [this](BuildFunType, BuildingBase&) {
    ShowCreatBtnState();
    OnMonkeyShow();
  });
  ShowIdeas();
  ShowCreatBtnState();
  ShowProsperity();
  // Unscaled, so that these looks don't depend on the speed of the game's time.
  Every(
      *this, 0, Often, [this] { OnMonkeyShow(), CheckMapTips(); }, TimeKind::Unscaled);
  Every(*this, 0, Seldom, [this] { CheckRedPoints(); });
}

void UIMain::OnShow() {
  Object().MoveFirst();
  After(*this, 0.5, [] { MusicMgr::isMusic = true; });
  if (PlayerDataMgr::IsOnGuide()) HideDownUi();
  else ShowAllUI();
}
void UIMain::OnDestroy() { MusicMgr::isMusic = false; }

bool UIMain::StepsAside() { return BuildingMgr::Ins().g_IsSelectPattern() || UIMgr::Ins().ViewCleared(); }

void UIMain::OnFrame() {
  PlayerDataMgr::data->gmTime += InWorld().clock.Delta();
  const bool aside = StepsAside();
  // Goes on only in the frame where the answer changes; else every frame would start a new fade.
  if (std::exchange(aside_, aside) == aside) return;
  // Clicks are cut at once, before the 0.2 seconds of fading are over.
  Aside->interactable = Aside->blocks = !aside;
  Tween(*this).Fade(Aside, aside ? 0 : 1, 0.2f).Unscaled();
}

// ---- numbers ----

void UIMain::OnMonkeyShow() {
  // A reference, so the sum is also stored in the player's data, not only shown: 10 from the table
  // and 15 from buildings make 25.
  int& ceiling = GMData::Data()._UIMainData.popCeiling;
  ceiling = Const_DataGetter::Data().popCeiling + BuildingMgr::Ins().g_MaxPeopleAdd();
  const size_t here = AIMgr::Ins()._AllAI.size(), saved = GMData::Data()._UIMainData.popMonkey.size();
  popLeis_Text->Set(Format("{0}/{1}", here > 0 ? here : saved, ceiling)); // a moment after the start they are here
}

void UIMain::ShowProsperity() {
  const int now = GMData::Data()._UIMainData.prosperity;
  const int before = std::exchange(prosperity_, now);
  prosperity_Text->Set(MathToolss::GetLongString(now));
  // No shine while before is negative or when nothing was gained: 100 to 120 spins it, 100 to 80
  // doesn't.
  if (before < 0 || now <= before) return;
  UIhuoquG_Obj->SetActive(true);
  Tween(*this).Spin(UIhuoquG_Obj, {0, 0, 90}, 1.2f).Then([this] { UIhuoquG_Obj->SetActive(false); });
}

void UIMain::ShowIdeas() {
  // The lock still showing is what makes it news. It is hidden only afterwards, so the next look
  // finds it gone and stays silent.
  if (lock_obj->ActiveSelf() && IdeasOpen())
    GameEventSystem::OnNews(LanguageMgr::GetNewTranstion(texts::t128::open_now));
  lock_obj->SetActive(!IdeasOpen());
}

SceneObject* UIMain::PlaceOf(int resource) const {
  switch (resource) {
  case StaticValue::ExpGemID:
  case StaticValue::AdvanceGem:
    return &Btn01_btn->Object();
  case StaticValue::MapFragPropID:
    return &Chapter_btn->Object();
  default:
    // The counter of this very resource wins; if there is none, the first counter in use stands
    // in, and without one the answer is null.
    MainRItem* first = nullptr;
    for (MainRItem* counter : Object().GetAllBelow<MainRItem>(true)) {
      if (counter->item == resource) return &counter->Object();
      if (!first && counter->item) first = counter;
    }
    return first ? &first->Object() : nullptr;
  }
}

void UIMain::ShowGetPropAni(int propId, int num) {
  auto* gain = PoolMgr::Ins().Spawn<GetResMultiItem>("GetResMultiItem", m_GetMultiItemParent.get());
  if (!gain) return;
  // Several at once stand side by side, three in a row.
  const int place = m_GetMultiItemParent->ChildCount() - 1;
  constexpr float Column[] = {0, 200, -200}, Row = 150;
  // The new one is already a child, so its place is the count less one. Place 4 gives column 4 % 3
  // = 1, at 200, and row 4 / 3 = 1, at -150.
  gain->Where().SetLocalPosition({Column[place % 3], -Row * float(place / 3), 0});
  gain->SetData(propId, num, PlaceOf(propId));
}

void UIMain::OpenBindong() {
  if (PlayerDataMgr::CurChapterID() != 2) return;
  MusicMgr::Ins().PlayMusicEff(SoundType::Freeze);
  // Active before the fade, or there would be nothing to see; CloseBindong goes the other way
  // round and hides it only when the fade has ended.
  Bindong->SetActive(true);
  Tween(*this).Fade(Bindong, 1, Freezing).From(0);
}
void UIMain::CloseBindong() {
  Tween(*this).Fade(Bindong, 0, Freezing).Then([this] { Bindong->SetActive(false); });
}

// ---- the dock ----

void UIMain::Build() {
  const auto& all = BuildingMgr::Ins().m_AllBuilds;
  const auto site = std::ranges::find_if(all, [](auto& one) { return !one->m_BuildComplete(); });
  if (site == all.end()) return void(UIMgr::Ins().ShowUI("UIBuCreat"));
  ShowGameTip(texts::t10::one_site);
  SetBuildCameraMove((*site)->Object()); // which one
}

void UIMain::ShowCreatBtnState() {
  const bool busy = BuildingMgr::Ins().IsHaveBuildCreating();
  CreatBuildIcon->grey = CreatBuildBtnBG->grey = busy;
  build_Text->color = busy ? Grey : vec4(1);
  LanguageMgr::SetTranstion(build_Text.get(), busy ? texts::t1::building_now : texts::t1::build);
}

void UIMain::UpDateIllustratedBtn() {
  const bool none = GMData::GetAllCard().empty();
  Btn01_btn->Get<Image>()->grey = none;
  m_IllustratedLockObj->SetActive(none);
  // Without cards there is the lock instead. With them the mark stays until the first visit, and
  // later comes back whenever a hero can rise.
  m_IllustratedRedPointObj->SetActive(!none && (!PlayerDataMgr::data->S_isFristLickIllustrated || HeroCanRise()));
}

// ---- what waits ----

void UIMain::CheckMapTips() {
  const bool sails = Cave::MaySail();
  // map_obj tells whether it was said already, so it is asked before its state is set below.
  if (sails && !map_obj->ActiveSelf() && !TaskMgr::IsMaxStage()) // else it stands in the place of the next task
    GameEventSystem::OnNews(LanguageMgr::GetNewTranstion(texts::t57::may_sail));
  map_obj->SetActive(sails);

  popCd_Text->Set(CDMgr::OnCdText(SignalFire));
  const bool waits = CDMgr::Get_AllCD(SignalFire) > 0;
  Pop2_Obj->SetActive(waits);
  // Marked only when a click would bring someone: the fire is out and a bed is free.
  pop_Btn_red->SetActive(!waits && GameMgr::sea_pop() > 0);
  _signRedSpot->SetActive(DailySign::CanSign());
}

void UIMain::CheckRedPoints() {
  ShowIdeas();
  UpDateIllustratedBtn();
  m_PeopleMgrTip->SetActive(PlaceToFill());
  // Set before shopRed, which reads this object's state.
  storeTip_obj->SetActive(PlayerDataMgr::GetStoreSave().unlockBox && NormalBox::Now() == NormalBox::Free);
  shopRed->SetActive(storeTip_obj->ActiveSelf() || AdPack::SomethingDue());
  redAddPop_Obj->SetActive(IdeasOpen() && SomethingToLearn());
}

void UIMain::OnPopBtn() {
  btnEffPop_obj->SetActive(true);
  After(*this, 6, [this] { btnEffPop_obj->SetActive(false); });
}

// ---- the guide ----

void UIMain::HideDownUi() {
  const GuideStep step = PlayerDataMgr::GetCurGuideRate();
  switch (step) {
  case GuideStep::FirstSigninGame:
  case GuideStep::FirstSigninGame_2:
  case GuideStep::FirstSigninGame_3:
    return Arrange(false, false, false);
  case GuideStep::add_Fire:
  case GuideStep::add_ManToStove:
  case GuideStep::Build_lieren:
  case GuideStep::Build_ShiTang:
  case GuideStep::Build_NongTian:
  case GuideStep::Guide_Task:
    // Guide_Task alone of these steps also shows the signal fire.
    return Arrange(true, step == GuideStep::Guide_Task, false);
  // Any other step leaves the screen as it is.
  default:
    return;
  }
}

// What was hidden comes one by one, so that one sees what is new.
void UIMain::Arrange(bool dock, bool signal, bool others) {
  constexpr double Apart = 0.9;
  Down_Obj->SetActive(dock);
  // A new Span drops the appearances still waiting from an earlier call; one of them could else
  // show a button that this call hides.
  coming_ = std::make_unique<Span>();
  double after = 0;
  const auto show = [&](SceneObject& button, bool shown) {
    // No waiting for a button that is to be hidden, that is there already, or while the screen
    // itself is off; such a button takes no turn either.
    if (!shown || button.ActiveSelf() || !Object().Active()) return button.SetActive(shown);
    const auto come = [this, &button] {
      button.SetActive(true);
      Tween(*this).Scale(button, 1, 0.4f).From(0).Ease(Ease::OutBack).Unscaled();
    };
    // The first comes at once and each next one 0.9 seconds later: three new buttons at 0, 0.9 and
    // 1.8.
    if (after == 0) come();
    else After(*coming_, after, come, TimeKind::Unscaled);
    after += Apart;
  };
  const bool sails = PlayerDataMgr::CheckGuideRate(GuideStep::guide_hole) || PlayerDataMgr::CurChapterID() > 1;
  // The order of these calls is the order of appearance.
  show(m_TaskPanelBtn->Object(), others);
  show(Chapter_btn->Object(), others && sails);
  show(*pop_obj, signal);
  for (const Ref<Button>& button : {Btn01_btn, AddPop_btn, Store_btn}) show(button->Object(), others);
  for (const Ref<SceneObject>& offer : {regularAdv_obj, Adv_Obj, _signObj}) show(*offer, others);
}

} // namespace Orbek
