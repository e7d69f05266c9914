// Whole raids on the first island, with the real content.
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/put_building.h"
#include "game/combat/defense_tower.h"
#include "game/combat/monster_ai_invade.h"
#include "game/combat/monster_controller.h"
#include "game/scene/gm_wall.h"
#include "game/state/player_data_mgr.h"
#include "game/villagers/ai_fsm_control.h"
#include "tests/game/game_test.h"

namespace Orbek {
namespace {

using State = InvadeState_SeaRover;

struct Raid : GameTest {
  Raid() {
    PlayerDataMgr::SetCurGuideRate(GuideStep::guideOver);
    PlayerDataMgr::GetGuideRateDic()[int(GuideStep::Build_Tower)] = true;
    game.Run(2s);
    auto& all = BuildingMgr::Ins();
    all.CreatBuild(1012);
    all.m_CurrOperation->SetCreatPos({3, 0, 8});
    tower = all.m_CurrOperation;
    game.Run(0.1s);
    EXPECT_TRUE(all.Affirem());
    tower->QuickCreatComplete();
    MonsterController::Ins().Init();
  }
  void Guards(int count) {
    for (; count > 0; --count) {
      auto& guard = game.GetWorld().Scene().AddChild("Guard").Add<AIFSMControl>();
      tower->AddGarrAI(guard);
      tower->m_BuildInfoBase->MsgAIBuildEnter(guard);
    }
  }
  DayData& Day() { return GMData::Data().mDayData; }
  SeaRoverSave& Saved() { return PlayerDataMgr::GetSeaRoverSave(); }
  // The last minute before nightfall, then the night.
  void Night() {
    Day() = {true, 50, 1};
    game.Run(0.1s);
    Day() = {false, 120, 1};
  }
  Ref<BuildingBase> tower;
};

TEST_F(Raid, GuardsHoldTheGateAndAChestIsLeft) {
  Guards(2);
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
