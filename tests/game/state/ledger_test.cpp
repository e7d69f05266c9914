// Resources, wherever they are kept.
#include "game/framework/game_event_system.h"
#include "game/state/global_function.h"
#include "game/tables/static_value.h"
#include "tests/game/state/state_test.h"

namespace Orbek {
namespace {

using testing::ElementsAre;
using testing::Pair;

// A store that does no more than hold its figures. It takes whatever it is given, even beyond its
// room, so keeping to the capacity is up to the caller. Each change is passed on to UpDataRes by
// the store itself, with a minus for what is taken.
struct Shed : ISaveResBuildable {
  Shed(int stock, int room, float x = 0) : stock(stock), room(room), x(x) {}
  int stock, room;
  float x;
  bool burns = false;
  int g_CurrSaveNum() const override { return stock; }
  int g_MaxSaveNum() const override { return room; }
  void AddMaterial(int id, int num) override { stock += num, GlobalFunction::UpDataRes(id, num); }
  void UseMaterial(int num) override { stock -= num, GlobalFunction::UpDataRes(StaticValue::WoodPropID, -num); }
  bool IsFire() const override { return burns; }
  vec3 Position() const override { return {x, 0, 0}; }
};

struct Ledger : StateTest {
  static constexpr int Wood = StaticValue::WoodPropID, Gold = StaticValue::GlobPropID, Map = StaticValue::MapFragPropID;
  std::vector<std::unique_ptr<Shed>> sheds;

