/*
 * Runs the day clock on a small table of phases and checks the phase, the time left and what
 * listeners are told. Two events write into one string, so their order can be read from it as
 * well. The fixture marks the guide as over, because the clock stands still while the guide leads.
 */
#include "game/framework/game_event_system.h"
#include "game/state/day_clock.h"
#include "tests/game/state/state_test.h"

namespace Orbek {
namespace {

struct DayClockTest : StateTest {
  Span listener;
  std::string heard; // "d" or "n" for how it is, "D" or "N" for what begins

  DayClockTest() {
    // The first two phases make a day of 3 + 2 = 5 seconds, the last two a night of 2 + 1 = 3.
    tables["PZBDayNight"] = R"([{"ID": 1, "Proportion": 3}, {"ID": 2, "Proportion": 2},
                                         {"ID": 3, "Proportion": 2}, {"ID": 4, "Proportion": 1}])";
    PlayerDataMgr::SetCurGuideRate(GuideStep::guideOver);
    GameEventSystem::OnDayOrRightChanage.Listen(listener, [this] { heard += Saved().isDayOrNight ? 'd' : 'n'; });
    DayClock::turned.Listen(listener, [this](bool day) { heard += day ? 'D' : 'N'; });
  }
  static DayData& Saved() { return GMData::Data().mDayData; }
  void Run(double seconds) { StateTest::Run(seconds, 50); }
};

TEST_F(DayClockTest, ADayGoesRound) {
  Make("Clock").Add<DayClock>();
  Run(0.1f);
  EXPECT_EQ(DayClock::Left(), 5);
  EXPECT_EQ(heard, "d"); // nothing begins, but everybody hears how it is
  using enum DayTimest;
  // Eight ticks are one whole round. Dusk shows when 2 seconds of the day are left, dawn when 1 of
  // the night is, and the turn itself already counts as the new phase.
  for (DayTimest expected : {daytime, daytime, dusk, dusk, night, night, dawn, daytime}) {
    Run(1.02f);
    EXPECT_EQ(DayTime(), expected) << DayClock::Left() << " left";
  }
  EXPECT_EQ(heard, "dnNdD");
  EXPECT_EQ(Saved().dayNum, 1);
}

TEST_F(DayClockTest, ItStandsStillWhileTheGuideLeadsAndWhenTheChapterIsLeft) {
  PlayerDataMgr::SetCurGuideRate(GuideStep::Build_lieren);
  auto& clock = Make("Clock").Add<DayClock>();
  Run(3);
  EXPECT_EQ(DayClock::Left(), 5);
  EXPECT_EQ(heard, "");
  PlayerDataMgr::SetCurGuideRate(GuideStep::guideOver);
  Run(1.1f);
  EXPECT_EQ(DayClock::Left(), 4);
  clock.SwitchMap();
  Run(3);
  EXPECT_EQ(DayClock::Left(), 4);
}

TEST_F(DayClockTest, ItGoesOnWhereItWasSaved) {
  // A night saved with nothing left is told of as it is, then turns at once, and the day number
  // goes up with the morning.
  Saved() = {.isDayOrNight = false, .dayCd = 0, .dayNum = 7};
  Make("Clock").Add<DayClock>();
  Run(0.1f);
  EXPECT_EQ(heard, "ndD"); // the night was over already
  EXPECT_EQ(Saved().dayNum, 8);
  EXPECT_EQ(DayClock::Left(), 5);
}

} // namespace
} // namespace Orbek
