/*
 * Tells the player how a raid stands, by a countdown bar, banners and a panel on who is coming.
 * Tell turns raid news into a banner, while SetDownTime, driven by the day clock, sets the bar and
 * refills the open panel. OnFrame adds the strength of the gate or the lighthouse during a fight.
 * They share banner_: while it is set, the bar stays hidden, and the end of the banner's sequence
 * clears it and brings the bar back. The whole window normally lies low and rises above the others
 * for a moment when something happens.
 */
#include "game/ui/raid/monster_inbreak_panel.h"
#include "engine/core/timers.h"
#include "engine/ui/tween_ui.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/put_building.h"
#include "game/combat/defense_tower.h"
#include "game/combat/monster_ai_invade.h"
#include "game/combat/monster_controller.h"
#include "game/combat/soldier_camp_build.h"
#include "game/framework/game_event_system.h"
#include "game/framework/language_mgr.h"
#include "game/framework/show.h"
#include "game/framework/tips.h"
#include "game/framework/ui_mgr.h"
#include "game/scene/gm_wall.h"
#include "game/state/day_clock.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/raid_strength.h"
#include "game/tables/static_value.h"
#include "game/ui/raid/raid_camera.h"
#include "texts/1.h"
#include "texts/8.h"

namespace Orbek {
COMPONENT(EnemyItem)
COMPONENT(MonsterInbreakPanel)

using State = InvadeState_SeaRover;

namespace {

// Who comes with this wave, in their order.
std::vector<Enemy> Crew(const MonsterInvasion_PropertyBase& wave) {
  std::vector<Enemy> crew;
  // The list holds pairs of id and number, and a kind may stand in it twice: {3, 5, 4, 1, 3, 2}
  // gives seven of 3 and one of 4. The first mention decides the order.
  for (size_t i = 0; i + 1 < wave.monsterType.size(); i += 2) {
    const int id = wave.monsterType[i], number = wave.monsterType[i + 1];
    const auto known = std::ranges::find(crew, id, &Enemy::id);
    if (known != crew.end()) {
      known->number += number;
      continue;
    }
    // Earlier means a smaller boID, not a place further up in the table.
    const bool met = std::ranges::any_of(MonsterInvasion_DataGetter::GetArray(), [&](auto& earlier) {
      for (size_t k = 0; k < earlier.monsterType.size(); k += 2)
        if (earlier.boID < wave.boID && earlier.monsterType[k] == id) return true;
      return false;
    });
    crew.push_back({id, number, !met});
  }
  return crew;
}

std::string NameOf(int raider) { return LanguageMgr::GetNewTranstion(Monsters_DataGetter::GetDataByID(raider).Name); }
int Number(const std::vector<Enemy>& crew) {
  int all = 0;
  for (const Enemy& kind : crew) all += kind.number;
  return all;
}

constexpr int Below = 1; // over the main screen, under everything else

TextName From() { return PlayerDataMgr::CurChapterID() == 2 ? texts::t8::ice : texts::t8::sea; }

} // namespace

void EnemyItem::OnCreate() {
  Get<Button>()->clicked.Listen(*this, [this] { ShowGameTip(NameOf(item.id)); });
}
void EnemyItem::Show() {
  icon->SetSprite("monstericon/" + Monsters_DataGetter::GetDataByID(item.id).Icon);
  count->Set(std::to_string(item.number));
  NewFace->SetActive(item.isNew);
}

void MonsterInbreakPanel::OnInit() {
  invade_btn->clicked.Listen(*this, [this] {
    RaidCamera& camera = RaidCamera::Ins();
    // During a fight that is out of view, a tap first clears the windows and brings the camera
    // there. Once the fight is in view, or when there is none, it opens the details.
    if (!PlayerDataMgr::IsInvade() || camera.SeesFight()) ShowDetailPanel();
    else UIMgr::Ins().HideAllUI_oftenShow(), camera.LookAtFight();
  });
  for (auto* close : {&Close_btn, &desClose_btn})
    (*close)->clicked.Listen(*this, [this] { InvesDesPanel_obj->SetActive(false); });
  DayClock::second.Listen(*this, [this](int) { SetDownTime(); });
  GameEventSystem::OnMapChanageComplete.Listen(*this, [this](int) { SetDownTime(); });
}

void MonsterInbreakPanel::OnShow() {
  Object().SetPlace(Below);
  for (auto* faces : {&icon, &icon2, &icon3, &icon4}) ShowOnly(*faces, PlayerDataMgr::CurChapterID());
  SetDownTime();
}

// ---- the countdown ----

void MonsterInbreakPanel::SetDownTime() {
  const SeaRoverSave& raid = PlayerDataMgr::GetSeaRoverSave();
  const bool comes = raid.invadeState == State::InvadeDownTime, fight = PlayerDataMgr::IsInvade();
  TimeBG_obj->SetActive((comes || fight) && !banner_); // nothing is said twice
  // The wall hears that the bar tells of the fight, so this must follow the same banner_ check as
  // the bar.
  GMWall::Ins().told = fight && !banner_;
  dowTimeIcon1_obj->SetActive(fight);
  dowTimeIcon2_obj->SetActive(comes);
  Fuse->SetActive(comes);
  Holds->SetActive(fight);
  if (fight) DownTime2_text->Set(GlobalFunction::TimeToString(DayClock::Left()));
  else DownTime_text->Set(GlobalFunction::TimeToString(int(raid.downTime)));
  // Half full at 30 of 60 seconds. Without a maximum the bar stays full instead of dividing by
  // zero.
  TimeFild_img->SetFillAmount(raid.downTime_max > 0 ? raid.downTime / raid.downTime_max : 1);
  if (InvesDesPanel_obj->Active()) FillDetails();
}

// One sees at a glance how it stands: what is left of the gate, and then of the lighthouse.
void MonsterInbreakPanel::OnFrame() {
  const auto& lighthouse = BuildingMgr::Ins().m_LightHouseBuild;
  // SetDownTime lights Holds during a fight, so this check also keeps the rest from running in
  // peace.
  if (!Holds->Active() || !lighthouse) return;
  const GMWall& wall = GMWall::Ins();
  const bool gate = wall.gateHp > 0;
  // True just in the frame in which the gate falls, so the window is raised once and not in every
  // frame after.
  if (std::exchange(gate_, gate) && !gate) StandAbove();
  // A gate with 150 of 200 fills three quarters. When it breaks, the same bar goes over to the
  // lighthouse and its own maximum.
  const int left = gate ? wall.gateHp : lighthouse->g_CurrHP(), whole = gate ? wall.allHp : lighthouse->g_MaxHP();
  Strength->SetFillAmount(float(left) / float(std::max(1, whole)));
  DownTimeDes2_text->Set(LanguageMgr::GetNewTranstion(gate ? texts::t8::fight_begins : texts::t8::inside));
}

// ---- banners ----

void MonsterInbreakPanel::Tell(RaidNews news) {
  if (news == RaidNews::Sighted) ShowSail();
  if (news == RaidNews::Landing) ShowBanner(*begin_obj);
  if (news == RaidNews::Repelled) ShowVictory();
  // Raiders may be gone at dawn and the day still lost: without the door's health, dawn gets the
  // banner of a defeat.
  const bool fell = news == RaidNews::Dawn && !MonsterController::Ins().doorIsHaveHp;
  if (news == RaidNews::Dawn && !fell) ShowBanner(*dawn_obj);
  if (news == RaidNews::Lost || fell) ShowDefeat();
  // This goes by the order of RaidNews: a value put in before or after Landing decides whether it
  // raises the window.
  if (news >= RaidNews::Landing) StandAbove();
  // Comes last, so that it sees the new banner_ and hides the bar at once.
  SetDownTime();
}

void MonsterInbreakPanel::ShowSail() {
  const auto tell = [](TextName what, const std::string& text) {
    return LanguageMgr::GetNewTranstion(texts::t1::tells, LanguageMgr::GetNewTranstion(what), text);
  };
  const std::vector<Enemy> crew = Crew(PlayerDataMgr::GetCurMonsterInvasion());
  const auto& last = PlayerDataMgr::GetSeaRoverSave().enemyCount; // a crew that wasn't beaten comes again
  std::string names;
  // A kind is named only if no earlier wave had it and the saved count lacks it too, or a
  // returning crew would be announced as new again.
  for (const Enemy& kind : crew)
    if (kind.isNew && !last.Contains(kind.id))
      names += (names.empty() ? "" : LanguageMgr::GetNewTranstion(texts::t1::comma)) + NameOf(kind.id);
  if (!names.empty()) new1_Text->Set(tell(texts::t8::new_enemy, names));
  else if (std::ranges::find(crew, MonsterAi_Invade::Chief, &Enemy::id) != crew.end())
    new1_Text->Set(LanguageMgr::GetNewTranstion(texts::t8::led, NameOf(MonsterAi_Invade::Chief)));
  else new1_Text->Set(tell(texts::t8::raiders, std::to_string(Number(crew))));
  ShowBanner(*goAshore_obj);
}

void MonsterInbreakPanel::ShowVictory() {
  const GMWall& wall = GMWall::Ins();
  const TextName how = wall.gateHp == 0            ? texts::t8::gate_broken
                       : wall.gateHp == wall.allHp ? texts::t8::gate_whole
                                                   : texts::t8::gate_left;
  // Whole numbers, multiplied first: 150 of 200 gives 75. One of 500 would come out as 0, so a
  // gate that still stands is told as at least 1%.
  LanguageMgr::SetTranstion(won_Text.get(), how, {std::max(1, 100 * wall.gateHp / wall.allHp)});
  ShowBanner(*Win_obj);
}

void MonsterInbreakPanel::ShowDefeat() {
  const vec3 gate = GMWall::Ins().Gate->transform.Position();
  TextName advice = texts::t8::help;
  // Looks for a reason among finished towers and barracks. The first building with something amiss
  // gives the advice and ends the search; if none has, the general advice stays.
  for (const auto& building : BuildingMgr::Ins().m_AllBuilds) {
    const BuildInfoBase& behaviour = *building->m_BuildInfoBase;
    const DefenseTower* tower = behaviour.Get<DefenseTower>();
    if ((!tower && !behaviour.Get<SoldierCamp_build>()) || !building->m_BuildComplete()) continue;
    // Nobody on duty goes before frost, and frost before distance. Barracks are asked about their
    // crew alone, as the other two tests need a tower.
    if (behaviour.g_CurrMonkeyNum() == 0) advice = tower ? texts::t8::no_guard : texts::t8::no_soldier;
    else if (!tower) continue;
    else if (behaviour.g_isFrozen()) advice = texts::t8::cold_tower;
    else if (glm::distance(building->Where().Position(), gate) > tower->radius()) advice = texts::t8::far_tower;
    else continue;
    break;
  }
  LanguageMgr::SetTranstion(failTips_text.get(), advice);
  ShowBanner(*fail_obj);
}

void MonsterInbreakPanel::InvadeOver2() {
  // Borrows the banner of a defeat. ShowDefeat sets the text anew too, so neither shows the
  // other's words.
  LanguageMgr::SetTranstion(failTips_text.get(), texts::t8::licking);
  ShowBanner(*fail_obj);
}

void MonsterInbreakPanel::ShowBanner(SceneObject& banner) {
  // An earlier banner gives way at once instead of waiting its turn.
  if (banner_) banner_->SetActive(false);
  banner_ = &banner;
  banner.SetActive(true);
  Group& group = banner.GetOrAdd<Group>();
  Rect& rect = *Rect::Of(banner);
  // In for 0.35 seconds, still for 2.2, out in 0.4: about three seconds in all. The fade in runs
  // along with the slide.
  Sequence show(banner);
  show.Next().SlideX(rect, 0, 0.35f).From(-800).Ease(Ease::OutBack);
  show.With().Fade(group, 1, 0.2f).From(0);
  show.Wait(2.2f);
  show.Next().Fade(group, 0, 0.4f);
  show.Then([this, shown = Ref<SceneObject>(&banner)] {
    shown->SetActive(false);
    if (banner_ == shown) { // else another one has taken its place
      banner_ = nullptr;
      Object().SetPlace(Below); // or the bar, which comes back now, would cover an open window's buttons
    }
    // Has to come after banner_ is cleared, or the bar would stay hidden. If another banner has
    // taken over, it rightly does.
    SetDownTime();
  });
}

// ---- so that nobody misses the fight ----

void MonsterInbreakPanel::StandAbove() {
  constexpr float Seconds = 6;
  Object().MoveLast();
  // A banner's end brings the window down sooner. The timer is needed when there is no banner, as
  // when the gate breaks.
  After(*this, Seconds, [this] { Object().SetPlace(Below); });
}

// ---- who is coming ----

void MonsterInbreakPanel::ShowDetailPanel() {
  InvesDesPanel_obj->SetActive(true);
  if (PlayerDataMgr::IsInvade()) RaidCamera::Ins().LookAtFight(); // one wants to see the fight next
  FillDetails();
}

// Runs on opening and again with each SetDownTime while the panel is open, so the times in it keep
// moving.
void MonsterInbreakPanel::FillDetails() {
  const SeaRoverSave& raid = PlayerDataMgr::GetSeaRoverSave();
  const auto& wave = PlayerDataMgr::GetCurMonsterInvasion();
  LanguageMgr::SetTranstion(head_text.get(), texts::t8::title, {From()});
  LanguageMgr::SetTranstion(RightDes_text.get(), texts::t8::about, {From()});

  const std::vector<Enemy> crew = Crew(wave);
  enemyItem.Fill(crew);
  boValue_text->Set(std::to_string(raid.InvadeBoNum));
  number_text->Set(std::to_string(Number(crew)));
  enemyValue_text->Set(std::to_string(RaidStrength(wave)));

  const auto say = [&](TextName what, const std::string& when) {
    const std::string text = LanguageMgr::GetNewTranstion(what, LanguageMgr::GetNewTranstion(From()));
    PanelDownTimeDes_text->Set(
        when.empty() ? text
                     : LanguageMgr::GetNewTranstion(texts::t1::tells, text, "<color=#C23526>" + when + "</color>"));
  };
  // The two ways of leaving are asked about before IsInvade, so that raiders on their way out get
  // no time until dawn.
  if (raid.invadeState == State::waitMReturn) say(texts::t8::leave_rich, "");
  else if (raid.invadeState == State::InvadeOver_outPort) say(texts::t8::leave_beaten, "");
  else if (PlayerDataMgr::IsInvade()) say(texts::t8::until_dawn, GlobalFunction::TimeToString(DayClock::Left()));
  else if (raid.invadeState == State::InvadeDownTime)
    say(texts::t8::lands_in, GlobalFunction::TimeToString(int(raid.downTime)));
  else say(texts::t8::licking, "");

  // Pairs of goods and amount. Just the map pieces are told here, and without any the award is
  // hidden.
  int pieces = 0;
  for (size_t i = 0; i + 1 < wave.BoundReveuenProp.size(); i += 2)
    if (wave.BoundReveuenProp[i] == StaticValue::MapFragPropID) pieces = wave.BoundReveuenProp[i + 1];
  Award_obj->SetActive(pieces > 0);
  Award_Text->Set(std::to_string(pieces));
}

} // namespace Orbek
