// Guides that come at their occasion, and what else wants the screen then: videos, windows, raids.
#include "engine/ui/canvas.h"
#include "game/framework/input_test_mgr.h"
#include "game/guide/guide_mgr.h"
#include "game/rewards/treasure_box.h"
#include "game/state/global_function.h"
#include "game/ui/raid/monster_inbreak_panel.h"
#include "game/ui/raid/raid_camera.h"
#include "game/ui/store/box_windows.h"
#include "tests/game/combat/raid_game.h"

namespace Orbek {
namespace {

struct Guide : RaidGame {
  static void Forget(GuideStep step) { PlayerDataMgr::GetGuideRateDic()[int(step)] = false; }
  static bool Done(GuideStep step) { return PlayerDataMgr::CheckGuideRate(step); }
  void Announce(int seconds) { // until they land
    Day() = {true, float(seconds), SeaRover::QuietNights()};
    ASSERT_TRUE(game.RunUntil(SeaRover::IsNear));
  }
  bool Points() {
    const auto* guide = game.Showing<NovicGuidePanel>();
    return guide && guide->Spotlight->Object().Active();
  }
  vec2 Light() {
    const Rect& light = *game.Showing<NovicGuidePanel>()->Spotlight;
    return ScreenToCanvas(ToScreen(light, light.Where().ToWorld({light.LocalArea().Center(), 0})));
  }
  // Reads on, and taps what is in the light. False when that doesn't get there.
  bool FollowUntil(const std::function<bool()>& there) {
    for (int taps = 0; taps < 40; ++taps) {
      game.Run(1.5s);
      if (there()) return true;
      SceneObject* here = UIMgr::Ins().Element("WorldUIPanel/m_AffiremBtn"); // the light falls on the building, too
      if (here) game.Tap(*here);
      else game.Tap(Points() ? Light() : vec2(360, 640));
    }
    return false;
  }
  bool Follow() {
    return FollowUntil([] { return !GuideMgr::Leads(); });
  }
  bool LetsGo() { // who taps beside what it wants
    for (int taps = 0; taps < 30 && GuideMgr::Leads(); ++taps) {
      game.Tap(vec2(8, 700));
      game.Run(1s);
    }
    return !GuideMgr::Leads();
  }
  void LeadFrom(GuideStep step) { // of the chapter
    PlayerDataMgr::SetCurGuideRate(step);
    InputTestMgr::isCloseGuide = false;
    game.Restart({}, [](World&) { InputTestMgr::isCloseGuide = false; });
  }
};

// ---- the guard ----

struct GuardGuide : Guide {
  GuardGuide() { Forget(GuideStep::tower_add); }
  void ExpectAGuardAndTheRaid() {
    ASSERT_TRUE(Follow()) << "the game stands still";
    EXPECT_EQ(tower._MonkeyGarr.size(), 1);
    EXPECT_TRUE(game.RunUntil([] { return PlayerDataMgr::IsInvade(); }));
  }
  BuildingBase& tower = Put(Tower, {3, 0, 8}, 1, 0);
};

TEST_F(GuardGuide, WaitsForTheEndOfAVideo) {
  NormalBox::Opened(NormalBox::Free);
  ASSERT_EQ(NormalBox::Now(), NormalBox::Video);
  Announce(20);
  auto* crate = game.Show<UIBoxTips>({.m_BoxRewardType = BoxRewardType::Normal});
  ASSERT_TRUE(game.RunUntil([&] { return Saved().downTime <= 11; }));
  game.Tap(crate->m_OpenBtn->Object());
  ASSERT_TRUE(UIMgr::Ins().IsOpen("VideoCard"));
  ASSERT_TRUE(game.RunUntil(GuideMgr::Leads));
  EXPECT_FALSE(UIMgr::Ins().IsOpen("VideoCard"));
  EXPECT_FALSE(GMData::GetAllCard().empty()) << "the video has paid";
  ExpectAGuardAndTheRaid();
}

TEST_F(GuardGuide, PointsAtNothingThatIsCovered) {
  Announce(20);
  game.Run(1s);
  auto* raid = game.Showing<MonsterInbreakPanel>();
  raid->ShowDetailPanel();
  ASSERT_TRUE(game.RunUntil([&] { return Points(); }));
  EXPECT_FALSE(raid->InvesDesPanel_obj->Active());
  for (const char* target : {"the tower", "its plus"}) {
    UIMgr::Ins().ShowUI("UIBoxReward");
    game.Run(1.5s);
    ASSERT_FALSE(UIMgr::Ins().IsOpen("UIBoxReward")) << "over " << target;
    game.Tap(Light());
    game.Run(1s);
  }
  ExpectAGuardAndTheRaid();
}

TEST_F(GuardGuide, ComesThoughAnotherGuideWasUp) {
  Forget(GuideStep::guide_hole);
  GMData::AddCard(int(CardNpcType::Baker));
  ASSERT_TRUE(game.RunUntil(GuideMgr::Leads));
  Announce(20);
  ASSERT_TRUE(game.RunUntil([&] { return Points(); }));
  EXPECT_TRUE(SeaRover::IsSoon());
  ExpectAGuardAndTheRaid();
}

TEST_F(GuardGuide, DoesntStopTimeForThoseWhoAreDying) {
  ASSERT_TRUE(GuideMgr::NextToStaff(Tower));
  for (const auto& one : AIMgr::Ins()._AllAI) one->Wish(FSMStateType::Death);
  game.Run(0.1s);
  EXPECT_FALSE(GuideMgr::NextToStaff(Tower));
}

// ---- all others give way to a raid ----

struct Occasion {
  const char* name;
  GuideStep step;
  void (*come)();
  const char* window; // that it leads into
  friend void PrintTo(const Occasion& occasion, std::ostream* to) { *to << occasion.name; }
};
const Occasion Occasions[] = {
    {"crate", GuideStep::Guide_treasureBox, [] { BuildingMgr::Ins().m_BoatBuild->m_BuildSave->m_BuildLv = 3; },
     "StorePanel"},
    {"cave", GuideStep::guide_hole, [] { GMData::AddCard(int(CardNpcType::Baker)); }, "PlayNewLevel"},
    {"hospital", GuideStep::Build_Hospital,
     [] {
       BuildingMgr::Ins().m_BoatBuild->m_BuildSave->m_BuildLv = 2;
       AIMgr::Ins()._AllAI.front()->_HealthValue = 0;
     },
     "UIBuCreat"},
};

const Occasion FirstTower{"tower", GuideStep::Build_Tower,
                          [] { // on the second day
                            GMData::Data().mDayData = {true, 100, 1};
                            BuildingMgr::Ins().m_BoatBuild->m_BuildSave->m_BuildLv = 2;
                          },
                          "UIBuCreat"};

enum class Sighted { BeforeIt, InItsTalk, InItsWindow };

struct GuideAndRaid : Guide, testing::WithParamInterface<std::tuple<Occasion, Sighted, bool>> {};
TEST_P(GuideAndRaid, TheFightIsSeenAndTheGuideComesAfterIt) {
  const Occasion& occasion = std::get<Occasion>(GetParam());
  const Sighted sail = std::get<Sighted>(GetParam());
  const auto inItsWindow = [&] { return UIMgr::Ins().IsOpen(occasion.window); };
  Put(Tower, {3, 0, 8}, 2, 2);
  if (sail == Sighted::BeforeIt) Announce(20);
  Forget(occasion.step);
  occasion.come();
  if (sail != Sighted::BeforeIt) {
    ASSERT_TRUE(game.RunUntil(GuideMgr::Leads));
    ASSERT_TRUE(sail == Sighted::InItsTalk || FollowUntil(inItsWindow));
    Announce(20);
  }

  ASSERT_TRUE(game.RunUntil([] { return PlayerDataMgr::IsInvade(); }));
  game.Run(1s);
  EXPECT_FALSE(GuideMgr::Leads());
  EXPECT_FALSE(game.Showing<NovicGuidePanel>() && game.Showing<NovicGuidePanel>()->Bg_btn->Object().Active());
  EXPECT_TRUE(RaidCamera::Ins().SeesFight());

  if (std::get<bool>(GetParam())) game.Restart();
  else ASSERT_TRUE(game.RunUntil([] { return !SeaRover::IsNear(); }));
  ASSERT_TRUE(game.RunUntil(GuideMgr::Leads));
  ASSERT_TRUE(FollowUntil(inItsWindow));
  EXPECT_TRUE(FollowUntil([&] { return !GuideMgr::Leads() && Done(occasion.step); }));
}
INSTANTIATE_TEST_SUITE_P(, GuideAndRaid,
                         testing::Combine(testing::ValuesIn(Occasions),
                                          testing::Values(Sighted::BeforeIt, Sighted::InItsTalk, Sighted::InItsWindow),
                                          testing::Bool())); // the game is closed in the fight

// ---- it holds nobody ----

TEST_F(GuardGuide, LetsTimeGoOnForWhoCantSendAnybody) {
  Announce(20);
  ASSERT_TRUE(game.RunUntil(GuideMgr::Leads));
  EXPECT_TRUE(LetsGo());
  EXPECT_TRUE(game.RunUntil([] { return PlayerDataMgr::IsInvade(); }));
}

struct GuideInVain : Guide, testing::WithParamInterface<Occasion> {};
TEST_P(GuideInVain, LetsThePlayerGoAndAsksAgainLater) {
  Forget(GetParam().step);
  GetParam().come();
  ASSERT_TRUE(game.RunUntil(GuideMgr::Leads));
  ASSERT_TRUE(LetsGo());
  game.Run(20s);
  EXPECT_FALSE(GuideMgr::Leads());
  ASSERT_TRUE(game.RunUntil(GuideMgr::Leads));
  EXPECT_TRUE(FollowUntil([] { return !GuideMgr::Leads() && Done(GetParam().step); }));
}
INSTANTIATE_TEST_SUITE_P(, GuideInVain, testing::ValuesIn(Occasions));

TEST_F(Guide, StaysWithWhoDrumsOnTheScreenWhileHisBuildersWalk) {
  LeadFrom(GuideStep::Build_lieren);
  constexpr int Canteen = 1019;
  const auto& canteens = []() -> auto& { return BuildingMgr::Ins().OfID(Canteen); };
  ASSERT_TRUE(FollowUntil([&] { return !canteens().empty(); }));
  while (!canteens().front()->m_BuildComplete()) {
    game.Tap(vec2(360, 640));
    game.Run(0.5s);
    ASSERT_TRUE(GuideMgr::Leads());
  }
}

TEST_F(Guide, StaysWithWhoFindsTheRightThingAtLast) {
  LeadFrom(GuideStep::Build_lieren);
  ASSERT_TRUE(game.RunUntil([&] { return Points(); }));
  for (int taps = 0; taps < 7; ++taps) {
    game.Tap(vec2(8, 700));
    game.Run(1.2s);
  }
  game.Tap(Light());
  game.Run(1s);
  EXPECT_TRUE(GuideMgr::Leads());
  EXPECT_TRUE(UIMgr::Ins().IsOpen("UIBuCreat"));
}

TEST_F(Guide, AChaptersOwnLetsGoWhileNobodyBuilds) {
  LeadFrom(GuideStep::Build_lieren);
  const auto& camps = []() -> auto& { return BuildingMgr::Ins().OfID(1003); };
  ASSERT_TRUE(FollowUntil([&] { return !camps().empty(); }));
  for (const auto& one : std::vector(AIMgr::Ins()._AllAI)) AIMgr::Ins().RoomChangeDestroyMsg(*one);
  ASSERT_TRUE(LetsGo());
  EXPECT_TRUE(game.RunUntil([] { return UIMgr::Ins().Element("UIMain/pop_obj"); })) << "to call others";
  AIMgr::Ins().Settle();
  AIMgr::Ins().Settle();
  ASSERT_TRUE(game.RunUntil(GuideMgr::Leads));
  EXPECT_TRUE(FollowUntil([&] { return !camps().front()->_MonkeyGarr.empty(); }));
}

// ---- what has happened meanwhile ----

TEST_F(Guide, WhereAHospitalStandsNobodyIsInterrupted) {
  Put(1014, {4, 0, 4}, 1, 0);
  BuildingMgr::Ins().m_BoatBuild->m_BuildSave->m_BuildLv = 2;
  Forget(GuideStep::Build_Hospital);
  BuildingMgr::Ins().CreatBuild(1002);
  AIMgr::Ins()._AllAI.front()->_HealthValue = 0;
  GuideMgr::Ins().CheckTriggerGuide(GuideStep::Build_Hospital);
  ASSERT_TRUE(game.RunUntil([] { return Done(GuideStep::Build_Hospital); }));
  EXPECT_TRUE(BuildingMgr::Ins().m_CurrOperation) << "he is placing a hut";
}

TEST_F(Guide, LeavesABuildingInOnesHand) {
  for (const Occasion& occasion : {FirstTower, Occasions[2]}) {
    BuildingMgr::Ins().CreatBuild(1002);
    Forget(occasion.step);
    occasion.come();
    game.Run(5s);
    ASSERT_TRUE(BuildingMgr::Ins().m_CurrOperation) << occasion.name;
    BuildingMgr::Ins().Cancle();
    ASSERT_TRUE(game.RunUntil(GuideMgr::Leads)) << occasion.name;
    ASSERT_TRUE(LetsGo());
    PlayerDataMgr::GetGuideRateDic()[int(occasion.step)] = true;
  }
}

TEST_F(Guide, TheFirstTowersWoodIsAGiftOnce) {
  constexpr int Wood = 3;
  GlobalFunction::AddProp(Wood, 100, true);
  const int before = GlobalFunction::GetProp(Wood);
  FirstTower.come();
  Forget(GuideStep::Build_Tower);
  ASSERT_TRUE(game.RunUntil(GuideMgr::Leads));
  EXPECT_TRUE(LetsGo()) << "and comes again";
  EXPECT_EQ(GlobalFunction::GetProp(Wood), before + 30);
  ASSERT_TRUE(game.RunUntil(GuideMgr::Leads));
  ASSERT_TRUE(FollowUntil([] { return !BuildingMgr::Ins().OfID(Tower).empty(); }));
  EXPECT_TRUE(game.RunUntil([&] { return GlobalFunction::GetProp(Wood) == before; }));
}

TEST_F(Guide, NobodyTalksOfACrateThatWasOpenedWhileTheGuideWaited) {
  NormalBox::Opened(NormalBox::Free);
  Forget(GuideStep::Guide_treasureBox);
  BuildingMgr::Ins().m_BoatBuild->m_BuildSave->m_BuildLv = 3;
  EXPECT_TRUE(game.RunUntil([] { return Done(GuideStep::Guide_treasureBox); }));
}

TEST_F(Guide, ADoubleTapOnBuildKeepsThePlacing) {
  LeadFrom(GuideStep::Build_lieren);
  ASSERT_TRUE(FollowUntil([] { return UIMgr::Ins().IsOpen("UIBuCreat"); }));
  const vec2 build = Light();
  game.Tap(build);
  game.Run(0.1s);
  game.Tap(build);
  EXPECT_TRUE(BuildingMgr::Ins().m_CurrOperation);
}

} // namespace
} // namespace Orbek
