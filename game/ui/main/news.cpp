#include "game/ui/main/news.h"
#include "engine/ui/image.h"
#include "game/buildings/building_mgr.h"
#include "game/framework/game_event_system.h"
#include "game/framework/language_mgr.h"
#include "game/framework/music_mgr.h"
#include "game/framework/ui_mgr.h"
#include "game/guide/guide_mgr.h"
#include "game/tables/constants.h"
#include "texts/1.h"

namespace Orbek {
COMPONENT(DhTips)
COMPONENT(News)
COMPONENT(UIDeathTipsPanel)
namespace {

// What happened, and what helps against it.
struct Loss {
  TextName notice, advice;
};
Loss LossOf(DeathType cause) {
  using namespace texts::t1;
  switch (cause) {
  case DeathType::sleep:
    return {lost_home, against_home};
  case DeathType::eat:
    return {lost_hungry, against_hunger};
  case DeathType::healing:
    return {lost_ill, against_illness};
  case DeathType::injury:
    return {lost_fight, against_wounds};
  case DeathType::bite:
    return {lost_bitten, against_leopards};
  case DeathType::beast:
    return {lost_beast, against_beasts};
  default:
    return {lost_raid, against_raiders};
  }
}

} // namespace

// ---- one notice ----

void DhTips::OnStart() {
  Death_Btn->clicked.Listen(*this, [] { UIMgr::Ins().ShowUI<UIDeathTipsPanel>(); });
}

void DhTips::OnShowe(DeathType deathType) { Pop(deathType, LanguageMgr::GetNewTranstion(LossOf(deathType).notice)); }
void DhTips::OnShowe(const std::string& tips, bool bad) {
  Pop(DeathType::None, tips);
  pop->SetActive(!bad);
  warning->SetActive(bad);
}

void DhTips::Pop(DeathType icon, const std::string& text) {
  timer = 1;
  Object().SetActive(true);
  tween.Kill();
  tween = Tween(*this).Scale(*this, 1, 0.5f).From(0).Ease(Ease::OutBack);
  eat->SetActive(icon == DeathType::eat);
  healing->SetActive(icon == DeathType::healing);
  leopard->SetActive(icon == DeathType::bite);
  pop->SetActive(icon == DeathType::None);
  warning->SetActive(false);
  enemy->SetActive(!eat->ActiveSelf() && !healing->ActiveSelf() && !leopard->ActiveSelf() && !pop->ActiveSelf());
  Death_Text->Set(text);
  const bool tellsMore = icon != DeathType::None;
  Next->SetActive(tellsMore);
  Image& ground = *Death_Btn->Get<Image>();
  ground.SetSprite(tellsMore ? "kit/toast" : "kit/news");
  ground.touch = tellsMore; // else fingers reach the island
}

void DhTips::OnFrame() {
  if (GuideMgr::Leads()) return; // nobody reads it behind those who talk: it stays
  timer += InWorld().clock.Delta();
  if (timer >= CloseTime) Object().SetActive(false);
}

// ---- all of them ----

void News::OnCreate() {
  dayTimestList.push_back(dhTips);
  Death_Btn->Object().SetActive(false);
  Death_Btn->clicked.Listen(*this, [] { UIMgr::Ins().ShowUI<UIDeathTipsPanel>(); });
  UIDeathTipsPanel::heard.Listen(*this, [this](bool) { DHClear(); });
  GameEventSystem::OnDeathNews.Listen(*this, [this](DeathType type) { SetDeath(type); });
  GameEventSystem::OnNews.Listen(*this, [this](const std::string& tidings) { SetDeath(tidings); });
  GameEventSystem::OnBadNews.Listen(*this, [this](const std::string& tidings) { Next().OnShowe(tidings, true); });
}

void News::SetDeath(DeathType type) {
  if (!Death_Btn->Object().ActiveSelf()) {
    dTimestShow.push_back(InWorld().clock.Now());
    Death_Btn->Object().SetActive(TooMany());
    Death_Btn->Where().SetLocalScale(vec3(1));
  }
  Next().OnShowe(type);
}
void News::SetDeath(const std::string& tidings) { Next().OnShowe(tidings); }

// Of late, or of all who could live here.
bool News::TooMany() const {
  const AppConst_Property& rule = Const_DataGetter::Data();
  const double since = InWorld().clock.Now() - rule.DHTipsCD;
  const auto late = std::count_if(dTimestShow.begin(), dTimestShow.end(), [&](double at) { return at > since; });
  const auto all = float(dTimestShow.size());
  const int beds = BuildingMgr::Ins().g_MaxPeopleAdd();
  if (all < rule.DHTipsNum) return false;
  return float(late) >= rule.DHTipsNum || (beds > 0 && all / float(beds) >= rule.DHAllTips);
}

// One that isn't shown, or a third one, or the oldest.
DhTips& News::Next() {
  MusicMgr::Ins().PlayMusicEff_NotOverlay(SoundType::XinXiTiShi);
  auto free =
      std::find_if(dayTimestList.begin(), dayTimestList.end(), [](auto& one) { return !one->Object().ActiveSelf(); });
  if (free == dayTimestList.end() && dayTimestList.size() < 3) {
    dayTimestList.push_back(dhTips->Object().Copy().Get<DhTips>());
    free = dayTimestList.end() - 1;
  }
  if (free == dayTimestList.end()) free = dayTimestList.begin();
  std::rotate(free, free + 1, dayTimestList.end());
  dayTimestList.back()->Object().MoveLast();
  return *dayTimestList.back();
}

void News::DHClear() {
  GameMgr::mDeathTips.clear();
  dTimestShow.clear();
  if (Death_Btn->Object().ActiveSelf())
    Tween(*this).Scale(Death_Btn, 0, 0.5f).From(1).Then([this] { Death_Btn->Object().SetActive(false); });
}

// ---- what they died of ----

void UIDeathTipsPanel::OnInit() {
  close_Btn->clicked.Listen(*this, [this] { ClosePanel([] { heard(false); }); });
  affirm_Btn->clicked.Listen(*this, [this] { ClosePanel([] { heard(true); }); });
}
void UIDeathTipsPanel::OnShow() {
  const auto& deaths = GameMgr::mDeathTips;
  const auto write = [](const Ref<Text>& text, int lost) { text->Set(lost > 0 ? "-" + std::to_string(lost) : "0"); };
  write(enemy_Text, deaths.Get(DeathType::enemy));
  write(eat_Text, deaths.Get(DeathType::eat));
  write(healing_Text, deaths.Get(DeathType::healing));
  write(beast_Text, deaths.Get(DeathType::bite) + deaths.Get(DeathType::beast));
  write(injury_Text, deaths.Get(DeathType::injury));
  write(sleep_Text, deaths.Get(DeathType::sleep));
  std::string advice;
  for (const auto& [cause, lost] : deaths)
    advice += (advice.empty() ? "" : "\n") + LanguageMgr::GetNewTranstion(LossOf(cause).advice);
  des_Text->Set(advice.empty() ? LanguageMgr::GetNewTranstion(texts::t1::lost_hint) : advice);
}

} // namespace Orbek
