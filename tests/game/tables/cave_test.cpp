// Fights through the cave by its numbers, with common heroes who never learn a skill: the way to the second island
// leads past stage 100, so that must be open to everybody by the time the first island is done. PACE=1 prints the
// story.
#include "game/tables/card_tables.h"
#include "game/tables/stage_tables.h"
#include "tests/game/own_tables.h"
#include "tools/pack/tables/authored.h"

namespace ember {
namespace {

struct Fighter {
  float hp, atk, sp, def, gauge = 0;
};

// Whoever's gauge is full strikes; the boss strikes everyone.
bool Wins(std::vector<Fighter> team, const PZB_PlayLevel_PropertyBase& stage) {
  Fighter boss{float(stage.hp), float(stage.atk), float(stage.sp), float(stage.def)};
  for (;;) {
    for (Fighter& hero : team) {
      if (hero.hp <= 0) continue;
      hero.gauge += hero.sp;
      if (hero.gauge < 100) continue;
      hero.gauge -= 100;
      boss.hp -= std::max(1.f, hero.atk - boss.def);
    }
    if (boss.hp <= 0) return true;
    boss.gauge += boss.sp;
    if (boss.gauge < 100) continue;
    boss.gauge -= 100;
    for (Fighter& hero : team) hero.hp -= std::max(1.f, boss.atk - hero.def);
    if (std::ranges::all_of(team, [](auto& hero) { return hero.hp <= 0; })) return false;
  }
}

TEST(Cave, TheSecondIslandIsWithinReachOfEverybody) {
  const OwnTables own(pack::AuthoredTables("content", [](const Node&, const std::string&) {}));
  const int heroes[] = {1001, 1004, 1014, 1005, 1011};
  constexpr int FirstStar = 10; // the highest level without a second star
  int stage = 1, level = 1, stamina = 5, minute = 0;
  double pearls = 0;
  for (double rest = 0; stage <= 100 && minute < 600; ++minute) { // minutes with the game open
    const size_t team = minute < 60 ? 1 : minute < 120 ? 4 : 5;   // a free crate, then chests for diamonds from tasks
    const auto& refill = PZB_PlayOnHook_DataGetter::GetDataByID(2);
    for (rest += 60; rest >= float(refill.time[0]); rest -= float(refill.time[0]))
      stamina = std::min(refill.cd, stamina + refill.time[1]);
    pearls += PZB_PlayLevel_DataGetter::GetDataByID(stage).time[1] * 0.5; // exploring half of the time
    while (level < FirstStar) {
      double price = 0;
      for (size_t i = 0; i < team; ++i) price += FindCardLevel(heroes[i], level)->UpLvExpGem;
      if (price > pearls) break;
      pearls -= price;
      ++level;
    }
    std::vector<Fighter> fighters;
    for (size_t i = 0; i < team; ++i) {
      const auto& row = *FindCardLevel(heroes[i], level);
      fighters.push_back({float(row.hp), float(row.atk), float(row.sp), float(row.def)});
    }
    while (stamina > 0 && stage <= 100) {
      const auto& row = PZB_PlayLevel_DataGetter::GetDataByID(stage);
      if (!Wins(fighters, row)) break; // the boss's strength is on show: one waits until it looks good
      --stamina;
      for (size_t i = 0; i + 1 < row.awardId.size(); i += 2)
        if (row.awardId[i] == 15) pearls += row.awardId[i + 1];
      ++stage;
    }
    if (std::getenv("PACE") && minute % 20 == 0)
      std::printf("%4d min: stage %d, %zu heroes of level %d, %.0f pearls, stamina %d\n", minute, stage, team, level,
                  pearls, stamina);
  }
  EXPECT_EQ(stage, 101);
  EXPECT_GE(minute, 120) << "there should be something left to do in the evening";
  EXPECT_LE(minute, 300);
}

} // namespace
} // namespace ember
