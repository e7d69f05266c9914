// Trades: what they make, and how their villagers work.
#include "game/guide/task_mgr.h"
#include "game/production/batch_build_info.h"
#include "game/production/canteen.h"
#include "game/production/farming.h"
#include "game/production/hospital.h"
#include "game/production/iron_mine.h"
#include "game/production/stock.h"
#include "game/production/ware_house.h"
#include "game/state/game_mgr.h"
#include "game/state/global_function.h"
#include "game/tables/static_value.h"
#include "game/villagers/ai_mgr.h"
#include "tests/game/island.h"

namespace Orbek {
namespace {

// Checks production buildings against small tables whose results can be worked out by hand. The
// constructor fills tables and templates; a test then calls Begin, places a building, brings
// villagers in through Employ and lets time pass with Run. What was made is read from the global
// stock, or from the building itself through As. The running times leave a little slack after the
// end of a cycle, so a changed CostTime or CreatNum shifts the expected figures too. A test that
// needs further tables has to set them before Begin.
struct ProductionTest : Island {
  static constexpr int Kitchen = 1019, Field = 1020, Farm = 1005, Mine = 1009, Well = 1027, Ward = 1014, Fire = 1033;
  static constexpr int Food = 2, Iron = 5, Water = 9;

  ProductionTest() {
    // PreName and WrokerPreName are keys into the templates set below, so a row and its template
    // have to be renamed together. SavePropID is what a building makes; the kitchen also uses up
    // NeedPropID, which is food.
    AddRows("DBuildingInfo", R"(
      {"ID": 1019, "BuildFunction": 19, "Xnum": 2, "Znum": 2, "Construction": 3, "PreName": "Kitchen",
       "WrokerPreName": "Worker", "NeedPropID": 2, "SavePropID": 12, "ThawEfficiency": [0.5, 0.3]},
      {"ID": 1020, "BuildFunction": 20, "Xnum": 2, "Znum": 2, "Construction": 3, "PreName": "Field",
       "WrokerPreName": "Worker", "SavePropID": 2, "ThawEfficiency": [0.5, 0.3], "canAttacked": 1},
      {"ID": 1005, "BuildFunction": 5, "Xnum": 2, "Znum": 2, "Construction": 3, "PreName": "Farm",
       "WrokerPreName": "Worker", "SavePropID": 2, "ThawEfficiency": [0.5, 0.3]},
      {"ID": 1009, "BuildFunction": 9, "Xnum": 2, "Znum": 2, "Construction": 3, "PreName": "Mine",
       "WrokerPreName": "Worker", "SavePropID": 5},
      {"ID": 1027, "BuildFunction": 27, "Xnum": 2, "Znum": 2, "Construction": 3, "PreName": "Well",
       "WrokerPreName": "Worker", "SavePropID": 9, "ThawEfficiency": [0.5, 0.3]},
      {"ID": 1014, "BuildFunction": 14, "Xnum": 2, "Znum": 2, "Construction": 3, "PreName": "Ward"},
      {"ID": 1033, "BuildFunction": 33, "Xnum": 2, "Znum": 2, "Construction": 3, "PreName": "Fire"})");
    // CostTime is the length of a cycle in seconds, and CreatNum what one worker adds with it:
    // three in the field make 3 * 7 = 21. WareHouseCap is looked at before a cycle begins, not
    // when it ends, so a mine with room for 10 goes from 6 to 12.
    AddRows("DBuildingLevelInfo", R"(
      {"BuildID": 1019, "Level": 1, "BuildLabor": 2, "BuildHP": 100, "WorkerNum": 3, "CostTime": 4, "CreatNum": 2,
       "CreatCostNum": 5, "WareHouseCap": 3},
      {"BuildID": 1020, "Level": 1, "BuildLabor": 2, "BuildHP": 100, "WorkerNum": 3, "CostTime": 30, "CreatNum": 7},
      {"BuildID": 1005, "Level": 1, "BuildLabor": 2, "BuildHP": 100, "WorkerNum": 3, "CostTime": 10, "CreatNum": 7},
      {"BuildID": 1009, "Level": 1, "BuildLabor": 2, "BuildHP": 100, "WorkerNum": 3, "CostTime": 4, "CreatNum": 6,
       "WareHouseCap": 10},
      {"BuildID": 1027, "Level": 1, "BuildLabor": 2, "BuildHP": 100, "WorkerNum": 3, "CostTime": 10, "CreatNum": 3,
       "WareHouseCap": 50},
      {"BuildID": 1014, "Level": 1, "BuildLabor": 2, "BuildHP": 100, "WorkerNum": 1, "BedNum": 1, "CureTime": 5},
      {"BuildID": 1033, "Level": 1, "BuildLabor": 2, "BuildHP": 100, "WorkerNum": 3, "FirePropID": 3, "FireCost": 5})");
    // Three plots, one for each of the WorkerNum of 3. Their indexes 0 to 2 are the poltID values
    // that the crew gives out.
    const std::string place = R"({"name": "WorkerPos", "children": [{"name": "1", "children": [
      {"name": "EnterHousePos"}, {"name": "WokerStandOffset"},
      {"name": "PlotPos", "children": [{"at": [0,0,1]}, {"at": [1,0,1]}, {"at": [2,0,1]}]}]}]})";
    // Puts the shared place under a building as its only child, so that the templates below differ
    // just in their parts.
    const auto building = [&](const std::string& parts) { return "{" + parts + R"(, "children": [)" + place + "]}"; };
    const std::string plain = R"({"m_BuildModelParent": "none", "buildAnima": "none"})";
    templates["Kitchen"] = building(R"("CanteenInfo": )" + plain + R"(, "Crew": {})");
    templates["Field"] = building(R"("CroplandBuildInfo": )" + plain + R"(, "Crew": {"together": true})");
    templates["Farm"] = building(R"("FarmlandBuildInfo": )" + plain + R"(, "Crew": {"startsOver": true})");
    templates["Mine"] = building(R"("IronBuildInfo": )" + plain + R"(, "Crew": {}, "Stock": {})");
    templates["Well"] = building(R"("WaterBuildingInfo": )" + plain + R"(, "Porters": {}, "Stock": {})");
    templates["Ward"] = building(R"("HospitalBuildInfo": )" + plain);
    // The fire has porters and no crew, and so does without the places that the others get from
    // building().
    templates["Fire"] =
        R"({"NewBonfire": {"m_BuildModelParent": "none", "buildAnima": "none", "NewBonfireRadius": "none"}, "Porters": {"fire": true}})";
    templates["Worker"] = "{}";
  }

  // Sends one there, and he arrives.
  AIFSMControl& Employ(BuildingBase& building) {
    // He never walks: he is disabled, and his arrival is told by hand. AddGarrAI has to come
    // first, because it makes him one of the building's people, and MsgAIBuildEnter then puts him
    // to work. Who was only sent to rest still belongs there and needs just the second call.
    auto& villager = Make("Villager").Add<AIFSMControl>();
    villager.SetEnabled(false);
    villager.aIData->build_Type = AIBuild_Type::garrison;
    building.AddGarrAI(villager);
    building.m_BuildInfoBase->MsgAIBuildEnter(villager);
    return villager;
  }
  // The cast is to a reference, so a building of another kind throws std::bad_cast instead of
  // giving a null pointer.
  template <class T> T& As(BuildingBase& building) { return dynamic_cast<T&>(*building.m_BuildInfoBase); }
  // Asks the building to let a villager go to sleep. It answers through the callback, and may put
  // that off: left stays false for as long as he is still needed.
  void Send(BuildingBase& building, AIFSMControl& villager, bool& left) {
    building.m_BuildInfoBase->MsgAIBuildOuit(
        villager, true, [&] { left = true; }, RestType::sleep);
  }
};

