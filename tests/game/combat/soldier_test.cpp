// Soldiers who are sent away, and called back.
#include "game/combat/soldier_ai.h"
#include "game/combat/soldier_camp_build.h"
#include "tests/game/combat/raid_game.h"

namespace Orbek {
namespace {

// One serves, and is far from the door just now.
struct Soldier : RaidGame {
  Soldier() {
    camp = Put(Barracks, {4, 0, 2}, 1, 1).m_BuildInfoBase;
    EXPECT_TRUE(game.RunUntil([&] { return !Squad().empty(); }));
    game.Run(1s);
    soldier = Squad().at(0);
    villager = soldier->_chrAI;
    soldier->Where().SetPosition({-4, 0, 6});
  }
  const std::vector<Ref<SoldierAi>>& Squad() { return camp->Get<SoldierCamp_build>()->SoldierAis(); }
  bool Seen() { return villager->aiMode_Obj->ActiveSelf(); }
  void ExpectHimToChangeAtTheDoor() {
    game.Run(1s);
    ASSERT_TRUE(soldier) << "he is still on his way";
    EXPECT_FALSE(Seen());
    ASSERT_TRUE(game.RunUntil([&] { return !soldier; }));
    game.Run(0.1s);
    EXPECT_TRUE(Seen());
    EXPECT_LT(glm::distance(villager->Where().Position(), camp->Get<SoldierCamp_build>()->Door()), 1);
  }
  Ref<BuildInfoBase> camp;
  Ref<SoldierAi> soldier;
  Ref<AIFSMControl> villager;
};

TEST_F(Soldier, WhoIsDismissedGoesBackToTheDoor) {
  camp->ReomveMonskey();
  EXPECT_EQ(camp->g_CurrMonkeyNum(), 0);
  ExpectHimToChangeAtTheDoor();
}

TEST_F(Soldier, OnHisWayHeIsTheFirstToBeAskedAgain) {
  camp->ReomveMonskey();
  game.Run(1s);
  ASSERT_TRUE(camp->AddMonskey());
  game.Run(10s);
  EXPECT_EQ(camp->g_CurrMonkeyNum(), 1);
  ASSERT_EQ(Squad().size(), 1u);
  EXPECT_TRUE(soldier && Squad()[0] == soldier);
  EXPECT_EQ(MonsterController::Ins().Defenders().size(), 1u);
  EXPECT_FALSE(Seen());
}

TEST_F(Soldier, WhoIsGivenOtherWorkOnHisWayChangesFirst) {
  BuildingBase& tower = Put(Tower, {-6, 0, 0}, 1, 0);
  camp->ReomveMonskey();
  villager->SetDispatchAI(tower.g_OnlyID());
  ASSERT_TRUE(camp->AddMonskey());
  EXPECT_FALSE(camp->g_BuildingBase()._MonkeyGarr.at(0) == villager);
  ExpectHimToChangeAtTheDoor();
  EXPECT_TRUE(game.RunUntil([&] { return !Seen(); }));
  EXPECT_EQ(villager->WorkBuilding(), &tower);
}

TEST_F(Soldier, HeStaysDismissedWhenTheGameIsClosedOnHisWay) {
  const BuildFunType kind = villager->BuildType();
  camp->ReomveMonskey();
  game.Run(1s);
  game.Restart();
  game.Run(15s);
  EXPECT_TRUE(BuildingMgr::Ins().OfKind(kind).at(0)->_MonkeyGarr.empty());
  EXPECT_TRUE(MonsterController::Ins().Defenders().empty());
}

TEST_F(Soldier, NobodyIsLeftOnTheWayToABarracksThatIsGone) {
  camp->ReomveMonskey();
  camp->g_BuildingBase().DestroyBuild();
  game.Run(0.1s);
  EXPECT_FALSE(soldier);
  EXPECT_TRUE(Seen());
}

TEST_F(Soldier, WhoDiesOnHisWayIsGone) {
  camp->ReomveMonskey();
  villager->Wish(FSMStateType::Death, DeathType::healing);
  game.Run(0.1s);
  EXPECT_FALSE(soldier);
  EXPECT_TRUE(game.RunUntil([&] { return !villager; }));
}

TEST_F(Soldier, InARaidHeLeavesTheFightAndReturnsToIt) {
  Put(Tower, {-6, 0, 0}, 1, 0);
  Night();
  const auto struck = [&] { return soldier && MonsterController::Ins().Attackers(*soldier) > 0; };
  ASSERT_TRUE(game.RunUntil([] { return PlayerDataMgr::IsInvade(); }));
  GMWall::Ins().Injured(GMWall::Ins().allHp);
  ASSERT_TRUE(soldier);
  ASSERT_TRUE(game.RunUntil(struck));
  camp->ReomveMonskey();
  const int hp = soldier->AiInfo.curHp;
  game.Run(1s);
  ASSERT_TRUE(soldier);
  EXPECT_FALSE(struck());
  EXPECT_EQ(soldier->AiInfo.curHp, hp);
  ASSERT_TRUE(camp->AddMonskey());
  ASSERT_TRUE(game.RunUntil(struck));
  camp->ReomveMonskey();
  ExpectHimToChangeAtTheDoor();
}

} // namespace
} // namespace Orbek
