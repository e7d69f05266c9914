// A newcomer plays the real game: the guide, the first nights, the first raids.
#include "engine/platform/publishing.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/put_building.h"
#include "game/framework/game_event_system.h"
#include "game/framework/input_test_mgr.h"
#include "game/framework/language_mgr.h"
#include "game/guide/guide_mgr.h"
#include "game/rewards/treasure_box.h"
#include "game/start/chapter_scene.h"
#include "game/start/jump_scene_panel.h"
#include "game/state/player_data_mgr.h"
#include "game/villagers/ai_mgr.h"
#include "tests/game/player/player.h"
#include "texts/129.h"

namespace Orbek {
namespace {

struct Newcomer : testing::Test {
  Newcomer() {
    game.Start([](World&) { InputTestMgr::isCloseGuide = false; });
    EXPECT_TRUE(game.RunUntil(InChapter));
  }
  Game game{Game::NotYet};
};

TEST_F(Newcomer, TheGuideGoesOnWhereverTheGameWasStopped) {
  Player player(game, 3);
  for (int visit = 0; visit < 30 && PlayerDataMgr::IsOnGuide(); ++visit) {
    player.Play(11 + visit % 5);
    player.ComeBack(20);
  }
  EXPECT_FALSE(PlayerDataMgr::IsOnGuide());
  game.Run(3s);
  for (int kind : {1003, 1019, 1020}) {
    const auto& all = BuildingMgr::Ins().OfID(kind);
    ASSERT_EQ(all.size(), 1) << kind;
    EXPECT_EQ(all[0]->_MonkeyGarr.size(), 1) << kind;
  }
}

// Four come along, and two land to work at the kiln and the bonfire, however often the game is closed before they have
// a job. Others come by themselves, as everywhere, and may take one.
TEST_F(GameTest, TheGuideOfTheSnowIslandGoesOnToo) {
  InputTestMgr::isCloseGuide = false;
  game.Show<JumpScenePanel>({.chapterID = 2});
  ASSERT_TRUE(game.RunUntil([] { return PlayerDataMgr::CurChapterID() == 2 && InChapter(); }));
  size_t others = 0;
  const Span ears;
  GameEventSystem::OnNews.Listen(
      ears, [&](const std::string& news) { others += news == LanguageMgr::GetNewTranstion(texts::t129::landed); });
  Player player(game, 3);
  for (int visit = 0; visit < 30 && PlayerDataMgr::IsOnGuide(); ++visit) {
    player.Play(8 + visit % 5);
    player.ComeBack(20);
  }
  EXPECT_FALSE(PlayerDataMgr::IsOnGuide());
  game.Run(20s); // the last one walks up from the beach
  EXPECT_GE(AIMgr::Ins()._AllAI.size(), 4 + 2);
  EXPECT_LE(AIMgr::Ins()._AllAI.size(), 4 + 2 + others);
}

TEST_F(GameTest, TheFirstCrateIsOpenedWithTheGuide) {
  PlayerDataMgr::GetGuideRateDic()[int(GuideStep::Guide_treasureBox)] = false;
  PutBuilding& boat = *BuildingMgr::Ins().m_BoatBuild;
  boat.m_BuildSave->m_BuildLv = 2;
  Player player(game, 1);
  player.Play(3);
  EXPECT_FALSE(PlayerDataMgr::GetStoreSave().unlockBox);
  boat.m_BuildSave->m_IsFillEndurance = false; // work on the next level has begun
  player.Play(25);
  EXPECT_TRUE(PlayerDataMgr::GetStoreSave().unlockBox);
  EXPECT_TRUE(PlayerDataMgr::CheckGuideRate(GuideStep::Guide_treasureBox));
  EXPECT_NE(NormalBox::Now(), NormalBox::Free);
  EXPECT_FALSE(GuideMgr::Leads());
}

TEST_F(Newcomer, TheFirstHourNeverStandsStill) {
  Player player(game, 1);
  player.Play(3600);
  for (const char* moment : {"Boat is at level 2", "Watchtower stands", "RAID WON", "OPENS THE CHEST OF A PAGE"})
    EXPECT_TRUE(player.Happened(moment)) << moment;
  EXPECT_LT(player.LongestWait(), 5 * 60);
  for (const char* step : {"Guide_Logging_Build", "Logging_Tick", "Cafeteria_UI", "Field_UI_Plus"})
    EXPECT_EQ(Use<Publishing>().sent.Get(step), 1) << step;
}

} // namespace
} // namespace Orbek
