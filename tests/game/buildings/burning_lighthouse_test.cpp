// After a lost raid the lighthouse burns, and the village puts it out.
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/put_building.h"
#include "game/villagers/ai_mgr.h"
#include "tests/game/commands.h"

namespace Orbek {
namespace {

struct BurningLighthouse : GameTest, testing::WithParamInterface<int> {};

TEST_P(BurningLighthouse, IsPutOutInFourMinutesByFive) {
  Commands(game,
           "noguide\nwait 1\nlighthouse " + std::to_string(GetParam()) + "\nbuild Hut\ncomplete\nsettle 10\nwait 5");
  const BuildingBase& lighthouse = *BuildingMgr::Ins().m_LightHouseBuild;
  lighthouse.m_BuildInfoBase->SetCurrHP(0);
  int seconds = 0;
  for (; seconds < 240 && lighthouse.m_BuildInfoBase->IsFire(); ++seconds) {
    if (seconds % 20 == 0) Commands(game, "light day\nneed food 20\nneed sleep 60");
    game.Run(1s);
    const auto& all = AIMgr::Ins()._AllAI;
    EXPECT_LE(std::ranges::count_if(all, [](auto& one) { return one->IsRepair(); }), 5);
  }
  EXPECT_FALSE(lighthouse.m_BuildInfoBase->IsFire());
  EXPECT_GT(seconds, 40) << "one should see it burn";
}
INSTANTIATE_TEST_SUITE_P(Levels, BurningLighthouse, testing::Range(1, 6));

} // namespace
} // namespace Orbek
