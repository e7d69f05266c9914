/*
 * Sets cooldowns, lets time pass by ticks, by a moved clock or by both, and checks what is left of
 * them. The clock and the time zone belong to the fixture, so a test can play an absence, a
 * restart or a journey by changing them and then calling Init, OnFocus or TakeOffAbsence. Daily
 * counters and stamina hang on the same passing of time and are checked along with it.
 */
#include "game/state/adv_buff.h"
#include "game/state/cd_mgr.h"
#include "game/state/cooldown_names.h"
#include "tests/game/state/state_test.h"

namespace Orbek {
namespace {

TEST_F(StateTest, TimeAwayCountsOnceAndOnlyWhereItShould) {
  CDMgr::Add_AllCD("search", 30);
  CDMgr::Add_AllCD("stays", 30, true, false);
  // The third argument decides whether time away counts: after 10 seconds "search" is down to 20,
  // while "job" keeps its 30. The fourth shows at the end of the test: with false, the item stays
  // on at 0 when it has run out.
  CDMgr::Add_AllCD("job", 30, false);
  CDMgr::LeaveChapter();
  now = now.Plus(10);
  CDMgr::Ins().Init();
  EXPECT_EQ(CDMgr::Get_AllCD("search"), 20);
  EXPECT_EQ(CDMgr::Get_AllCD("job"), 30);

  Run(5.05, 20);
  // The ticks have taken 5 off the 20 already, and the clock now moves by the same 5 seconds.
  // Counted twice, they would leave 10.
  now = now.Plus(5);
  EXPECT_EQ(CDMgr::Get_AllCD("search"), 15);
  CDMgr::LeaveChapter();
  CDMgr::Of().TakeOffAbsence();
  EXPECT_EQ(CDMgr::Get_AllCD("search"), 15) << "what ran on while the chapter was played isn't taken off again";

  now = now.Plus(-40); // a clock that is set back is time away, too
  CDMgr::Of().TakeOffAbsence();
  EXPECT_FALSE(CDMgr::GetCDItem("search"));
  ASSERT_TRUE(CDMgr::GetCDItem("stays"));
  EXPECT_EQ(CDMgr::Get_AllCD("stays"), 0);
}

// In the background, or while a window stops the game, nothing ticks. That time counts as after a restart, once.
TEST_F(StateTest, CooldownsGoOnWhileNothingTicks) {
  // Here a step of stamina is one for 300 seconds, and the cap of 30 is far enough away not to cut
  // the counts below.
  tables["PZB_PlayOnHook"] = R"([{"ID": 2, "cd": 30, "time": [300, 1]}])";
  CDMgr::Ins().Init();
  CDAllMgr::Ins().Init();
  for (float length : {700.f, 2000.f}) CDMgr::Add_AllCD(std::to_string(int(length)), length);
  CDMgr::Add_AllCD("job", 2000, false);
  const std::string& song = AdvBuff::GetAdvCDId(1, AdvType::regular);
  CDMgr::Add_AllCD(song, 2000);
  CDAllMgr::Add_AllCD("trip", 2000);
  // 900 seconds are longer than the cooldown of 700, which ends, and leave 1100 of the one of
  // 2000.
  now = now.Plus(900);
  Run(1.05, 20);
  EXPECT_EQ(CDMgr::Get_AllCD("700"), 0);
  EXPECT_EQ(CDMgr::Get_AllCD("2000"), 1100);
  EXPECT_EQ(CDMgr::Get_AllCD("job"), 2000);
  EXPECT_EQ(CDMgr::Get_AllCD(song), 2000) << "nobody has heard it meanwhile";
  EXPECT_EQ(CDAllMgr::Get_AllCD("trip"), 1100);
  EXPECT_EQ(PlayerDataMgr::data->gameLevelData.levelVit, 5 + 2) << "stamina, too";

  now = now.Plus(900); // and he leaves again before the next tick
  // Losing focus settles the 900 seconds, so the restart has just 300 left to count. Together they
  // use up the 1100 of "2000" and "trip", while the song loses only the 300 and comes to 1700.
  CDMgr::Ins().OnFocus(false);
  CDAllMgr::Ins().OnFocus(false);
  now = now.Plus(300);
  CDMgr::Ins().Init(); // a restart
  CDAllMgr::Ins().Init();
  EXPECT_FALSE(CDMgr::GetCDItem("2000"));
  EXPECT_EQ(CDMgr::Get_AllCD(song), 1700) << "only a closed game ends it";
  EXPECT_FALSE(CDAllMgr::GetCDItem("trip"));
  EXPECT_EQ(PlayerDataMgr::data->gameLevelData.levelVit, 5 + 6);
}

// The end of summer time, or a flight: once while it is played, once while it is closed.
TEST_F(StateTest, AnotherLocalTimeIsNoAbsence) {
  const std::string& song = AdvBuff::GetAdvCDId(1, AdvType::regular);
  CDMgr::Ins().Init();
  CDAllMgr::Ins().Init();
  CDMgr::Add_AllCD(song, 8000);
  CDAllMgr::Add_AllCD("trip", 8000);
  for (const int hours : {-1, 10}) {
    const auto travel = [&] {
      // Zone and local time move together, so no real time passes. Taken for an absence, the ten
      // hours would end both cooldowns of 8000 seconds.
      zone += hours * 3600;
      now = now.Plus(hours * 3600.0);
    };
    travel();
    Run(1.05, 20);
    CDMgr::Ins().OnFocus(false);
    CDAllMgr::Ins().OnFocus(false);
    travel();
    CDMgr::Of().TakeOffAbsence();
    CDMgr::Of().TakeOffAbsence();
  }
  // Only the one second ticked in each of the two rounds is gone.
  EXPECT_EQ(CDMgr::Get_AllCD(song), 7998);
  EXPECT_EQ(CDAllMgr::Get_AllCD("trip"), 7998);
}

TEST_F(StateTest, AReplacedCooldownKeepsItsFullLength) {
  // A shorter replacement changes what is left but not the full length: 20 and 5 more make 25, of
  // 60.
  CDMgr::Set_CDReplace("tree", 60);
  CDMgr::Set_CDReplace("tree", 20);
  CDMgr::Add_AllCDLength("tree", 5);
  EXPECT_EQ(CDMgr::Get_AllCD("tree"), 25);
  EXPECT_EQ(CDMgr::GetCDItem("tree")->max_CD, 60);
  EXPECT_EQ(CDMgr::GetCdText(59), "00:59");
  EXPECT_EQ(CDMgr::GetCdText(-1), "00:00");
  // 3700 seconds are 1 hour, 1 minute and 40 seconds. The short text drops the hour.
  CDMgr::Set_CDReplace("tree", 3700);
  EXPECT_EQ(CDMgr::OnCdText("tree"), "01:40");
  EXPECT_EQ(CDMgr::GetTextHours("tree"), "01:01:40");
}

TEST_F(StateTest, ANewDayRenewsTheDailyCountersHoweverItIsNoticed) {
  AyDataInfo& island = GMData::Data();
  int& videos = PlayerDataMgr::data->gameLevelData.adNum;
  const auto use = [&] { island.curDaySearchPopNum = island.mPTJob = island.mPTAdvJob = videos = 3; };
  const auto renewed = [&] { return island.curDaySearchPopNum + island.mPTJob + island.mPTAdvJob + videos == 0; };
  zone = 8 * 3600; // the local midnight counts
  use();
  CDMgr::Ins().Init();
  CDAllMgr::Ins().Init();
  EXPECT_FALSE(renewed());
  // The second date has the same day of the month as the first, and the third also the same month,
  // so comparing less than the whole date would miss a new day.
  for (const DateTime later : {DateTime::At(2026, 3, 6), DateTime::At(2026, 4, 6), DateTime::At(2027, 4, 6)}) {
    use();
    now = later;
    Run(1.1, 20);
    EXPECT_TRUE(renewed());
  }
  use();
  now = DateTime::At(2027, 4, 7); // midnight passes while the game stands still
  CDMgr::Ins().OnFocus(false);
  CDAllMgr::Ins().OnFocus(false);
  EXPECT_TRUE(renewed());
}

TEST_F(StateTest, StaminaComesBackUpToItsCap) {
  tables["PZB_PlayOnHook"] = R"([{"ID": 2, "cd": 6, "time": [30, 2]}])";
  const int& stamina = PlayerDataMgr::data->gameLevelData.levelVit;
  CDAllMgr::Ins().Init();
  Run(30.5, 20);
  EXPECT_EQ(stamina, 5);
  // The step is due just after 30 seconds: nothing has come at 30.5, and the next second brings 2.
  Run(1, 20);
  EXPECT_EQ(stamina, 7) << "one step may go beyond it";
  EXPECT_EQ(CDAllMgr::Get_AllCD(NextStamina), 30);
  Run(40, 20);
  EXPECT_EQ(stamina, 7);
}

} // namespace
} // namespace Orbek