  // Only wood is kept in stores here, so gold and map pieces take the other ways through the same
  // functions.
  Ledger() { Stores::keptInStores = {Wood}; }
  void Build(std::vector<Shed> all) {
    sheds.clear();
    // The register holds bare pointers to the sheds, so both are emptied together. Each shed is
    // allocated on its own, which keeps its address valid while the vector grows.
    Stores::byResource.clear();
    for (const Shed& shed : all) {
      sheds.push_back(std::make_unique<Shed>(shed));
      Stores::byResource[Wood].push_back(sheds.back().get());
    }
  }
  std::vector<int> Stock() const {
    std::vector<int> stock;
    for (auto& shed : sheds) stock.push_back(shed->stock);
    return stock;
  }
};

TEST_F(Ledger, StoresFillAndDrainInTheirOrder) {
  Build({{0, 100}, {0, 100}});
  EXPECT_EQ(GlobalFunction::AddProp(Wood, 250), 200) << "what found room";
  EXPECT_THAT(Stock(), ElementsAre(100, 100));
  EXPECT_EQ(GlobalFunction::GetProp(Wood), 200);
  // With true the capacity doesn't count, and the first store takes it all: 100 + 50.
  EXPECT_EQ(GlobalFunction::AddProp(Wood, 50, true), 50);
  GlobalFunction::AddProp(Wood, 10);
  EXPECT_THAT(Stock(), ElementsAre(150, 100)) << "a gift beyond the capacity isn't taken away by the next one";

  Build({{10, 100}, {15, 100}, {40, 100}});
  // There are 65 in all, so 66 are refused and nothing is taken. The 30 then come as 10 + 15 + 5,
  // which leaves 35 in the last store, and a negative price succeeds without changing the stock.
  EXPECT_FALSE(GlobalFunction::UseProp(Wood, 66, true));
  EXPECT_TRUE(GlobalFunction::UseProp(Wood, 30, true));
  EXPECT_TRUE(GlobalFunction::UseProp(Wood, -5, true));
  EXPECT_THAT(Stock(), ElementsAre(0, 0, 35));
}

TEST_F(Ledger, WhatComesBeforeThereIsAStoreWaitsForIt) {
  Build({{0, 0}}); // still being built
  EXPECT_EQ(GlobalFunction::AddProp(Wood, 150), 150);
  EXPECT_TRUE(GlobalFunction::UseProp(Wood, 30, true));
  EXPECT_EQ(GlobalFunction::GetProp(Wood), 120);
  sheds[0]->room = 100;
  GameEventSystem::m_OnResMatChanage.Listen(
      world.Scene(), [](int, int change) { ADD_FAILURE() << change << " told of again: tasks would count it twice"; });
  // The 120 that waited go into the store although it has room for 100: nothing that was already
  // counted may get lost on the way.
  GlobalFunction::FillNewStore(Wood);
  EXPECT_THAT(Stock(), ElementsAre(120));
  EXPECT_EQ(GlobalFunction::GetProp(Wood), 120);
}

TEST_F(Ledger, OneEventTellsOfEveryChange) {
  Build({{0, 40}, {0, 100}});
  std::map<int, int> heard;
  GameEventSystem::m_OnResMatChanage.Listen(world.Scene(),
                                            [&](int resource, int change) { heard[resource] += change; });
  // The wood is split over two stores, 40 and 50, and taking 50 empties the first and touches the
  // second. The sum for each resource must still be 90 - 50 = 40; telling of a store's change a
  // second time would double it.
  for (int resource : {Wood, Gold, Map}) GlobalFunction::AddProp(resource, 90);
  for (int resource : {Wood, Gold, Map}) GlobalFunction::UseProp(resource, 50, true);
  EXPECT_THAT(heard, ElementsAre(Pair(Wood, 40), Pair(Gold, 40), Pair(Map, 40)));
  EXPECT_THAT(GMData::Data().mRes_Id, ElementsAre(Wood, Gold, Map));
}

TEST_F(Ledger, PricesArePaidWholeOrNotAtAll) {
  Build({{50, 100}});
  GlobalFunction::AddProp(Gold, 20);
  // The wood alone could be paid, but one gold is missing, so the wood stays as well.
  EXPECT_FALSE(GlobalFunction::UseProp(OrderedMap<int, int>{{Wood, 10}, {Gold, 21}}, true));
  EXPECT_FALSE(GlobalFunction::UseRes_Id_Num({Gold, 15, Gold, 15}, true)) << "named twice, it costs both";
  EXPECT_EQ(GlobalFunction::GetProp(Gold), 20);
  EXPECT_EQ(GlobalFunction::GetProp(Wood), 50);
  // Gold is named twice here too, and 15 + 5 is just what there is.
  EXPECT_TRUE(GlobalFunction::UseRes_Id_Num({Gold, 15, Wood, 30, Gold, 5}, true));
  EXPECT_EQ(GlobalFunction::GetProp(Gold), 0);
  EXPECT_THAT(Stock(), ElementsAre(20));
}

TEST_F(Ledger, PortersGoToTheNearestStoreThatIsNotBurning) {
  Build({{30, 100, 9}, {30, 100, 2}, {10, 100, 1}});
  // The store at 1 is nearest but has only 10, so the one at 2 is chosen. Once that burns, the one
  // at 9 is left, and no store holds 31.
  EXPECT_EQ(GlobalFunction::GetCanGetWareHouse(Wood, 20, vec3()), sheds[1].get());
  EXPECT_EQ(GlobalFunction::GetCanGetWareHouse(Wood, vec3()), sheds[1].get());
  sheds[1]->burns = true;
  EXPECT_EQ(GlobalFunction::GetCanGetWareHouse(Wood, 20, vec3()), sheds[0].get());
  EXPECT_EQ(GlobalFunction::GetCanGetWareHouse(Wood, 31, vec3()), nullptr);
  // The search for a store has an effect on later deliveries: the 5 go to the shed that was built
  // last, not to the first one.
  GlobalFunction::AddProp(Wood, 5);
  EXPECT_EQ(sheds[2]->stock, 15) << "the nearest is filled first from now on";
}

TEST_F(Ledger, MapPiecesBelongToTheAccountAndDiamondsAreCounted) {
  GlobalFunction::AddProp(Map, 8);
  // Another chapter is current from here on, and the pieces must be found there just the same.
  PlayerDataMgr::data->moduleRequest.curChapterID = 2;
  EXPECT_EQ(GlobalFunction::GetProp(Map), 8);
  EXPECT_FALSE(GlobalFunction::UseProp(Map, 9, true));
  EXPECT_TRUE(GlobalFunction::UseProp(Map, 8, true));
  EXPECT_EQ(PlayerDataMgr::data->MapFrag, 0);

  GlobalFunction::AddProp(StaticValue::DiamPropID, 400);
  GlobalFunction::UseProp(StaticValue::DiamPropID, 250, true);
  GlobalFunction::UseProp(StaticValue::DiamPropID, 60, true);
  // The two payments are added up before they are counted in hundreds: 310 gives 3, while 250 and
  // 60 taken one by one would give 2.
  EXPECT_EQ(PlayerDataMgr::data->S_CostDiamNum, 310);
  EXPECT_EQ(PlayerDataMgr::data->S_CostDiamSendNum, 3);
}

} // namespace
} // namespace Orbek
