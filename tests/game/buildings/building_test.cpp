// The life of a building, from the order to its demolition.
#include "game/state/global_function.h"
#include "game/villagers/ai_mgr.h"
#include "tests/game/island.h"

namespace Orbek {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct BuildingTest : Island {
  // He does this there and nothing else.
  AIFSMControl& Villager(FSMStateType state, const BuildingBase& at) {
    auto& villager = Make("Villager").Add<AIFSMControl>();
    villager.SetEnabled(false);
    villager.aIData->build_Type = AIBuild_Type::build;
    villager.aIData->_build_id = at.g_OnlyID();
    AIMgr::Ins()._AllAI.push_back(&villager);
    villager.Wish(state);
    villager.isbuildIng = villager.isRepair = true;
    return villager;
  }
};

TEST_F(BuildingTest, MaterialsAreHauledThenLabourCompletesIt) {
  Begin();
  Place(Hut, {-6, 0, 0}); // the first home is free
  BuildingBase& hut = *Order(Hut, {6, 0, 0});
  EXPECT_EQ(hut.GetTempFillMatsID(), Wood);
  EXPECT_EQ(hut.FillMats(Wood, 4), -1);
  EXPECT_EQ(hut.FillMats(Wood, 9), 3); // the carrier keeps what is left
  EXPECT_EQ(hut.FillMats(7, 2), 2);    // not wanted here
  EXPECT_EQ(hut.GetTempFillMatsID(), Stone);
  Villager(FSMStateType::buildIng, hut);
  EXPECT_EQ(hut.FillMats(Stone, 5), 0);
  EXPECT_TRUE(hut.m_IsFillMats());
  EXPECT_FALSE(hut.m_BuildInfoBase->Object().ActiveSelf()); // the site stands in its place

  Run(2.5);
  EXPECT_EQ(hut.m_CurrEndurance(), 15) << "twice 7.6: the rest isn't lost";
  EXPECT_EQ(hut.GetCurrBuildTimeStr(), "00:00");
  Run(1);
  EXPECT_TRUE(hut.m_BuildComplete());
  EXPECT_TRUE(hut.m_BuildInfoBase->Object().ActiveSelf());
  EXPECT_EQ(hut.g_CurrHP(), 100);
  EXPECT_THAT(hut._MonkeyHelp(), IsEmpty());
  EXPECT_THAT(BuildingMgr::Ins().m_CreatBuildings, IsEmpty());
}

TEST_F(BuildingTest, AnUpgradeIsOnlyLabour) {
  Begin();
  BuildingBase& hut = Place(Hut, {6, 0, 0});
  EXPECT_EQ(hut.m_MainMats().Get(2), 7);
  EXPECT_EQ(hut.m_CreatBuildMinorMats().Get(Wood), 20);
  hut.UpLevelBuild();
  EXPECT_TRUE(hut.m_IsFillMats());
  hut.m_BuildSave->m_FillMaterials.Set(Wood, 5); // as if it had been cheaper when it was ordered
  EXPECT_EQ(hut.GetTempFillMatsID(), -1) << "nobody carries anything there";
  EXPECT_EQ(hut.m_CreatEndurance(), 30);
  Run(0.6);
  EXPECT_EQ(BuildingMgr::Ins().IsHaveNeedBuild().second, &hut);
  hut.AddEdurance(29);
  EXPECT_EQ(hut.g_BuildLevel(), 1);
  hut.AddEdurance(5);
  EXPECT_EQ(hut.g_BuildLevel(), 2);
  EXPECT_EQ(hut.g_CurrHP(), 150);
  ASSERT_TRUE(hut.g_isMaxLevel());
  hut.UpLevelBuild();
  Run(0.1);
  EXPECT_EQ(hut.g_BuildLevel(), 2);
}

TEST_F(BuildingTest, WhatNeedsNothingStandsByItself) {
  AddRows("DBuildingInfo", R"({"ID": 1030, "BuildFunction": 6, "Xnum": 1, "Znum": 1, "PreName": "Plain"})");
  AddRows("DBuildingLevelInfo", R"({"BuildID": 1030, "Level": 1, "BuildHP": 100})");
  Begin();
  const auto& hut = *Order(1030, {6, 0, 0});
  Run(0.1);
  EXPECT_TRUE(hut.m_BuildComplete());
  Run(1);
  EXPECT_THAT(BuildingMgr::Ins().m_CreatBuildings, IsEmpty()); // nobody is sent to a finished site
}

TEST_F(BuildingTest, FireSendsTheWorkersAwayUntilItIsRepaired) {
  Begin();
  BuildingBase& store = Place(Store, {6, 0, 0});
  auto& worker = Villager(FSMStateType::Idle, store);
  worker.aIData->build_Type = AIBuild_Type::idle;
  AIMgr::Ins()._AllAI = {&worker};
  ASSERT_TRUE(store.m_BuildInfoBase->AddMonskey());

  store.m_BuildInfoBase->LeesenHP(40);
  EXPECT_FALSE(store.m_BuildInfoBase->IsFire());
  for (int hit = 0; hit < 2; ++hit) store.m_BuildInfoBase->LeesenHP(500); // the second strikes a burning building
  EXPECT_TRUE(store.m_BuildInfoBase->IsFire());
  EXPECT_EQ(store.g_CurrHP(), 0);
  EXPECT_THAT(store._MonkeyGarr, IsEmpty());
  EXPECT_EQ(BuildingMgr::Ins().IsHaveNeedRepairBuild().second, &store);

  Villager(FSMStateType::RepairBuild, store);
  Run(2.2);
  EXPECT_FALSE(store.m_BuildInfoBase->IsFire());
  EXPECT_EQ(store.g_CurrHP(), 100);
  EXPECT_THAT(store._MonkeyGarr, ElementsAre(Ref<AIFSMControl>(&worker)));
}

TEST_F(BuildingTest, StoresServeTheLedgerUntilTheyGo) {
  Begin();
  BuildingBase& store = Place(Store, {6, 0, 0});
  GlobalFunction::AddProp(Wood, 70);
  EXPECT_EQ(GlobalFunction::GetProp(Wood), 50);
  EXPECT_TRUE(GlobalFunction::UseProp(Wood, 20, true));
  EXPECT_EQ(store.m_BuildSave->m_MaterialNum, 30);
  int heard = 0;
  store.m_OnDestory.Listen(*island, [&] { ++heard; });
  const Ref<BuildingBase> kept = &store;
  store.DestroyBuild();
  EXPECT_EQ(heard, 1);
  EXPECT_FALSE(kept);
  EXPECT_EQ(GlobalFunction::GetProp(Wood), 0);
  EXPECT_EQ(BuildingMgr::Ins().GetBuildNum(Store), 0);
  Run(0.1);
  EXPECT_FALSE(Cell(26, 20).g_isOccupy());
}

} // namespace
} // namespace Orbek
