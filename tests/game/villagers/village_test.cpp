// Life in the first village, as it goes by itself.
#include "engine/core/random.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/state/offline_mgr.h"
#include "game/framework/game_event_system.h"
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
  static constexpr int Hut = 1002, Lumber = 1003;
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

// Who walks gets on, whatever is built, burns or is taken away meanwhile.
TEST_F(VillageTest, NobodyIsStuckForAMinute) {
  auto& all = BuildingMgr::Ins();
  OfflineMgr::Ins().Object().SetActive(false); // it would stop the game, as nobody touches the screen
  for (int i = 0; i < 16; ++i) AIMgr::Ins().Settle();
  Ref<BuildingBase> last;
  std::unordered_map<const AIFSMControl*, vec3> before;
  for (int minute = 0; minute < 20; ++minute) {
    switch (minute % 5) {
    case 0:
      all.CreatBuild(minute % 2 ? Lumber : Hut);
      last = all.m_CurrOperation;
      if (!all.Affirem()) all.Cancle(), last = nullptr;
      break;
    case 2:
      if (last) last->QuickCreatComplete(), last->m_BuildInfoBase->AddMonskey();
      break;
    case 3:
      if (last) last->m_BuildInfoBase->SetCurrHP(0);
      break;
    case 4:
      if (last && last->g_BuildID() == Lumber) last->DestroyBuild();
    }
    before.clear();
    for (const auto& villager : People())
      if (villager->_MoveData._IsMove) before[villager.get()] = villager->Where().Position();
    game.Run(60s);
    for (const auto& villager : People())
      if (const auto was = before.find(villager.get()); was != before.end() && villager->_MoveData._IsMove) {
        EXPECT_GT(glm::distance(was->second, villager->Where().Position()), 0.05f)
            << villager->Object().name << " in state " << int(villager->mFSMStateType()) << ", minute " << minute;
      }
    for (const auto& villager : std::vector(People())) // nobody starves here
      if (villager) villager->_eatValue = 20;
  }
  EXPECT_GE(People().size(), 16u) << "illness may take a few";
}

// Worst first: hunger, then the end of it.
TEST_F(VillageTest, WhoStarvesIsMournedAndReplaced) {
  game.Run(6s);
  std::vector<DeathType> mourned;
  GameEventSystem::OnDeathNews.Listen(AIMgr::Ins(), [&](DeathType cause) { mourned.push_back(cause); });
  const Ref<AIFSMControl> unlucky = People()[0];
  const auto record = unlucky->aIData;
  unlucky->_eatValue = 0;
  EXPECT_GT(unlucky->aIAttribute._ColleSpeed(), People()[1]->aIAttribute._ColleSpeed()) << "hunger makes slow";
  unlucky->Wish(FSMStateType::Death, DeathType::eat);
  EXPECT_FALSE(unlucky->Wish(FSMStateType::Rest)) << "death is final";
  game.Run(25s);
  EXPECT_FALSE(unlucky);
  EXPECT_THAT(mourned, testing::ElementsAre(DeathType::eat));
  EXPECT_THAT(GMData::Data()._UIMainData.popMonkey, testing::Not(testing::Contains(record)));
  EXPECT_TRUE(game.RunUntil([] { return People().size() == 4; })) << "a bed is free";
}

} // namespace
} // namespace Orbek