TEST_F(ProductionTest, MoreHandsMakeAFieldRipeSoonerAndItsCropLarger) {
  Begin();
  BuildingBase& field = Place(Field, {4, 0, 0});
  Run(20);
  EXPECT_EQ(GlobalFunction::GetProp(Food), 0); // nobody tends it
  Employ(field);
  // One worker needs the whole 30 seconds for 7 food.
  Run(32);
  EXPECT_EQ(GlobalFunction::GetProp(Food), 7);
  Employ(field), Employ(field);
  // Three workers share the 30 seconds, which makes 10, and each adds his 7. That is 21 in 10
  // seconds, or 6 * 21 = 126 a minute. Unlike at the well, the newcomers count for the crop that
  // is already growing.
  Run(13);
  EXPECT_EQ(GlobalFunction::GetProp(Food), 7 + 21);
  EXPECT_FLOAT_EQ(As<CroplandBuildInfo>(field).g_CreatNumForMin(), 126);
}

TEST_F(ProductionTest, AFieldWaitsForItsVillagersAndGoesOnWhereTheyStopped) {
  Begin();
  BuildingBase& field = Place(Field, {4, 0, 0});
  AIFSMControl& farmer = Employ(field);
  Run(20);
  bool left = false;
  Send(field, farmer, left);
  Run(60);
  EXPECT_TRUE(left);
  EXPECT_EQ(GlobalFunction::GetProp(Food), 0);
  field.m_BuildInfoBase->MsgAIBuildEnter(farmer);
  // 20 seconds were done before he left, and 14 more pass the 30. Had the field begun anew, or
  // grown during the 60 seconds without him, the figure here or the zero above would be wrong.
  Run(14);
  EXPECT_EQ(GlobalFunction::GetProp(Food), 7);
}

