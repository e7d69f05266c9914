// Life in the first village, as it goes by itself.
#include "engine/core/random.h"
#include "game/buildings/building_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/state/static_value.h"
#include "game/villagers/ai_mgr.h"
#include "tests/game/game_test.h"

namespace Orbek {
namespace {

struct VillageTest : GameTest {
  VillageTest() {
    PlayerDataMgr::SetCurGuideRate(GuideStep::guideOver);
    ruleRandom.Seed(7);
    game.Run(2s);
  }
  static auto& People() { return AIMgr::Ins()._AllAI; }
  static constexpr int Lumber = 1003;
};

TEST_F(VillageTest, NewcomersGatherFoodAndBuildWhatIsOrdered) {
  game.Run(6s);
  ASSERT_EQ(People().size(), 4u) << "the first hut has four beds";
  const int food = GlobalFunction::GetProp(StaticValue::RouPropID);
  EXPECT_TRUE(game.RunUntil([&] { return GlobalFunction::GetProp(StaticValue::RouPropID) > food; }));

  BuildingMgr::Ins().CreatBuild(Lumber);
  const Ref<BuildingBase> camp = BuildingMgr::Ins().m_CurrOperation;
  ASSERT_TRUE(BuildingMgr::Ins().Affirem());
  EXPECT_TRUE(game.RunUntil([&] { return camp->m_BuildComplete(); }));
  game.Run(1s);
  for (const auto& villager : People()) EXPECT_EQ(villager->aIData->build_Type, AIBuild_Type::idle);
}

TEST_F(VillageTest, EverybodyIsBackAfterARestart) {
  game.Run(20s);
  const auto homes = [] {
    std::vector<int> all;
    for (const auto& villager : People()) all.push_back(villager->aIData->dwellingg_OnlyID);
    return all;
  };
  const auto before = homes();
  PlayerDataMgr::Ins().SaveData(true);
  game.Restart();
  game.Run(2s);
  EXPECT_EQ(homes(), before);
}

} // namespace
} // namespace Orbek
