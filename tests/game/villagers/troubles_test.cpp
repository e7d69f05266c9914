// Whatever comes between, nobody is forgotten: the ill are healed, the hurt are fetched, sites are built, homes are
// lived in.
#include "engine/core/random.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/put_building.h"
#include "game/production/crew.h"
#include "game/start/jump_scene_panel.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/building_kind.h"
#include "game/tables/resource_tables.h"
#include "game/tables/static_value.h"
#include "game/villagers/ai_mgr.h"
#include "tests/game/commands.h"

namespace Orbek {
namespace {

constexpr int Hut = 1002, Lumber = 1003;

struct Village {
  Game game;
  Village() {
    ruleRandom.Seed(7);
    Commands(game, "noguide\nwait 2");
  }
  static auto& People() { return AIMgr::Ins()._AllAI; }
  static int Ill() {
    return int(std::ranges::count_if(People(), [](auto& one) { return one->_HealthValue <= 0; }));
  }
  static BuildingBase& First(BuildFunType kind) { return *BuildingMgr::Ins().OfKind(kind).at(0); }
  static AIFSMControl& WorkerOf(BuildFunType kind) { return *First(kind)._MonkeyGarr.at(0); }
  static Ref<BuildingBase> Order(int kind) {
    auto& all = BuildingMgr::Ins();
    all.CreatBuild(kind);
    const Ref<BuildingBase> site = all.m_CurrOperation;
    EXPECT_TRUE(all.Affirem());
    return site;
  }
  void Restart() {
    game.Restart();
    game.Run(2s);
  }
  void Sail(int chapter) {
    game.Show<JumpScenePanel>({.chapterID = chapter});
    ASSERT_TRUE(
        game.RunUntil([&] { return PlayerDataMgr::CurChapterID() == chapter && !game.Showing<JumpScenePanel>(); }));
    game.Run(3s);
  }
};

struct Troubles : testing::Test, Village {
  // How often he changes what he does in ten seconds.
  int Turns(const AIFSMControl& villager) {
    int turns = 0;
    FSMStateType last = villager.mFSMStateType();
    for (int frame = 0; frame < 600; ++frame) {
      game.Run(1s / 60.);
      turns += std::exchange(last, villager.mFSMStateType()) != last;
    }
    return turns;
  }
};

// ---- the ill ----

struct Moment {
  const char* name;
  const char *before, *after; // everybody has fallen ill
  std::function<void(Village&)> meanwhile = {};
};
void PrintTo(const Moment& moment, std::ostream* out) { *out << moment.name; }
struct WhoFallsIll : Troubles, testing::WithParamInterface<Moment> {};

TEST_P(WhoFallsIll, FindsTheDoctorInTime) {
  Commands(game, "lighthouse 3\nfuel 900\nbuild Hut\ncomplete\nsettle 4\ngive 2 500\ngive 3 60\n"
                 "build Hospital\ncomplete\nupgrade\ncomplete\nupgrade\ncomplete\nstaff Hospital 3\n"
                 "build LumberCamp\ncomplete\nstaff LumberCamp 1\nbuild Sawmill\ncomplete\nstaff Sawmill 1\n"
                 "build Canteen\ncomplete\nstaff Canteen 1\nwait 30");
  Commands(game, GetParam().before);
  for (const auto& one : std::vector(People()))
    if (!KindOf(one->BuildType()).heals) one->_HealthValue = 0;
  ASSERT_GE(Ill(), 4);
  Commands(game, GetParam().after);
  if (GetParam().meanwhile) GetParam().meanwhile(*this);
  for (int minute = 0; minute < 12 && Ill() > 0; ++minute) game.Run(60s);
  EXPECT_EQ(Ill(), 0);
  EXPECT_EQ(AIMgr::Ins().died.Get(DeathType::healing), 0) << "they died beside a free doctor";
}
INSTANTIATE_TEST_SUITE_P(
    , WhoFallsIll,
    testing::Values(Moment{"AtWork", "", ""}, Moment{"AtAMeal", "need food 0\nwait 9", ""},
                    Moment{"WhenTheNightHadEndedHisMeal", "need food 0\nwait 7\nlight night", "wait 30\nlight day"},
                    Moment{"OnTheWayToTheEveningFire", "light dusk\nwait 62", ""},
                    Moment{"InTheShelter", "build Watchtower\ncomplete\nraid 1\nwait 40", ""},
                    Moment{"AtASite", "build Quarry\nwait 5", "complete"},
                    Moment{"WhenTheHospitalIsTakenDown",
                           "settle 4\nbuild Hospital\ncomplete\nupgrade\ncomplete\nupgrade\ncomplete\nstaff Hospital 2",
                           "wait 20", [](Village& village) { village.First(BuildFunType::Hospital).DestroyBuild(); }},
                    Moment{"BeforeARestart", "", "", [](Village& village) { village.Restart(); }},
                    Moment{"BeforeAVoyage", "", "",
                           [](Village& village) {
                             village.Sail(2);
                             village.Sail(1);
                           }}),
    [](auto& test) { return test.param.name; });

// The last of the village fell ill first.
TEST_F(Troubles, WhoHasBeenIllLongestGetsTheNextBed) {
  Commands(game, "lighthouse 3\nbuild Hut\ncomplete\nbuild Hut\ncomplete\nsettle 3\nbuild Hospital\ncomplete\n"
                 "staff Hospital 2\nwait 30");
  std::vector<size_t> ill, healed; // places in the saved list
  const auto all = []() -> auto& { return GMData::Data()._UIMainData.popMonkey; };
  for (const auto& one : std::vector(People().rbegin(), People().rend())) {
    if (KindOf(one->BuildType()).heals) continue;
    one->_HealthValue = 0;
    ill.push_back(size_t(std::ranges::find(all(), one->aIData) - all().begin()));
    game.Run(1s);
  }
  for (int second = 0; second < 300 && healed.size() < ill.size(); ++second) {
    if (second == 30) Restart();
    if (second % 60 == 0) Commands(game, "light day");
    game.Run(1s);
    for (const size_t one : ill)
      if (all().at(one)->_HealthValue > 0 && std::ranges::count(healed, one) == 0) healed.push_back(one);
  }
  std::sort(healed.begin(), healed.begin() + std::min<ptrdiff_t>(2, ssize(healed)), std::greater()); // the first beds
  EXPECT_EQ(healed, ill);
}

TEST_F(Troubles, OthersBuildWhatTheIllHaveBegun) {
  Commands(game, "settle 12\ngive 3 500\nwait 6");
  const auto site = Order(Lumber);
  ASSERT_TRUE(game.RunUntil([&] { return int(site->_MonkeyHelp().size()) >= site->m_Construction(); }));
  for (const auto& one : site->_MonkeyHelp()) one->_HealthValue = 0; // and there is no hospital
  EXPECT_TRUE(game.RunUntil([&] { return site->m_BuildComplete(); }));
}

// Between his wish to go and the next step something else may come.
TEST_F(Troubles, WhoIsHurtIsFetchedAlthoughTheFirstDoctorWasCalledAway) {
  Commands(game, "lighthouse 3\nsettle 4\nbuild Hospital\ncomplete\nstaff Hospital 1\nwait 30");
  AIFSMControl& doctor = WorkerOf(BuildFunType::Hospital);
  AIFSMControl& patient = *People()[People()[0] == &doctor];
  patient.Hurt();
  const auto comes = [&] { return doctor.mFSMStateType() == FSMStateType::Hos; };
  ASSERT_TRUE(game.RunUntil(comes));
  doctor.Wish(FSMStateType::ChangeBuild);
  EXPECT_FALSE(AIMgr::Ins().IsTaken(patient));
  ASSERT_TRUE(game.RunUntil(comes));
  EXPECT_TRUE(game.RunUntil([&] { return !patient.aIData->isInjury; }));
}

// ---- doubles ----

TEST_F(Troubles, NobodyHoesTheFieldForWhoLiesInTheHospital) {
  Commands(game, "lighthouse 3\nbuild Farmland\ncomplete\nstaff Farmland 2\nbuild Hospital\ncomplete\nwait 20");
  const auto atWork = [] { return First(BuildFunType::Farmland).m_BuildInfoBase->Get<Crew>()->AtWork(); };
  ASSERT_EQ(atWork(), 2);
  WorkerOf(BuildFunType::Farmland)._HealthValue = 0;
  ASSERT_TRUE(game.RunUntil([&] { return atWork() == 1; }));
  Restart();
  EXPECT_TRUE(game.RunUntil([&] { return atWork() == 1; }));
  game.Run(20s);
  EXPECT_EQ(atWork(), 1);
}

// Others are free since, who come before the helpers in the list; and some were just about to look for other work.
TEST_F(Troubles, NoMoreThanItsCrewHelpABuildingAfterARestart) {
  Commands(game, "lighthouse 3\nbuild Hut\ncomplete\nbuild Hut\ncomplete\nbuild Hut\ncomplete\nsettle 14\n"
                 "build Farmland\ncomplete\ngive 3 60\ngive 4 60");
  const auto most = [&](BuildingBase& building) {
    int helpers = 0;
    for (int i = 0; i < 100; ++i) {
      game.Run(0.1s);
      helpers = std::max(helpers, int(building._MonkeyHelp().size()));
    }
    return helpers;
  };
  const auto fire = []() -> BuildingBase& { return *BuildingMgr::Ins().m_LightHouseBuild; };
  const auto site = []() -> BuildingBase& { return *BuildingMgr::Ins().OfID(Lumber).at(0); };
  for (const auto& building : {+fire, +site}) {
    Commands(game, "staff Farmland 4\nwait 5");
    if (building == +fire) fire().m_BuildInfoBase->SetCurrHP(0);
    else Order(Lumber);
    EXPECT_GT(most(building()), 1);
    while (AIMgr::Ins().RemoveGarr(First(BuildFunType::Farmland))) {}
    if (building == +site)
      for (const auto& one : site()._MonkeyHelp()) one->Wish(FSMStateType::Idle);
    game.Run(1s);
    Restart();
    EXPECT_LE(most(building()), building().m_Construction());
    fire().m_BuildInfoBase->SetCurrHP(fire().g_MaxHP());
  }
}

// ---- stores and homes ----

TEST_F(Troubles, AGathererWaitsWithAFullBagWhileTheStoreIsFull) {
  Commands(game, "lighthouse 2\nbuild LumberCamp\ncomplete\nstaff LumberCamp 1\nwait 5\ngive 3 9000\nwait 60");
  const AIFSMControl& gatherer = *BuildingMgr::Ins().OfID(Lumber).at(0)->_MonkeyGarr.at(0);
  ASSERT_TRUE(gatherer.IsCurWHFill());
  EXPECT_EQ(Turns(gatherer), 0);
  const int bag = gatherer.aIData->num;
  EXPECT_GT(bag, 0);
  const int stock = gatherer.Store()->g_CurrSaveNum();
  gatherer.Store()->UseMaterial(stock);
  game.Run(1s);
  EXPECT_EQ(gatherer.Store()->g_CurrSaveNum(), bag) << "now there is room";
}

TEST_F(Troubles, AStokerWaitsBesideHisBonfireWhileThereIsNoFuel) {
  Sail(2);
  Commands(game, "lighthouse 3\nbuild Hut\ncomplete\nsettle 4\nbuild Bonfire\ncomplete\nstaff Bonfire 2\nwait 30");
  for (const bool again : {false, true}) {
    if (again) Restart(), game.Run(20s);
    for (const auto& stoker : First(BuildFunType::Bonfire)._MonkeyGarr) {
      EXPECT_EQ(Turns(*stoker), 0);
      EXPECT_TRUE(stoker->aiMode_Obj->ActiveSelf()) << "one sees him there";
    }
  }
  const S_CoalBuild& fire = First(BuildFunType::Bonfire).m_BuildSave->Batch();
  GlobalFunction::AddProp(First(BuildFunType::Bonfire).m_BuildInfoBase->m_DataLvInfo()->FirePropID, 30);
  EXPECT_TRUE(game.RunUntil([&] { return fire.m_IsCreat; }));
}

TEST_F(Troubles, AHomeThatFollowsTheLastOneIsLivedIn) {
  Commands(game, "wait 8\ngive 3 500\ngive 4 500");
  ASSERT_FALSE(People().empty());
  const Ref<BuildingBase> second = Order(Hut); // while the other is still lived in
  First(BuildFunType::HomeBuild).DestroyBuild();
  game.Run(1s);
  ASSERT_TRUE(second);
  EXPECT_TRUE(game.RunUntil([&] { return second->m_BuildComplete(); }));
  EXPECT_GE(People().size(), 2u);
}

// ---- all at once ----

// One is ill, one hungry, one tired, one at his meal; a building burns, and raiders land at dusk.
TEST(VillageInTrouble, LivesOnAsWellAfterARestart) {
  struct Village : Orbek::Village {
    Village() {
      Commands(game, "lighthouse 3\nfuel 900\ntown 24\nsettle 20\ngive 2 600\ngive 3 100\nstaff Canteen 2\n"
                     "staff Hospital 2\nstaff LumberCamp 2\nstaff Farmland 2\nstaff Sawmill 1\nstaff HuntingLodge 1\n"
                     "staff Watchtower 1\nwait 40\nbuild Hut\nneed food 3\nwait 30");
      int next = 0;
      for (const auto& one : std::vector(People())) {
        if (KindOf(one->BuildType()).heals) continue;
        switch (next++ % 4) {
        case 0:
          one->_eatValue = 0;
          break;
        case 1:
          one->_sleepValue = 0;
          break;
        case 2:
          one->_HealthValue = 0;
        }
      }
      BuildingMgr::Ins().OfID(Lumber).at(0)->m_BuildInfoBase->SetCurrHP(0);
      Commands(game, "raid 1\nwait 20");
    }
    std::map<std::string, int> TenMinutesLater() {
      game.Run(600s);
      std::map<std::string, int> all = {{"people", int(People().size())}, {"ill", Ill()}};
      for (const auto& good : PZBMainRes_DataGetter::GetArray()) all[good.Iocn] = GlobalFunction::GetProp(good.ID);
      return all;
    }
  };
  const auto played = Village().TenMinutesLater();
  Village closed;
  closed.Restart();
  const auto restarted = closed.TenMinutesLater();
  for (const auto& [what, amount] : played) EXPECT_NEAR(restarted.at(what), amount, 5 + amount / 10) << what;
  EXPECT_EQ(restarted.at("people"), played.at("people"));
  EXPECT_EQ(restarted.at("ill"), 0);
}

} // namespace
} // namespace Orbek