TEST_F(ProductionTest, ACookPaysOnceForEachBatchAlsoAcrossAReload) {
  Begin();
  BuildingBase& kitchen = Place(Kitchen, {4, 0, 0});
  GlobalFunction::AddProp(Food, 12);
  Employ(kitchen);
  Run(3);
  // The 5 food for a batch are taken when it begins, not when the soup is ready: 12 - 5 = 7 after
  // 3 of its 4 seconds.
  EXPECT_EQ(GlobalFunction::GetProp(Food), 7);
  Reload();
  BuildingBase& again = *BuildingMgr::Ins().OfID(Kitchen)[0];
  again.m_BuildInfoBase->OnAiInitComplete();
  Employ(again);
  // Long enough to finish the batch that was paid for before the reload. If that payment were
  // forgotten, the food left at the end would not be 12 - 2 * 5 = 2.
  Run(6);
  auto& canteen = As<CanteenInfo>(again);
  EXPECT_EQ(canteen.g_CurrSaveVegetable(), 2);
  EXPECT_EQ(GlobalFunction::GetProp(StaticValue::SoupPropID), 2);
  // With 2 soups there is still room, so a second batch begins and brings 4. Then the kitchen is
  // full and stops. That is no trouble, although the 2 food left would not pay for another batch.
  Run(10);
  EXPECT_EQ(canteen.g_CurrSaveVegetable(), 4); // a little beyond its room of 3
  EXPECT_EQ(GlobalFunction::GetProp(Food), 2);
  EXPECT_EQ(canteen.g_Trouble(), 0);
  // With the soup gone there is room again, and now the lack of food shows: 2 are there and 5 are
  // needed. Taking one more soup is refused, since none is left.
  canteen.lessonSaveNum(4);
  EXPECT_EQ(canteen.g_Trouble(), Food);
  EXPECT_FALSE(canteen.lessonSaveNum(1));
}

TEST_F(ProductionTest, APlaceIsFreeAgainWhenItsVillagerDiesOrIsTakenAway) {
  Begin();
  BuildingBase& farm = Place(Farm, {4, 0, 0});
  AIFSMControl &first = Employ(farm), &second = Employ(farm);
  Employ(farm);
  const Crew& crew = *farm.m_BuildInfoBase->Get<Crew>();
  const auto places = [&] {
    std::vector<int> all;
    for (auto& hand : crew.Hands()) all.push_back(hand.poltID);
    return all;
  };
  // Two ways of losing a villager, by death and by removal from the garrison. Both have to free
  // the plot, or the next one to come would find no place.
  farm.MsgAIBuildDeath(first);
  farm.OnRemoveGarrAI(second, true);
  EXPECT_THAT(places(), testing::ElementsAre(2));
  Employ(farm);
  // The newcomer gets the lowest free plot, 0, but stands last in the list: Hands() is in order of
  // arrival, not of plots.
  EXPECT_THAT(places(), testing::ElementsAre(2, 0));
  // The two who are left make 7 each in a cycle of 10 seconds.
  Run(12);
  EXPECT_EQ(GlobalFunction::GetProp(Food), 14);
}

