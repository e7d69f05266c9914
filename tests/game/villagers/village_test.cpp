// Life in the first village, as it goes by itself.
#include "engine/core/random.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/framework/game_event_system.h"
#include "game/map/wild_mine.h"
#include "game/map/wm_mgr.h"
#include "game/production/ware_house.h"
#include "game/start/game_command.h"
#include "game/start/jump_scene_panel.h"
#include "game/state/day_clock.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/static_value.h"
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
  static constexpr int Hut = 1002, Lumber = 1003, Barracks = 1013;

  AIFSMControl& AtHisPost(int building) { // the first to work there
    game.Run(6s);
    auto& all = BuildingMgr::Ins();
    all.CreatBuild(building);
    const Ref<BuildingBase> made = all.m_CurrOperation;
    EXPECT_TRUE(all.Affirem());
    made->QuickCreatComplete();
    EXPECT_TRUE(made->m_BuildInfoBase->AddMonskey());
    AIFSMControl& villager = *made->_MonkeyGarr.at(0);
    EXPECT_TRUE(game.RunUntil([&] { return villager.mFSMStateType() == FSMStateType::None; }));
    return villager;
  }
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

  const auto* gatherers = dynamic_cast<WareHouseBuildingInfo*>(camp->m_BuildInfoBase.get());
  ASSERT_TRUE(gatherers);
  EXPECT_EQ(gatherers->g_Trouble(), 0);
  for (auto& tree : WMMgr::Ins().Of(WildMinesType::_wood))
    if (tree) tree->Object().SetActive(false);
  EXPECT_EQ(gatherers->g_Trouble(), StaticValue::WoodPropID) << "it says what it lacks";
}

TEST_F(VillageTest, WhatAHiredHandCarriesForOneSiteIsNoStoneForTheNext) {
  ScriptCommand::Play("hire", "600");
  game.Run(2s);
  ASSERT_FALSE(AIMgr::Ins().mPartTimeJob.empty());
  NpcMove& hand = *AIMgr::Ins().mPartTimeJob[0];
  hand._MatsID = StaticValue::IronPropID; // for a site that is gone
  hand._build_carry_Num = 5;
  BuildingMgr::Ins().CreatBuild(Hut);
  ASSERT_TRUE(BuildingMgr::Ins().Affirem());
  ASSERT_TRUE(game.RunUntil([&] { return hand.mNpcFSMStateType() == NpcFSMStateType::Build; }));
  game.Run(0.1s);
  EXPECT_EQ(hand._build_carry_Num, 0);
  EXPECT_EQ(GlobalFunction::GetProp(StaticValue::IronPropID), 5) << "he gives it back";
}

TEST_F(VillageTest, WhatAHiredHandCarriesOutlivesTheGame) {
  ScriptCommand::Play("hire", "600");
  game.Run(2s);
  ASSERT_FALSE(AIMgr::Ins().mPartTimeJob.empty());
  NpcMove& hand = *AIMgr::Ins().mPartTimeJob[0];
  hand._MatsID = StaticValue::IronPropID;
  hand._build_carry_Num = 5;
  PlayerDataMgr::Ins().SaveData(true);
  EXPECT_EQ(GlobalFunction::GetProp(StaticValue::IronPropID), 0) << "he still has it";
  game.Restart();
  EXPECT_EQ(GlobalFunction::GetProp(StaticValue::IronPropID), 5);
}

TEST_F(VillageTest, ASiteTakesNoMoreThanItNeeds) {
  ScriptCommand::Play("hire", "600");
  game.Run(10s);
  GlobalFunction::AddProp(StaticValue::WoodPropID, 100);
  const int before = GlobalFunction::GetProp(StaticValue::WoodPropID);
  auto& all = BuildingMgr::Ins();
  all.CreatBuild(Hut);
  const Ref<BuildingBase> site = all.m_CurrOperation;
  BuildingBase::Mats wanted;
  wanted.Set(StaticValue::WoodPropID, 35); // a few loads, carried by hired hands and villagers at once
  all.SetSelectPattern(false);
  site->AffirmCreat(&wanted);
  ASSERT_TRUE(game.RunUntil([&] { return site->m_BuildComplete(); }));
  game.Run(20s);
  EXPECT_EQ(GlobalFunction::GetProp(StaticValue::WoodPropID), before - 35);
}

// Its crew finds no rock, goes to bed, and is called to another site. Nobody may forget the first.
TEST_F(VillageTest, ASiteThatHadToWaitIsBuiltInTheEnd) {
  game.Run(6s);
  for (auto& rock : WMMgr::Ins().Of(WildMinesType::_stone)) rock->Object().SetActive(false);
  const auto order = [](int resource) {
    auto& all = BuildingMgr::Ins();
    all.CreatBuild(Lumber);
    const Ref<BuildingBase> site = all.m_CurrOperation;
    BuildingBase::Mats wanted;
    wanted.Set(resource, 10);
    all.SetSelectPattern(false);
    site->AffirmCreat(&wanted);
    return site;
  };
  const auto ofStone = order(4);
  game.Run(40s);
  const auto ofWood = order(StaticValue::WoodPropID);
  EXPECT_TRUE(game.RunUntil([&] { return ofWood->m_BuildComplete(); }));
  GlobalFunction::AddProp(4, 10); // no rock, but a store has some
  EXPECT_TRUE(game.RunUntil([&] { return ofStone->m_BuildComplete(); }));
}

