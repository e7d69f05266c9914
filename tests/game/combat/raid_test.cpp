// Whole raids on the first island, with the real content.
#include "game/combat/monster_box_award.h"
#include "game/state/global_function.h"
#include "game/state/static_value.h"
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

// ---- whatever happens, whenever it happens ----

struct RaidFaults : RaidGame, testing::WithParamInterface<std::tuple<const char*, const char*>> {
  size_t Raiders() { return MonsterController::Ins()._monsterAiList().size(); }
  void Reach(std::string_view phase) {
    Night();
    if (phase == "countdown") return void(Day() = {true, 40, Day().dayNum});
    ASSERT_TRUE(game.RunUntil([&] { return Raiders() >= 2; }));
    if (phase == "landing") return;
    ASSERT_TRUE(game.RunUntil([&] { return Saved().curCreateCount == Saved().maxMonsterCount; }));
    if (phase == "fight") return;
    if (phase == "lost")
      BuildingMgr::Ins().m_LightHouseBuild->m_BuildInfoBase->SetCurrHP(0), GMWall::Ins().Injured(9999);
    if (phase == "won")
      for (const auto& raider : std::vector(MonsterController::Ins()._monsterAiList()))
        raider->Wounded(raider->Object(), 9999, false);
    game.Run(0.5s);
  }
  void Happen(std::string_view event) {
    if (event == "daybreak") Day() = {true, 300, Day().dayNum + 1};
    if (event == "reload") game.Restart(), Settle();
    if (event == "voyage") Sail(2), Sail(1);
    if (event == "offline") { // its window holds the time
      const Span window;
      game.GetWorld().clock.Pause(window);
      game.Run(20s);
      game.GetWorld().clock.Resume(window);
    }
    MonsterController::Ins().Init();
  }
};

TEST_P(RaidFaults, NothingIsDoubledAndNobodyStays) {
  const auto [phase, event] = GetParam();
  Put(Tower, {3, 0, 8}, 3, 2);
  game.Run(15s);
  Reach(phase);
  Happen(event);
  // The night goes on, and a day comes.
  if (!Day().isDayOrNight || Day().dayCd < 60) Day() = {false, 110, Day().dayNum};
  game.Run(100s);
  Day() = {true, 300, Day().dayNum + 1};
  game.Run(20s);
  EXPECT_EQ(Raiders(), 0u) << "somebody is left on the beach";
  EXPECT_TRUE(PlayerDataMgr::GetMonsterList().empty());
  EXPECT_EQ(Saved().invadeState, State::toDay);
  EXPECT_LE(Saved().InvadeBoNum, 2);
  EXPECT_EQ(GMWall::Ins().gateHp, GMWall::Ins().allHp);

  const auto boxes = World::Get().Persistent().GetAllBelow<MonsterBoxAward>();
  ASSERT_EQ(boxes.size(), PlayerDataMgr::GetMonsterAwardBox().size());
  ASSERT_LE(boxes.size(), 1u);
  if (boxes.empty()) return;
  const int gold = GlobalFunction::GetProp(StaticValue::GlobPropID);
  const int holds = boxes[0]->awardSave().awards.Get(StaticValue::GlobPropID);
  const Ref<MonsterBoxAward> box = boxes[0];
  box->ReceiveAward(false);
  if (box) box->ReceiveAward(true);
  EXPECT_EQ(GlobalFunction::GetProp(StaticValue::GlobPropID), gold + holds) << "paid twice";
}
INSTANTIATE_TEST_SUITE_P(All, RaidFaults,
                         testing::Combine(testing::Values("countdown", "landing", "fight", "lost", "won"),
                                          testing::Values("daybreak", "reload", "voyage", "offline")),
                         [](const auto& which) {
                           return std::string(std::get<0>(which.param)) + "_" + std::get<1>(which.param);
                         });

} // namespace
} // namespace Orbek