TEST_F(ProductionTest, AFullMineRestsUntilSomebodyFetchesOre) {
  Begin();
  BuildingBase& mine = Place(Mine, {4, 0, 0});
  Employ(mine);
  Run(30);
  EXPECT_EQ(GlobalFunction::GetProp(Iron), 12); // a cycle that has begun ends, beyond its room of 10
  EXPECT_EQ(As<IronBuildInfo>(mine).g_Trouble(), ProductionBuildInfo::Full);
  // 12 - 8 = 4 is below the room of 10, so the mine wakes by itself, and one cycle of 4 seconds
  // brings it to 10. There it is full again.
  GlobalFunction::UseProp(Iron, 8, true);
  Run(5);
  EXPECT_EQ(GlobalFunction::GetProp(Iron), 10);
}

TEST_F(ProductionTest, ATaskToGatherCanBeDoneWithFullStores) {
  tables["Task"] = R"([{"ID": 1, "Stage": 1, "TaskType": 6, "TargetID": 5, "TargetCount": 20, "RewardType": 9,
                        "RewardCount": 1}])";
  tables["TaskStage"] = R"([{"ID": 1, "RewardType": 1, "RewardAmount": 20}])";
  Begin();
  BuildingBase& mine = Place(Mine, {4, 0, 0});
  // Fills the mine's room of 10 before the task exists. These 10 don't count towards the 20 that
  // it asks for.
  GlobalFunction::AddProp(Iron, 10);
  Make("Tasks").Add<TaskMgr>();
  Employ(mine);
  Run(60);
  // Three cycles give 18, which is short of 20, so a fourth is made: 10 + 4 * 6 = 34. The 60
  // seconds would be enough for many more, which shows that the full store stops the mine again
  // once the task is done.
  EXPECT_EQ(GlobalFunction::GetProp(Iron), 34) << "and then it rests";
}

TEST_F(ProductionTest, AFireIsFedByNightToo) {
  Begin();
  BuildingBase& fire = Place(Fire, {4, 0, 0});
  Place(Store, {-4, 0, 0});
  GlobalFunction::AddProp(Wood, 40);
  AIFSMControl &awake = Employ(fire), &asleep = Employ(fire), &ill = Employ(fire);
  asleep.Wish(FSMStateType::Rest), ill.Wish(FSMStateType::Rest);
  ill._HealthValue = 0;
  GMData::Data().mDayData.isDayOrNight = true;
  // While the flag is true, whoever is resting is left alone, and only the one who is awake goes
  // to carry.
  Run(0.1);
  EXPECT_EQ(awake.mFSMStateType(), FSMStateType::Hamal);
  EXPECT_EQ(asleep.mFSMStateType(), FSMStateType::Rest);
  // Now the sleeper is fetched as well. The one without health stays in bed: being ill weighs more
  // than the fire's need.
  GMData::Data().mDayData.isDayOrNight = false;
  Run(0.1);
  EXPECT_EQ(asleep.mFSMStateType(), FSMStateType::Hamal);
  EXPECT_EQ(ill.mFSMStateType(), FSMStateType::Rest);
  bool left = false;
  Send(fire, awake, left);
  EXPECT_FALSE(left); // the fire waits for it
}