TEST_F(VillageTest, WhoWaitsForPlanksGathersFood) {
  game.Run(6s);
  auto& all = BuildingMgr::Ins();
  all.CreatBuild(Lumber);
  const Ref<BuildingBase> site = all.m_CurrOperation;
  constexpr int Planks = 6;
  BuildingBase::Mats wanted;
  wanted.Set(Planks, 10);
  all.SetSelectPattern(false);
  site->AffirmCreat(&wanted);
  const int food = GlobalFunction::GetProp(StaticValue::RouPropID);
  EXPECT_TRUE(game.RunUntil([&] { return GlobalFunction::GetProp(StaticValue::RouPropID) >= food + 8; }));
  EXPECT_FALSE(site->isPopNum) << "it lacks planks, not hands";
  GlobalFunction::AddProp(Planks, 10);
  EXPECT_TRUE(game.RunUntil([&] { return site->m_BuildComplete(); }));
}

TEST_F(VillageTest, APinchMakesIllButNeverKills) {
  game.Run(6s);
  Animal crab;
  for (const auto& villager : std::vector(People())) {
    crab.id = 4;
    villager->IsInjured(6, &crab);
    EXPECT_LE(villager->_HealthValue, 0);
    EXPECT_NE(villager->mFSMStateType(), FSMStateType::Death);
  }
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

TEST_F(VillageTest, WhoIsIllWhenTheGameClosesFindsTheDoctorAfterwards) {
  game.Run(10s);
  ScriptCommand::Play("build", "Hospital");
  ScriptCommand::Play("complete");
  ScriptCommand::Play("staff", "Hospital 1");
  game.Run(5s);
  const auto patient = [] {
    return *std::ranges::find_if(People(), [](auto& one) { return one->aIData->build_Type == AIBuild_Type::idle; });
  };
  patient()->_HealthValue = 0;
  game.Run(1s);
  PlayerDataMgr::Ins().SaveData(true);
  game.Restart();
  game.Run(2s);
  EXPECT_EQ(patient()->mFSMStateType(), FSMStateType::Rest);
  EXPECT_TRUE(game.RunUntil([&] { return patient()->_HealthValue > 0; }));
}

// Who walks gets on, whatever is built, burns or is taken away meanwhile.
TEST_F(VillageTest, NobodyIsStuckForAMinute) {
  auto& all = BuildingMgr::Ins();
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

TEST_F(VillageTest, GuardsSleepByDay) {
  AIFSMControl& guard = AtHisPost(StaticValue::m_DefenseTowerBuildID);
  const float awake = AIAttribute::_StrengthValue() - 20; // after a long night
  guard._sleepValue = awake;
  DayClock::turned(true);
  EXPECT_TRUE(game.RunUntil([&] { return guard.isSleep; }));
  EXPECT_TRUE(game.RunUntil([&] { return guard.mFSMStateType() == FSMStateType::None; }));
  EXPECT_GT(guard._sleepValue, awake);
}

TEST_F(VillageTest, SoldiersRestAfterARaid) {
  AIFSMControl& soldier = AtHisPost(Barracks);
  GMData::Data().mDayData.isDayOrNight = false; // night fell while he fought
  PlayerDataMgr::GetSeaRoverSave().invadeState = InvadeState_SeaRover::toDay;
  EXPECT_TRUE(game.RunUntil([&] { return soldier.mFSMStateType() == FSMStateType::Rest; }));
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

TEST_F(VillageTest, HuntersWithoutPreyAndCooksEatToo) {
  const auto play = [](const char* name, const char* arguments) { ScriptCommand::Play(name, arguments); };
  play("town", "20");
  play("settle", "12");
  play("staff", "Canteen 1");
  play("staff", "HuntingLodge 1");
  GlobalFunction::AddProp(StaticValue::RouPropID, 500);
  game.Run(40s);
  const auto hungry = [](BuildFunType work) {
    const auto found = std::ranges::find_if(People(), [=](auto& one) { return one->BuildType() == work; });
    if (found != People().end()) (*found)->_eatValue = 0;
    return found == People().end() ? Ref<AIFSMControl>() : *found;
  };
  const Ref<AIFSMControl> hunter = hungry(BuildFunType::Hunting), cook = hungry(BuildFunType::Canteen);
  ASSERT_TRUE(hunter && cook);
  hunter->LockAnimal = nullptr; // it got away before he struck it
  hunter->isHuntingHome = false;
  EXPECT_TRUE(game.RunUntil([&] {
    for (auto& [kind, animals] : AIMgr::Ins()._animals) animals.clear(); // he finds none
    return hunter->_eatValue > 0 && cook->_eatValue > 0;
  }));
}

// Whoever is hungry and does something else after all asks for his meal again, even on the way.
TEST_F(VillageTest, WhoNeverStandsStillEatsToo) {
  ScriptCommand::Play("town", "20");
  GlobalFunction::AddProp(StaticValue::RouPropID, 500);
  ScriptCommand::Play("staff", "Canteen 1");
  game.Run(40s);
  const auto found =
      std::ranges::find_if(People(), [](auto& one) { return one->BuildType() != BuildFunType::Canteen; });
  ASSERT_TRUE(found != People().end());
  const Ref<AIFSMControl> walker = *found;
  walker->_eatValue = 0;
  ASSERT_TRUE(game.RunUntil([&] { return walker->GetISRest(RestType::eat); })) << "the canteen calls him";
  walker->Wish(FSMStateType::Idle);
  float way = 8;
  EXPECT_TRUE(game.RunUntil([&] {
    if (walker->mFSMStateType() == FSMStateType::Rest) return true;
    if (!walker->_MoveData._IsMove) walker->SetMove(MoveType::walk, {way = -way, 0, 6}, {}, [] {});
    return false;
  }));
}

// A busy island: orders and demolitions, fires, raids, sailing away and back, and restarts. Whoever has begun something
// finishes it, or gives up within a minute.
TEST_F(VillageTest, WhatIsBegunIsFinished) {
  const int Minutes = std::getenv("MONTH") ? 210 : 7; // a day has seven
  const auto play = [](const char* name, const char* arguments = "") { ScriptCommand::Play(name, arguments); };
  play("lighthouse", "4");
  play("town", "40");
  play("settle", "30");
  for (const char* crew :
       {"Canteen 2", "LumberCamp 3", "Quarry 2", "Farmland 2", "Sawmill 1", "HuntingLodge 2", "Hospital 1"})
    play("staff", crew);

  struct Seen {
    FSMStateType state;
    vec3 at;
    int carries;
    bool operator==(const Seen&) const = default;
  };
  std::unordered_map<const AIData*, Seen> before;
  const auto look = [&](int minute) {
    std::unordered_map<const AIData*, Seen> now;
    for (const auto& one : People()) {
      const FSMStateType state = one->mFSMStateType();
      const bool rests = state == FSMStateType::None || state == FSMStateType::Rest ||
                         state == FSMStateType::InvadeIng || state == FSMStateType::bonfire || one->isbuildIng ||
                         one->isRepair;
      const bool waits = one->Store() && one->IsCurWHFill(); // for room in the store
      if (rests || waits) continue;
      const Seen seen{state, one->Where().Position(), one->aIData->num};
      now[one->aIData.get()] = seen;
      if (const auto was = before.find(one->aIData.get()); was != before.end() && was->second == seen)
        ADD_FAILURE() << one->Object().name << " does nothing in state " << int(state) << ", minute " << minute
                      << ", at " << seen.at.x << " " << seen.at.z << ", job " << int(one->aIData->build_Type)
                      << ", carries " << seen.carries << " of " << one->aIData->_id;
    }
    before = std::move(now);
  };
  for (int minute = 0; minute < Minutes; ++minute) {
    switch (minute % 7) {
    case 0:
      play("town", "2");
      for (const char* camp : {"LumberCamp", "Quarry"}) // one burns, one goes
        for (const auto& building : std::vector(BuildingMgr::Ins().m_AllBuilds))
          if (building && building->m_DataInfo().PreName == camp) {
            if (*camp == 'L') building->m_BuildInfoBase->SetCurrHP(0);
            else building->DestroyBuild();
            break;
          }
      break;
    case 1:
      play("order", "Hut");
      if (!BuildingMgr::Ins().Affirem()) BuildingMgr::Ins().Cancle();
      break;
    case 3:
      play("raid", "2");
      break;
    case 5: // away, and back again
      for (const int chapter : {2, 1}) {
        game.Show<JumpScenePanel>({.chapterID = chapter});
        ASSERT_TRUE(
            game.RunUntil([&] { return PlayerDataMgr::CurChapterID() == chapter && !game.Showing<JumpScenePanel>(); }));
        game.Run(3s);
      }
      break;
    case 6:
      PlayerDataMgr::Ins().SaveData(true);
      game.Restart();
      game.Run(3s);
    }
    for (const auto& villager : std::vector(People()))
      if (villager) villager->_eatValue = std::max<float>(villager->_eatValue, 5);
    game.Run(60s);
    look(minute);
  }
  EXPECT_GE(People().size(), 25u);
}

} // namespace
} // namespace Orbek
