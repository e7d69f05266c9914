// Hunters, and the animals that bite back.
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/static_value.h"
#include "game/villagers/ai_mgr.h"
#include "tests/game/commands.h"

namespace Orbek {
namespace {

// With the lodge that one has by the time of the fourth lighthouse.
struct HuntingTest : GameTest {
  void Hunt(int island) {
    Commands(game, "noguide\nwait 1\nlighthouse 4");
    if (island > 1) Commands(game, "chapter " + std::to_string(island) + "\nwait 8\nlighthouse 4");
    Commands(game, "build Hut\ncomplete\nbuild Hut\ncomplete\nsettle 5\nbuild HuntingLodge\ncomplete\nupgrade\n"
                   "complete\nupgrade\ncomplete\nstaff HuntingLodge 5");
    ASSERT_EQ(Hunters().size(), 5u);
  }
  static const std::vector<Ref<AIFSMControl>>& Hunters() {
    return BuildingMgr::Ins().OfKind(BuildFunType::Hunting).at(0)->_MonkeyGarr;
  }
};

struct EachIsland : HuntingTest, testing::WithParamInterface<int> {};
TEST_P(EachIsland, KeepsItsHunters) {
  Hunt(GetParam());
  for (int minute = 0; minute < 20; ++minute) Commands(game, "need food 20\nneed sleep 60\nwait 60");
  EXPECT_GE(Hunters().size(), 4u);
}
INSTANTIATE_TEST_SUITE_P(HuntingTest, EachIsland, testing::Values(1, 2, 3));

TEST_F(HuntingTest, ABagIsNotLostWhenTheGameClosesBeforeTheyAreCalledHome) {
  Hunt(1);
  game.Run(60s);
  ASSERT_TRUE(game.RunUntil([] { return std::ranges::all_of(Hunters(), &AIFSMControl::isHuntingHome); }));
  GMData::Data().mDayData.dayCd = 165; // they are called at 150
  game.Restart();
  const float food = GlobalFunction::GetProp(StaticValue::RouPropID);
  game.Run(45s);
  const int bag = Hunters().at(0)->WorkBuilding()->m_BuildInfoBase->g_CurrBagCapicityAdd();
  EXPECT_GE(GlobalFunction::GetProp(StaticValue::RouPropID) - food, float(4 * bag));
}

} // namespace
} // namespace Orbek
