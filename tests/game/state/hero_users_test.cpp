/*
 * Checks that a hero's one place goes to the villager who took it. That villager may still use the
 * hero, another may not until the first is removed.
 */
#include "engine/platform/script.h"
#include "game/state/game_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/villagers/ai_mgr.h"
#include "tests/game/game_test.h"

namespace Orbek {
namespace {

TEST_F(GameTest, AHeroHasRoomForOneVillager) {
  constexpr int Baker = 1004;
  ScriptCommand::Play("settle", "2");
  // The test needs two villagers, and the newcomers take a while to appear.
  ASSERT_TRUE(game.RunUntil([] { return AIMgr::Ins()._AllAI.size() > 1; }));
  AIFSMControl &first = *AIMgr::Ins()._AllAI[0], &second = *AIMgr::Ins()._AllAI[1];
  EXPECT_FALSE(GameMgr::IsNpcUseNum(Baker, first)); // the player hasn't met him
  GMData::AddCard(Baker);
  EXPECT_TRUE(GameMgr::IsNpcUseNum(Baker, first));
  GameMgr::UseNpcNum(Baker, first);
  EXPECT_TRUE(GameMgr::IsNpcUseNum(Baker, first));
  EXPECT_FALSE(GameMgr::IsNpcUseNum(Baker, second));
  AIMgr::Ins().RoomChangeDestroyMsg(first);
  EXPECT_TRUE(GameMgr::IsNpcUseNum(Baker, second));
}

} // namespace
} // namespace Orbek
