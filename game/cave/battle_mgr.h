// A stage battle: heroes against a boss, on a clock of its own. It knows no window; whoever shows it hears what
// happens.
//
//   BattleMgr battle;
//   battle.StatrBattle({Attribute::Of(chip, 0), Attribute::Of(plum, 1)}, Attribute::Of(stage));
//   while (battle.Goes()) battle.Advance(0.1f);
//   battle.Won();
//
// In each round everybody's gauge grows by its speed. Whoever has 100 gets a turn, the fastest first, with a blow for
// each 100. Skills are asked for at any time and used between two turns.
#pragma once
#include "game/cave/attribute.h"
#include <algorithm>
#include <deque>
#include <functional>
#include <map>

namespace Orbek {

// What one sees of a skill: at the hero, on the way, as long as it lasts, where it hits.
enum class Ef_SkilType { efCast, efFlightIng, efContinue, efHit };

class BattleView {
public:
  virtual ~BattleView() = default;
  virtual void OnChange(Attribute&) {} // its health, its shield, its skill or what lasts on it
  virtual void OnMove(Attribute&) {}   // its turn begins: it comes forward
  virtual void OnAttack(Attribute&) {} // a blow begins, and hits after BattleMgr::Blow
  virtual void OnReturn(Attribute&) {} // its turn is over
  virtual void OnBossHurt(int, int) {} // by how much; the skill whose mark it leaves, 0: none, -1: a plain blow
  virtual void OnMiss(int) {}          // the boss loses its turn to a skill
  virtual void OnCast(Attribute&) {}   // its card turns over, for BattleMgr::CardTurn
  virtual void OnCastShown(Attribute&) {}
  virtual void OnCastEnd(Attribute&) {} // its card turns back
  virtual void OnEffect(Attribute&, Ef_SkilType) {}
  virtual void OnEffectEnd(int /*skill*/, bool /*alsoWhatLasts*/) {}
  virtual void OnHelp(Attribute& /*helped*/, int /*skill*/) {}
  virtual void OnBossDeath() {}
  virtual void OnOver(bool /*won*/) {}
};

class BattleMgr {
public:
  // Seconds at speed 1
  static constexpr float HeroMove = 0.6f, BossMove = 0.5f, Blow = 0.59f, CardTurn = 0.6f, Flight = 0.3f;

  explicit BattleMgr(BattleView* view = nullptr);

  float addBattleSp = 1;             // how fast its clock runs
  bool IsAuto = false;               // heroes use their skills by themselves
  std::vector<Attribute> cardAttAll; // the team in its order, then the boss

  void StatrBattle(std::vector<Attribute> team, Attribute boss);
  void Leave(); // nothing more happens
  void Advance(float seconds);
  bool SetSkill(Attribute& hero); // asks for its skill; false: not ready, or asked for already

  bool Goes() const { return state_ != State::Ready; }
  bool Fighting() const { return state_ == State::InGame; }
  bool Won() const { return won_; }
  int Round() const { return _Battle_round; }
  Attribute& Boss() { return cardAttAll.back(); }
  bool Casting(const Attribute& hero) const { return attribute_SkillBattle == &hero; }
  bool Asked(const Attribute& hero) const { return std::ranges::find(qu_Skill, &hero) != qu_Skill.end(); }

private:
  enum class State { Ready, InGame, Over };
  // What comes, by the time at which it does.
  void At(float seconds, std::function<void()> what) { script_.emplace(now_ + seconds, std::move(what)); }
  void Next();
  void BeginRound();
  void BeginTurn(Attribute& who);
  bool BossActs();
  void SetOneAttack(Attribute& who);
  void EndTurn(Attribute& who);
  void SetBossInjured(int atk, int mark);
  void End(bool won);

  // ---- skills ----
  void Cast(Attribute& hero);
  void Shoot(Attribute& hero, bool flies, int mark);
  void Help(Attribute& hero);
  std::vector<Attribute*> Standing();
  std::vector<Attribute*> Neighbours(const Attribute& hero);

  BattleView* view_;
  State state_ = State::Ready;
  bool won_ = false;
  int _Battle_round = 0;
  double now_ = 0;
  std::multimap<double, std::function<void()>> script_;
  std::deque<Attribute*> _Order;   // those who still have a turn in this round
  std::deque<Attribute*> qu_Skill; // those who were asked for their skill
  Attribute* attribute_SkillBattle = nullptr;
  bool turnEnded_ = false; // now skills may be used
};

} // namespace Orbek
