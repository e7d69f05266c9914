/*
 * Plays a battle as a list of events on its own clock. Advance runs what falls due in script_, and
 * whenever that is empty Next looks for more: a skill that waits, the next turn, or a new round.
 * Turns and skills put their blows into the same list, and a blow that decides the fight clears
 * it. The events hold references into cardAttAll, so nothing may be added to it or taken from it
 * while a battle goes.
 */
#include "game/cave/battle_mgr.h"
#include "engine/core/rounding.h"
#include "game/cave/skills.h"

namespace Orbek {
namespace {

BattleView nobodyLooks;
constexpr float RoundTime = 1 / 30.f; // rounds without a turn fly by
constexpr int Stuns[] = {skills::Timber, skills::NapSpell}, Itch = skills::ItchingLeaves;

} // namespace

BattleMgr::BattleMgr(BattleView* view) : view_(view ? view : &nobodyLooks) {}

void BattleMgr::StatrBattle(std::vector<Attribute> team, Attribute boss) {
  Leave();
  cardAttAll = std::move(team);
  cardAttAll.push_back(std::move(boss));
  _Battle_round = 0;
  won_ = turnEnded_ = false;
  state_ = State::InGame;
}

void BattleMgr::Leave() {
  state_ = State::Ready;
  script_.clear();
  _Order.clear();
  qu_Skill.clear();
  attribute_SkillBattle = nullptr;
}

void BattleMgr::Advance(float seconds) {
  const double until = now_ + double(seconds * addBattleSp);
  while (Goes()) {
    if (script_.empty()) {
      Next();
      continue;
    }
    const auto first = script_.begin();
    if (first->first > until) break;
    // The clock stands at the event's own time, so what it adds counts from there, however long
    // the step is.
    now_ = first->first;
    const auto what = std::move(first->second);
    // Out of the list before it runs: an event may call Leave, which clears script_ and would
    // destroy the function at work.
    script_.erase(first);
    what();
  }
  now_ = until;
}

void BattleMgr::Next() {
  // turnEnded_ stays set while skills are used, so those that wait go one after another before the
  // next turn.
  if (turnEnded_ && !qu_Skill.empty()) {
    Attribute* hero = qu_Skill.front();
    qu_Skill.pop_front();
    return Cast(*hero);
  }
  turnEnded_ = false;
  while (!_Order.empty()) {
    Attribute* who = _Order.front();
    _Order.pop_front();
    if (who->Alive()) return BeginTurn(*who);
  }
  At(RoundTime, [this] { BeginRound(); });
}

void BattleMgr::BeginRound() {
  ++_Battle_round;
  for (Attribute& who : cardAttAll) {
    if (!who.Alive()) continue;
    who.battle_sp += who.sp;
    if (who.battle_sp >= 100) _Order.push_back(&who);
  }
  std::ranges::stable_sort(_Order, std::greater{}, &Attribute::sp);
  view_->OnChange(Boss());
}

void BattleMgr::BeginTurn(Attribute& who) {
  who.SetRevertAddDefend_hp();
  view_->OnChange(who);
  const bool boss = who.type == Attribute::Boss;
  if (boss && !BossActs()) return;
  // With 130 in the gauge and 75 from add_sk17Sp it strikes twice and keeps 5.
  const float gauge = who.battle_sp + who.add_sk17Sp();
  const int blows = Truncate(gauge / 100);
  who.battle_sp = gauge - 100 * float(blows);
  view_->OnMove(who);
  // A hero with two blows begins them at 0.6 and 1.19 seconds; they hit at 1.19 and 1.78, when the
  // turn ends too. Events of the same time run in the order in which they were added, so the last
  // hit still comes before EndTurn.
  float time = boss ? BossMove : HeroMove;
  for (int i = 0; i < blows; ++i, time += Blow) {
    At(time, [this, &who] { view_->OnAttack(who); });
    At(time + Blow, [this, &who] { SetOneAttack(who); });
  }
  At(time, [this, &who] { EndTurn(who); });
}

// Whoever sleeps loses all that the gauge holds. Whoever itches scratches, and goes on.
bool BattleMgr::BossActs() {
  Attribute& boss = Boss();
  const auto spend = [&](int skill) {
    float* turns = boss.curBossSkill.Find(skill);
    if (!turns || *turns < 1) return false;
    if (--*turns <= 0) {
      boss.curBossSkill.Remove(skill);
      view_->OnEffectEnd(skill, true);
    }
    return true;
  };
  for (int skill : Stuns)
    if (spend(skill)) {
      boss.battle_sp = 0;
      view_->OnMiss(skill);
      return false;
    }
  if (spend(Itch)) SetBossInjured(boss.damageSkill, Itch);
  // The itch may have ended the fight, and then this turn must add no blows.
  return boss.Alive();
}

void BattleMgr::SetOneAttack(Attribute& who) {
  if (who.type == Attribute::Hero) return SetBossInjured(Truncate(who.atk()), -1);
  for (Attribute& hero : cardAttAll)
    if (hero.type == Attribute::Hero) {
      hero.SetBossCapability(who.atk());
      view_->OnChange(hero);
    }
  if (Standing().empty()) End(false);
}

void BattleMgr::EndTurn(Attribute& who) {
  view_->OnReturn(who);
  if (IsAuto)
    for (Attribute& hero : cardAttAll) SetSkill(hero);
  if (who.type == Attribute::Hero) {
    who.SetKillCd();
    view_->OnChange(who);
  }
  turnEnded_ = true;
}

void BattleMgr::SetBossInjured(int atk, int mark) {
  Attribute& boss = Boss();
  if (!boss.Alive()) return;
  boss.SetBossCapability(float(atk));
  view_->OnChange(boss);
  view_->OnBossHurt(std::max(1, atk - Truncate(boss.def)), mark);
  if (!boss.Alive()) End(true);
}

void BattleMgr::End(bool won) {
  Leave();
  won_ = won;
  if (!won) return view_->OnOver(false);
  // Over keeps Advance running until the boss has gone down, while SetSkill already refuses. Leave
  // has to come before At, since it would clear this last event.
  state_ = State::Over;
  view_->OnBossDeath();
  At(Blow, [this] {
    Leave();
    view_->OnOver(true);
  });
}

} // namespace Orbek
