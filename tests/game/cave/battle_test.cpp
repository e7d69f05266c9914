// The rules of stage battles, without a game around them.
#include "engine/core/random.h"
#include "game/cave/battle_mgr.h"
#include "game/cave/skills.h"
#include "tests/game/own_tables.h"
#include "tests/precompiled.h"
#include "tools/pack/tables/authored.h"

namespace Orbek {
namespace {

Attribute Hero(int place, float sp = 40, float hp = 100, float atk = 30) {
  Attribute hero;
  hero.type = Attribute::Hero;
  hero.card_count = place;
  hero.hp = hero.hpAll = hp;
  hero.sp = sp, hero._atk = atk;
  return hero;
}
Attribute Boss(float sp = 60, float hp = 1000, float atk = 10) {
  Attribute boss;
  boss.hp = boss.hpAll = hp;
  boss.sp = sp, boss._atk = atk;
  return boss;
}

// Writes down who gets a turn and what the boss takes.
struct Witness : BattleView {
  std::string turns;
  std::vector<int> hits;
  std::vector<std::pair<int, int>> helped; // place, skill
  int over = 0;
  bool won = false;
  void OnMove(Attribute& who) override { turns += who.type == Attribute::Boss ? 'B' : char('0' + who.card_count); }
  void OnMiss(int) override { turns += 'z'; }
  void OnBossHurt(int number, int) override { hits.push_back(number); }
  void OnHelp(Attribute& who, int skill) override { helped.emplace_back(who.card_count, skill); }
  void OnOver(bool victory) override { ++over, won = victory; }
};

struct BattleTest : testing::Test {
  OwnTables tables{pack::AuthoredTables("content", [](const Node&, const std::string&) {})};
  Witness witness;
  BattleMgr battle{&witness};
  void Run(float seconds) {
    for (float time = 0; time < seconds && battle.Goes(); time += 0.02f) battle.Advance(0.02f);
  }
};

TEST_F(BattleTest, WhoeverIsFullGetsATurnTheFastestFirst) {
  battle.StatrBattle({Hero(0, 35), Hero(1, 45), Hero(2, 40), Hero(3, 40)}, Boss(60));
  Run(10);
  EXPECT_EQ(witness.turns.substr(0, 5), "B1230"); // the boss in round 2, all heroes in round 3; equals by their places
}

TEST_F(BattleTest, ATurnHasABlowForEachHundred) {
  Attribute fast = Hero(0, 115);
  fast.battle_sp = 115; // 230 as the round begins
  battle.StatrBattle({fast}, Boss(1));
  Run(0.1f + BattleMgr::HeroMove + 2 * BattleMgr::Blow);
  EXPECT_EQ(witness.hits, (std::vector{30, 30}));
}

TEST_F(BattleTest, BlowsAreHeldBackByDefenceGuardsAndShields) {
  struct {
    float blow, def, guard, shield, health, left;
  } cases[] = {
      {10, 30, 0, 0, 99, 0},   {10, 30, 0.5f, 0, 99, 0}, {80, 30, 0, 50, 50, 0}, // a shield that breaks is no help
      {79, 30, 0, 50, 100, 1}, {50, 0, 0.5f, 0, 75, 0},
  };
  for (auto& [blow, def, guard, shield, health, left] : cases) {
    Attribute hero = Hero(0);
    hero.def = def;
    if (guard > 0) hero.RevertAddDefend_hp(guard, 1);
    hero.RevertAddShield_hp(shield);
    hero.RevertAddShield_hp(shield / 2);
    hero.SetBossCapability(blow);
    EXPECT_EQ(hero.hp, health) << blow;
    EXPECT_EQ(hero.Shield_hp, left) << blow;
  }
}

// All 22 end, and do what their texts say.
TEST_F(BattleTest, EverySkillDoesSomethingAndEnds) {
  const std::map<int, int> hits{{2, 2},  {3, 3},  {4, 1},  {9, 3},  {10, 6},  {11, 1},
                                {12, 2}, {13, 1}, {14, 1}, {15, 5}, {20, 20}, {21, 1}};
  const std::map<int, std::string> helped{{5, "2"},    {6, "02"},   {7, "012"},  {8, "02"},
                                          {16, "012"}, {17, "012"}, {18, "012"}, {19, "012"}};
  for (int skill = 1; skill <= 22; ++skill) {
    SCOPED_TRACE(skill);
    witness = {};
    std::vector<Attribute> team{Hero(0, 1), Hero(1, 100), Hero(2, 1)};
    team[1].skillId = skill;
    team[1].skill = 1;
    team[1].skillCdAll = 3;
    team[2].hp = 20;
    battle.StatrBattle(team, Boss(0, 100000));
    Attribute& hero = battle.cardAttAll[1];
    battle.Advance(0.1f);
    EXPECT_TRUE(battle.SetSkill(hero));
    EXPECT_FALSE(battle.SetSkill(hero)) << "asked for already";
    Run(0.5f + BattleMgr::HeroMove + BattleMgr::Blow);
    EXPECT_TRUE(battle.Casting(hero));
    while (battle.Casting(hero)) battle.Advance(0.02f);
    const int blows = hits.contains(skill) ? hits.at(skill) : 0;
    EXPECT_EQ(witness.hits.size(), size_t(1 + blows));
    std::string whom;
    for (auto& [place, by] : witness.helped) whom += char('0' + place);
    if (helped.contains(skill)) { EXPECT_EQ(whom, helped.at(skill)); }
    EXPECT_EQ(whom.empty(), !helped.contains(skill) && skill != 22);
    EXPECT_EQ(battle.Boss().curBossSkill.Contains(1), skill == 1);
  }
}

// "Harder for two turns", "a head start, once".
TEST_F(BattleTest, BoostsLastAsLongAsTheirWordsSay) {
  struct Rounds : Witness {
    BattleMgr* battle = nullptr;
    std::vector<int> each; // in which a turn began
    void OnMove(Attribute&) override { each.push_back(battle->Round()); }
  };
  for (int skill : {skills::BonusForAll, skills::WakeUp}) {
    Rounds rounds;
    BattleMgr fight(&rounds);
    rounds.battle = &fight;
    Attribute hero = Hero(0, 20);
    hero.skillId = skill;
    hero.skill = 1;
    hero.skillCdAll = 100;
    fight.StatrBattle({hero}, Boss(0, 100000));
    fight.Advance(0.1f);
    fight.SetSkill(fight.cardAttAll[0]);
    while (rounds.each.size() < 6) fight.Advance(0.1f);
    const bool harder = skill == skills::BonusForAll;
    EXPECT_EQ(std::ranges::count(rounds.hits, 60), harder ? 2 : 0);
    EXPECT_EQ(rounds.each, (harder ? std::vector{5, 10, 15, 20, 25, 30} : std::vector{5, 10, 14, 19, 24, 29}));
  }
}

TEST_F(BattleTest, WhoeverHasFallenGetsUp) {
  for (uint32_t seed = 1; seed <= 20; ++seed) {
    ruleRandom.Seed(seed);
    std::vector<Attribute> team{Hero(0, 100), Hero(1, 1), Hero(2, 1)};
    team[0].skillId = skills::UpYouGet;
    team[0].skill = 0.6f;
    team[1].hp = 0;
    battle.StatrBattle(team, Boss(0, 100000));
    battle.Advance(0.1f);
    battle.SetSkill(battle.cardAttAll[0]);
    Run(4);
    EXPECT_FLOAT_EQ(battle.cardAttAll[1].hp, 60) << seed;
  }
}

TEST_F(BattleTest, ASleepingBossLosesItsTurns) {
  Attribute boss = Boss(100);
  boss.curBossSkill[21] = 2;
  battle.StatrBattle({Hero(0, 1)}, boss);
  Run(1);
  EXPECT_EQ(witness.turns.substr(0, 3), "zzB");
}

TEST_F(BattleTest, AFightEndsOnceAndNothingComesAfterLeaving) {
  battle.addBattleSp = 4;
  battle.StatrBattle({Hero(0, 100, 100, 500)}, Boss());
  Run(5);
  EXPECT_EQ(witness.over, 1);
  EXPECT_TRUE(witness.won);

  battle.StatrBattle({Hero(0, 1)}, Boss(100, 100, 500));
  Run(5);
  EXPECT_EQ(witness.over, 2);
  EXPECT_FALSE(witness.won);

  battle.StatrBattle({Hero(0, 100, 100, 5000)}, Boss(1));
  battle.Advance(0.2f); // the blow is on its way
  battle.Leave();
  Run(5);
  battle.Advance(5);
  EXPECT_EQ(witness.over, 2);
}

} // namespace
} // namespace Orbek
