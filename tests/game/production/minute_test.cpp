// What a minute is said to bring is what it brings, to the player who counts.
#include "engine/core/random.h"
#include "game/buildings/building_mgr.h"
#include "game/map/wm_mgr.h"
#include "game/production/canteen.h"
#include "game/production/minute.h"
#include "game/rewards/adv_control.h"
#include "game/state/day_clock.h"
#include "game/tables/static_value.h"
#include "tests/game/commands.h"

namespace Orbek {
namespace {

using Value = StaticValue;

struct MinuteTest : GameTest {
  static constexpr int Stone = 4, Water = 9;
  MinuteTest() { ruleRandom.Seed(7); }

  // With all whom it takes, and a cook.
  void Settle(const std::string& kind, int level) {
    Commands(game, "settle 8\nwait 3\nbuild Canteen\ncomplete\nstaff Canteen 1\nbuild " + kind + "\ncomplete");
    for (int i = 1; i < level; ++i) Commands(game, "upgrade\ncomplete");
    Commands(game, "staff " + kind + " " + std::to_string(BuildingMgr::Ins().m_AllBuilds.back()->m_MonkeyNum()));
  }
  // Two days and nights, since a day has but a few rounds. Stores never fill, and never lack anything else.
  double Comes(int resource) {
    int came = 0;
    const double days = 2 * (DayClock::Length(true) + DayClock::Length(false));
    for (double second = 0; second < days; ++second) {
      const int before = GlobalFunction::GetProp(resource);
      game.Run(1s);
      came += std::max(0, GlobalFunction::GetProp(resource) - before);
      GlobalFunction::UseProp(resource, GlobalFunction::GetProp(resource), true);
      for (int other : {Value::RouPropID, Value::WoodPropID, Value::IronPropID})
        if (other != resource && GlobalFunction::GetProp(other) < 300) GlobalFunction::AddProp(other, 300);
    }
    return came * 60 / days;
  }
  void ExpectFor(int resource) {
    const double promised = Minute(WorkSong::Now()).Creat(resource);
    game.Run(30s);
    EXPECT_NEAR(Comes(resource), promised, promised * 0.15) << resource;
  }
};

TEST_F(MinuteTest, OfTheFirstCampIsTrue) {
  Commands(game, "noguide\nwait 5");
  Settle("LumberCamp", 1);
  ExpectFor(Value::WoodPropID);
}

TEST_F(MinuteTest, KnowsTheWorkSong) {
  Commands(game, "noguide\nlighthouse 3\nwait 5");
  Settle("IronMine", 2);
  const float silent = Minute().Creat(Value::IronPropID);
  AdvControl::Ins().OnClickBtnCom(1, AdvType::regular);
  EXPECT_GT(Minute(WorkSong::Now()).Creat(Value::IronPropID), silent * 2);
  EXPECT_EQ(GlobalFunction::GetPropTotalCreat(Value::IronPropID), silent) << "gifts and absences don't sing";
  ExpectFor(Value::IronPropID);
}

TEST_F(MinuteTest, OfAWellHasItsNightsInIt) {
  Commands(game, "noguide\nwait 1\nchapter 3\nwait 8\nlighthouse 3");
  Settle("Well", 2);
  ExpectFor(Water);
}

struct Trade {
  std::string before, kind;
  int level, makes;
};
struct TradeTest : MinuteTest, testing::WithParamInterface<Trade> {};
TEST_P(TradeTest, BringsWhatItPromises) {
  const Trade& trade = GetParam();
  Commands(game, "noguide\nwait 1\n" + trade.before + "\nbuild Longhouse\ncomplete"); // who has no bed works by night
  Settle(trade.kind, trade.level);
  ExpectFor(trade.makes);
}
INSTANTIATE_TEST_SUITE_P(
    All, TradeTest,
    testing::Values(Trade{"chapter 2\nwait 8\nlighthouse 3\nlearn 1 5\nlearn 6 5", "Quarry", 1, MinuteTest::Stone},
                    Trade{"chapter 2\nwait 8\nlighthouse 3", "CoalKiln", 1, Value::AdvancedCoalPropID}),
    [](auto& one) { return one.param.kind; });

TEST_F(MinuteTest, OfBareWoodsIsWhatGrowsBack) {
  Commands(game, "noguide\nlighthouse 3\nwait 5");
  Settle("LumberCamp", 5);
  Settle("LumberCamp", 5);
  for (const auto& tree : std::vector(WMMgr::Ins().Of(WildMinesType::_wood)))
    if (!tree->isRepetition) tree->SetOnDestroy();
  const float promised = Minute().CreatIncludingCost(Value::WoodPropID).num;
  EXPECT_LT(promised, Minute().Creat(Value::WoodPropID) / 2);
  game.Run(30s);
  EXPECT_NEAR(Comes(Value::WoodPropID), promised, promised * 0.15);

  const auto wood = [] { return Minute().CreatIncludingCost(Value::WoodPropID).num; };
  const float open = wood();
  for (ISaveResBuildable* store : Stores::Of(Value::WoodPropID)) store->AddMaterial(Value::WoodPropID, store->Room());
  EXPECT_EQ(wood(), open) << "full stores make no trees grow";
}

TEST_F(MinuteTest, KnowsThatAKilnWaitsForWater) {
  Commands(game, "noguide\nwait 1\nchapter 3\nwait 8\nlighthouse 3\ngive 3 200");
  Settle("CoalKiln", 1);
  const auto coal = [] { return Minute().CreatIncludingCost(Value::AdvancedCoalPropID); };
  EXPECT_EQ(coal().num, 0);
  EXPECT_FALSE(coal().covered);
  Commands(game, "build Well\ncomplete\ngive " + std::to_string(Water) + " 100");
  EXPECT_GT(coal().num, 1);
}

TEST_F(MinuteTest, KnowsThatSmeltersWalkInSandals) {
  Commands(game, "noguide\nlighthouse 3\nwait 5\nbuild IronMine\ncomplete");
  Settle("Smelter", 3);
  const float barefoot = Minute().Creat(Value::AdvancedIronPropID);
  Commands(game, "learn 1 5");
  EXPECT_GT(Minute().Creat(Value::AdvancedIronPropID), barefoot);
}

TEST_F(MinuteTest, LeavesOutWhoseStoreIsFull) {
  Commands(game, "noguide\nlighthouse 3\nwait 5");
  Settle("LumberCamp", 1);
  const auto wood = [] { return Minute().CreatIncludingCost(Value::WoodPropID).num; };
  Commands(game, "build LumberCamp\ncomplete");
  BuildingMgr::Ins().m_AllBuilds.back()->m_BuildInfoBase->AddMonskey();
  ISaveResBuildable& store = *Stores::Of(Value::WoodPropID).front();
  const float all = wood(), here = store.g_CreatNumForMin();
  EXPECT_GT(all, here * 1.2f);
  store.AddMaterial(Value::WoodPropID, store.Room());
  EXPECT_NEAR(wood(), all - here, 0.1);
}

TEST_F(MinuteTest, OfAFullStoreIsWhatComesOnceSomethingIsUsed) {
  Commands(game, "noguide\nlighthouse 3\nwait 5");
  Settle("Sawmill", 1);
  GlobalFunction::AddProp(Value::WoodPropID, 500);
  const auto planks = [] { return Minute().CreatIncludingCost(Value::AdvancedWoodPropID).num; };
  const float open = planks();
  EXPECT_GT(open, 1);
  ISaveResBuildable& store = *Stores::Of(Value::AdvancedWoodPropID).front();
  store.AddMaterial(Value::AdvancedWoodPropID, store.Room());
  EXPECT_EQ(planks(), open);
  GlobalFunction::UseProp(Value::WoodPropID, GlobalFunction::GetProp(Value::WoodPropID), true);
  EXPECT_EQ(planks(), 0);
}

TEST_F(MinuteTest, CountsFoodThatFillsThePots) {
  Commands(game, "noguide\nlighthouse 3\nwait 5\ngive 2 500");
  Settle("Cropland", 1);
  auto& canteen =
      dynamic_cast<CanteenInfo&>(*BuildingMgr::Ins().OfID(Value::m_CanteenBuildID).front()->m_BuildInfoBase);
  const auto used = [] { return Minute().CostIncludingCost(Value::RouPropID).num; };
  canteen.SetCurrSaveVegetable(0);
  const float filling = used();
  canteen.SetCurrSaveVegetable(canteen.g_CurrSaveMaxNum());
  EXPECT_LT(used(), filling * 0.8f);
  EXPECT_EQ(used(), Minute().Cost(Value::RouPropID)) << "absences know nothing of pots";
}

} // namespace
} // namespace Orbek