TEST_F(ProductionTest, APorterWhoIsCalledAwayLeavesWhatHeHasFetched) {
  Begin();
  BuildingBase& fire = Place(Fire, {4, 0, 0});
  Place(Store, {-4, 0, 0});
  GlobalFunction::AddProp(Wood, 40);
  AIFSMControl& porter = Employ(fire);
  const auto fetch = [&] {
    Run(0.1);
    ASSERT_EQ(porter.mFSMStateType(), FSMStateType::Hamal);
    // Puts two logs into his hands without the walk to the store. The errand and his own data both
    // hold the number, so both are set.
    porter.errand._Hamal_num = porter.aIData->num = 2;
  };
  // A reference, so that the checks below see the fire's present fuel and not a copy from before.
  const int& fuel = fire.m_BuildSave->Batch().m_SaveTempMatNum;
  fetch();
  bool left = false;
  // With RestType::None he is let go at once, in the middle of his errand, whereas one who is sent
  // to sleep has to finish it first. The two logs go to the fire.
  fire.m_BuildInfoBase->MsgAIBuildOuit(
      porter, true, [&] { left = true; }, RestType::None);
  EXPECT_TRUE(left) << "raiders are near";
  EXPECT_EQ(fuel, 2);
  porter.Wish(FSMStateType::Idle);
  fire.m_BuildInfoBase->MsgAIBuildEnter(porter);
  fetch();
  // Removal from the garrison is the other way out, and credits the load in his hands too: 2 + 2 =
  // 4.
  fire.OnRemoveGarrAI(porter, false);
  EXPECT_EQ(fuel, 4);
}

TEST_F(ProductionTest, WhatIsGivenBeforeItsStoreStandsIsFetchedFromTheBoat) {
  Begin();
  GlobalFunction::AddProp(Iron, 8);
  // A store is found only if it can give the whole amount: 9 of 8 is refused, not cut down.
  EXPECT_EQ(GlobalFunction::GetCanGetWareHouse(Iron, 9, {}), nullptr);
  ISaveResBuildable* heap = GlobalFunction::GetCanGetWareHouse(Iron, 5, {});
  ASSERT_TRUE(heap);
  ASSERT_EQ(heap->g_BuildingBase(), BuildingMgr::Ins().m_BoatBuild.get());
  // Both ways of asking have to lead to the same heap, or iron could be taken from one and counted
  // in another.
  EXPECT_EQ(GlobalFunction::StoreAt(*heap->g_BuildingBase(), Iron), heap);
  heap->UseMaterial(5);
  EXPECT_EQ(GlobalFunction::GetProp(Iron), 3);
}

TEST_F(ProductionTest, WhoComesDuringABatchHelpsWithTheNextAndFrostSlowsTheRunningOne) {
  Begin();
  BuildingBase& well = Place(Well, {4, 0, 0});
  Employ(well);
  Run(5);
  Employ(well);
  // Frost makes the 10 seconds half as long again. Without it the batch would end at 10, before
  // the check at 11 seconds.
  well.m_BuildInfoBase->SetFrozen(true); // 15 seconds now
  Run(6);
  EXPECT_EQ(GlobalFunction::GetProp(Water), 0);
  // At 16 seconds the first batch is done, and pays 3 for the one who was there when it began. The
  // second has both of them, so it adds 2 * 3 and makes 9.
  Run(5);
  EXPECT_EQ(GlobalFunction::GetProp(Water), 3);
  Run(15);
  EXPECT_EQ(GlobalFunction::GetProp(Water), 9);
}

TEST_F(ProductionTest, APatientWhoIsCalledAwayGivesBackHisBed) {
  Begin();
  BuildingBase& hospital = Place(Ward, {4, 0, 0});
  auto& ward = As<HospitalBuildInfo>(hospital);
  const auto ill = [&](float seconds) -> AIFSMControl& {
    auto& villager = Make("Villager").Add<AIFSMControl>();
    villager.SetEnabled(false);
    villager.aIData->illFor = seconds;
    IGuestBuildable::Join(ward.m_AI_Move, villager);
    ward.AddLinePos(villager);
    return villager;
  };
  // The line goes by illFor, longest first, so the one with 30 passes the one with 10. He doesn't
  // pass the first with his 20, who already has the only bed, and so his place is 1 and not 0.
  AIFSMControl &first = ill(20), &third = ill(10), &second = ill(30); // he has been ill longer, but came later
  EXPECT_EQ(IGuestBuildable::Place(ward.m_AI_LineIn, second), 1);
  ward.Leave(first);
  // The ward fills a free bed in its own update, so a moment has to pass after Leave.
  Run(0.1);
  EXPECT_EQ(IGuestBuildable::Place(ward.m_AI_LineIn, second), 0); // he has the bed now
  EXPECT_EQ(IGuestBuildable::Place(ward.m_AI_LineIn, third), 1);
}

} // namespace
} // namespace Orbek
