// Whole raids on the first island, with the real content.
#include "tests/game/combat/raid_game.h"

namespace Orbek {
namespace {

struct Raid : RaidGame {};

TEST_F(Raid, GuardsHoldTheGateAndAChestIsLeft) {
  Put(Tower, {3, 0, 8}, 2, 2);
  game.Run(20s);
  Night();
  game.Run(1s);
  EXPECT_EQ(Saved().invadeState, State::beginInvade);
  EXPECT_FALSE(GMWall::Ins().OpenCloseFoors.Get());
  ASSERT_TRUE(game.RunUntil([&] { return Saved().invadeState == State::toDay; }));
  EXPECT_TRUE(MonsterController::Ins().doorIsHaveHp);
  EXPECT_EQ(Saved().InvadeBoNum, 2);
  EXPECT_FALSE(Saved().isWin);
  EXPECT_EQ(PlayerDataMgr::GetMonsterAwardBox().size(), 1u);
  EXPECT_EQ(GMWall::Ins().gateHp, GMWall::Ins().allHp);
}

TEST_F(Raid, WithoutDefenceTheLighthouseFallsAndTheyComeAgain) {
  BuildingBase& lighthouse = *BuildingMgr::Ins().m_LightHouseBuild;
  Put(Tower, {3, 0, 8}, 1, 0);
  Night();
  ASSERT_TRUE(game.RunUntil([&] { return !MonsterController::Ins().doorIsHaveHp; }));
  ASSERT_TRUE(game.RunUntil([&] { return lighthouse.g_CurrHP() < lighthouse.g_MaxHP(); })) << "they don't find the way";
  lighthouse.m_BuildInfoBase->SetCurrHP(1);
  ASSERT_TRUE(game.RunUntil([&] { return Saved().invadeState == State::toDay; }));
  EXPECT_TRUE(Saved().isWin);
  EXPECT_EQ(Saved().InvadeBoNum, 1);
  EXPECT_TRUE(PlayerDataMgr::GetMonsterAwardBox().empty());
  EXPECT_TRUE(MonsterController::Ins()._monsterAiList().empty());
}

} // namespace
} // namespace Orbek
