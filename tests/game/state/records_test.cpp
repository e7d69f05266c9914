// Raids, cards and absences, as the saved game keeps them.
#include "engine/core/log.h"
#include "engine/platform/unbiased_clock.h"
#include "game/framework/math_tools.h"
#include "game/state/game_mgr.h"
#include "game/state/offline_mgr.h"
#include "game/tables/raid_tables.h"
#include "tests/game/state/state_test.h"

namespace Orbek {
namespace {

TEST_F(StateTest, AWaveIsCountedOnceItIsBeaten) {
  tables["MonsterInvasion_1"] = R"([{"boID": 1, "monsterType": [4, 2], "DamageRote": 1, "InvadeReadinessTime": 60},
    {"boID": 2, "monsterType": [4, 3, 0, 9, 5, 1, 4, 1], "DamageRote": 1.5, "intervalDay": 3}])";
  tables["Monsters_1"] = R"([{"ID": 4, "damage": 5}, {"ID": 5, "damage": 11}])";
  SeaRoverSave& raid = PlayerDataMgr::GetSeaRoverSave();
  PlayerDataMgr::SetMonsterInbreak(false, vec3());
  EXPECT_EQ(raid.InvadeBoNum, 2);
  PlayerDataMgr::SetMonsterInbreak(true, {3, 0, 4});
  EXPECT_EQ(raid.maxMonsterCount, 5);
  EXPECT_EQ(raid.atkCount, 22 + 16 + 7) << "each kind is cut to a whole number";
  EXPECT_EQ(raid.enemyCount.Get(4), 4);
  raid.isWin = true;
  PlayerDataMgr::SetMonsterInbreak(false, vec3());
  EXPECT_EQ(raid.InvadeBoNum, 2) << "the raiders won and come again";
  raid.InvadeBoNum = 40;
  EXPECT_EQ(PlayerDataMgr::GetCurMonsterInvasion().boID, 2) << "the last wave repeats";
  EXPECT_FALSE(PlayerDataMgr::GetGoldenSoldier(0)) << "his card isn't owned";
}

TEST_F(StateTest, TheFirstGainOfACardIsTheCard) {
  EXPECT_EQ(GMData::AddCard(1005, 3).Debris, 0);
  CardData& card = GMData::AddCard(1005, 3);
  EXPECT_EQ(card.Debris, 3);
  EXPECT_FALSE(GMData::RemoveCard(card, 4));
  EXPECT_TRUE(GMData::RemoveCard(card, 2));
  EXPECT_EQ(card.Debris, 1);
}

TEST_F(StateTest, TheMoreBedsTheFasterPeopleAreFound) {
  tables["AppConst"] = R"({"recPopNum": 5, "recPopCD": 60, "recPopTime": 10})";
  EXPECT_FLOAT_EQ(GameMgr::sea_time_pop_num(0), 0);
  EXPECT_FLOAT_EQ(GameMgr::sea_time_pop_num(5), 5 / 60.f);
  EXPECT_FLOAT_EQ(GameMgr::sea_time_pop_num(8), 8 / 90.f);
}

// Which window an absence asks for.
struct Absence : StateTest {
  std::string asked;
  Absence() {
    OfflineMgr::OnShortAbsence.Listen(world.Scene(), [this] { asked = "short"; });
    OfflineMgr::OnBackAfterLong.Listen(world.Scene(), [this] { asked = "long"; });
    tables["AppConst"] = R"({"EnterOffLineMgrTime": 3, "OffLineTimeHeigh": 10})";
    PlayerDataMgr::SetCurGuideRate(GuideStep::guideOver);
    PlayerDataMgr::data->S_OfflineTime = TimeHelp::Now();
  }
  std::string After(double minutes) {
    OfflineMgr::Ins().Init();
    asked.clear();
    OfflineMgr::Ins().OnLoseFocus();
    PlayerDataMgr::data->S_OfflineTime = PlayerDataMgr::data->S_OfflineTime.Plus(-60 * minutes);
    OfflineMgr::Ins().OnGetFocus();
    Run(0.2);
    return asked;
  }
};

TEST_F(Absence, ItsLengthDecidesWhatIsToldOfIt) {
  EXPECT_EQ(After(2.9), "");
  EXPECT_EQ(After(3.1), "short");
  EXPECT_EQ(After(10.1), "long");
  PlayerDataMgr::SetCurGuideRate(GuideStep::FirstSigninGame);
  EXPECT_EQ(After(60), "") << "the guide isn't over";
}

TEST_F(Absence, WhoLeavesAgainAtOnceLosesNoneOfIt) {
  DateTime& began = PlayerDataMgr::data->S_OfflineTime;
  began = TimeHelp::Now().Plus(-3600);
  OfflineMgr::Ins().OnLoseFocus(); // before the island is ready
  OfflineMgr::Ins().Init();
  EXPECT_EQ(std::exchange(asked, ""), "long");
  OfflineMgr::Ins().OnGetFocus();
  OfflineMgr::Ins().OnLoseFocus();
  OfflineMgr::Ins().OnGetFocus();
  Run(0.2);
  EXPECT_EQ(asked, "long");
}

TEST_F(Absence, AComputerThatSleepsIsAway) {
  auto& clock = Use<UnbiasedClock>();
  int64_t ticks = clock.sinceBoot();
  clock.sinceBoot = [&] { return ticks; };
  OfflineMgr::Ins().Init();
  Run(0.2);
  const DateTime left = TimeHelp::Now();
  asked.clear();
  ticks += 8 * 3600 * DateTime::Second; // between two frames
  Run(0.2);
  EXPECT_EQ(asked, "long");
  EXPECT_EQ(PlayerDataMgr::data->S_OfflineTime, left);
  OfflineMgr::Ins().OnLoseFocus(); // a timed save, while the present waits
  EXPECT_EQ(PlayerDataMgr::data->S_OfflineTime, left);
}

TEST_F(Absence, WhoTouchesNothingIsAwayToo) {
  OfflineMgr::Ins();
  Run(179, 50);
  EXPECT_EQ(asked, "");
  Run(2, 50);
  EXPECT_EQ(asked, "short");
}

} // namespace
} // namespace Orbek
