// How each of the skills is used: the card turns over, something happens, the card turns back.
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/rounding.h"
#include "game/cave/battle_mgr.h"
#include "game/cave/skills.h"

namespace Orbek {
using namespace skills;
namespace {

// Blows of a skill, in seconds since the card shows its back.
struct Volley {
  int skill, count;
  float first, every;
  bool flies; // something flies there first
  int mark;   // that a hit leaves, as in BattleView::OnBossHurt
  // In each row the last blow starts no later than this. What flies then has Flight, 0.3, to land,
  // while the card takes CardTurn, 0.6, to turn back, so the blows are over before the cast is.
  float end;  // the card may turn back
};
constexpr Volley Volleys[] = {
    {LeftRight, 2, 0.3f, 0.5f, false, -1, 0.8f},
    {ThreeInARow, 3, 0, 0.5f, true, ThreeInARow, 1},
    {BigRock, 1, 0.2f, 0, true, BigRock, 0.2f},
    {Sawdust, 3, 0.4f, 0.4f, false, 0, 1.6f},
    {SixSmallCurses, 6, 0.3f, 0.3f, false, 0, 2.1f},
    {FallingStar, 1, 0, 0, true, FallingStar, 0},
    {HotPotatoes, 2, 0.1f, 0.7f, true, HotPotatoes, 0.8f},
    {ItchingLeaves, 1, 0, 0, true, ItchingLeaves, 0},
    {Harpoon, 1, 0.2f, 0, true, Harpoon, 0.2f},
    {Broadside, 5, 0.5f, 0.5f, false, 0, 4},
    {TooFastToSee, 20, 0.2f, 0.05f, false, TooFastToSee, 3.2f},
    {NapSpell, 1, 0, 0, true, NapSpell, 0},
};
constexpr float HelpAfter = 0.5f, HelpEnds = 1;

} // namespace

bool BattleMgr::SetSkill(Attribute& hero) {
  // With a skillCdAll of 0 the cooldown wouldn't stop a second asking, so the queue is looked at
  // too.
  if (!Fighting() || hero.type != Attribute::Hero || hero.skillCd > 0 || Asked(hero)) return false;
  qu_Skill.push_back(&hero);
  // The wait begins anew when the skill is asked for, not when its cast comes.
  hero.skillCd = hero.skillCdAll;
  view_->OnChange(hero);
  return true;
}

// Puts the whole cast on the clock at once. Next is called only when script_ is empty, so no turn
// and no other skill begins before the last of these events has run.
void BattleMgr::Cast(Attribute& hero) {
  attribute_SkillBattle = &hero;
  view_->OnCast(hero);
  float end = HelpEnds;
  At(CardTurn, [this, &hero] { view_->OnCastShown(hero); });
  // A skill without a row here is no blow and goes to Help.
  const auto* volley = std::ranges::find(Volleys, hero.skillId, &Volley::skill);
  if (volley != std::end(Volleys)) {
    end = volley->end;
    // Without a mark for each hit, the hit is shown once for the whole volley. What flies shows
    // its cast effect at each shot instead, in Shoot.
    if (volley->mark <= 0) At(CardTurn, [this, &hero] { view_->OnEffect(hero, Ef_SkilType::efHit); });
    if (!volley->flies) At(CardTurn, [this, &hero] { view_->OnEffect(hero, Ef_SkilType::efCast); });
    // ThreeInARow shoots at 0.6, 1.1 and 1.6 seconds and hits 0.3 later each time. The event may
    // keep `volley`, which points into the constant table.
    for (int i = 0; i < volley->count; ++i)
      At(CardTurn + volley->first + float(i) * volley->every,
         [this, &hero, volley] { Shoot(hero, volley->flies, volley->mark); });
  } else At(CardTurn + HelpAfter, [this, &hero] { Help(hero); });
  At(CardTurn + end, [this, &hero] { view_->OnCastEnd(hero); });
  At(CardTurn + end + CardTurn, [this, skill = hero.skillId] {
    view_->OnEffectEnd(skill, false);
    attribute_SkillBattle = nullptr;
  });
}

void BattleMgr::Shoot(Attribute& hero, bool flies, int mark) {
  // The skill's strength holds for each blow and isn't shared among the volley: 50 and 1.5 make 75
  // every time.
  const int damage = Truncate(hero.atk() * hero.skill);
  if (!flies) return SetBossInjured(damage, mark);
  view_->OnEffect(hero, Ef_SkilType::efCast);
  view_->OnEffect(hero, Ef_SkilType::efFlightIng);
  At(Flight, [this, &hero, damage, skill = mark] { // what flies leaves its own mark
    Attribute& boss = Boss();
    // The mark serves as the skill's row here, so in Volleys whatever flies must have its own
    // skill as its mark.
    const float turns = PZB_Skill_DataGetter::GetDataByID(skill).skillEffect;
    if (skill == FallingStar || skill == ItchingLeaves) boss.damageSkill = damage;
    // Set, not added: a second cast renews the turns. Of 3 turns, 2 are left for BossActs to count
    // down.
    if (skill == ItchingLeaves) boss.curBossSkill[skill] = turns - 1; // this blow is the first
    if (skill == NapSpell) boss.curBossSkill[skill] = turns;
    if (skill == ItchingLeaves || skill == NapSpell) view_->OnEffect(hero, Ef_SkilType::efContinue);
    SetBossInjured(damage, skill);
  });
}

// What isn't a blow.
void BattleMgr::Help(Attribute& hero) {
  const int skill = hero.skillId;
  const float turns = PZB_Skill_DataGetter::GetDataByID(skill).skillEffect, share = hero.skill;
  // A share of the caster's full health, not of the helped one's: 0.2 of 500 gives 100 to whoever
  // it is.
  const float health = hero.hpAll * share;
  const auto help = [&](const std::vector<Attribute*>& whom, auto what, auto... with) {
    for (Attribute* helped : whom) {
      (helped->*what)(with...);
      view_->OnHelp(*helped, skill);
      view_->OnChange(*helped);
    }
  };
  switch (skill) {
  case Timber: // parts of a turn add up to a whole one
    Boss().stunned += share;
    // With a share of 0.4, two casts give 0 turns; the third makes 1.2, so one turn is missed and
    // 0.2 is kept. The 0.001 makes up for sums that end just below a whole number.
    Boss().curBossSkill[Timber] = std::floor(Boss().stunned + 0.001f);
    Boss().stunned -= Boss().curBossSkill[Timber];
    view_->OnEffect(hero, Ef_SkilType::efHit);
    return view_->OnEffect(hero, Ef_SkilType::efContinue);
  case FreshBun: {
    auto standing = Standing();
    // Health itself counts, not the share of it: 90 of 100 comes before 200 of 1000.
    const auto weakest = std::ranges::min_element(standing, {}, [](Attribute* one) { return one->hp; });
    if (weakest != standing.end()) help({*weakest}, &Attribute::RevertAddHp, health);
    return;
  }
  case BoltedOn:
    return help(Neighbours(hero), &Attribute::RevertAddShield_hp, health);
  case Scaffolding:
    return help(Standing(), &Attribute::RevertAddShield_hp, health);
  case BehindMe:
    return help(Neighbours(hero), &Attribute::RevertAddDefend_hp, share, turns);
  case BonusForAll:
    return help(Standing(), &Attribute::ReverTstimulate16, share, turns);
  case WakeUp:
    return help(Standing(), &Attribute::ReverTstimulate17, share, turns);
  case Humming:
    return help(Standing(), &Attribute::RevertAddHp, health);
  case GoldenWall:
    return help(Standing(), &Attribute::RevertAddDefend_hp, share, turns);
  case UpYouGet: {
    std::vector<Attribute*> fallen, all;
    for (Attribute& one : cardAttAll) {
      if (one.type != Attribute::Hero) continue;
      all.push_back(&one);
      if (!one.Alive()) fallen.push_back(&one);
    }
    // If nobody has fallen, the draw is among the whole team.
    return help({ruleRandom.Pick(fallen.empty() ? all : fallen)}, &Attribute::RevertHealingResurgence, share);
  }
  default:
    LogWarning("skill " + std::to_string(skill) + " does nothing");
  }
}

std::vector<Attribute*> BattleMgr::Standing() {
  std::vector<Attribute*> all;
  for (Attribute& one : cardAttAll)
    if (one.type == Attribute::Hero && one.Alive()) all.push_back(&one);
  return all;
}

// The nearest on each side who still stands.
std::vector<Attribute*> BattleMgr::Neighbours(const Attribute& hero) {
  Attribute *left = nullptr, *right = nullptr;
  // Standing keeps the order of the row, so the last one before the hero and the first one behind
  // are the nearest. For place 3 with place 2 fallen, these are 1 and 4.
  for (Attribute* one : Standing()) {
    if (one->card_count < hero.card_count) left = one;
    if (one->card_count > hero.card_count && !right) right = one;
  }
  std::vector<Attribute*> both;
  for (Attribute* one : {left, right})
    if (one) both.push_back(one);
  return both;
}

} // namespace Orbek
