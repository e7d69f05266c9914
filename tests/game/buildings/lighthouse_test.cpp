// What one sees of the lighthouse's fire, and of who feeds it.
#include "game/buildings/lighthouse.h"
#include "game/state/global_function.h"
#include "game/villagers/ai_mode.h"
#include "tests/game/combat/raid_game.h"

namespace Orbek {
namespace {

struct Lighthouse : RaidGame {
  Lighthouse() {
    Raise(fire.g_BuildingBase(), 2);
    game.Run(2s);
  }
  float Flame() {
    const Model& small = *fire.m_MiniFire[1]->Get<Model>();
    EXPECT_TRUE(small.Object().Active());
    return small.fire * small.kindled;
  }
  LightHouseBuild& fire = *BuildingMgr::Ins().m_LightHouseBuildInfo;
};

TEST_F(Lighthouse, EveryLoadMakesTheSmallFireGrow) {
  for (const bool day : {true, false}) { // by night more is wanted
    Day() = {day, 100, 1};
    game.Run(0.1s);
    const float before = Flame();
    fire.AddMat(1);
    game.Run(0.1s);
    EXPECT_GT(Flame(), before) << (day ? "after the upgrade" : "after nightfall");
  }
}

TEST_F(Lighthouse, TheKeepersBackIsEmptyAfterHisLastLoad) {
  GlobalFunction::AddProp(fire.g_NeedMatID(), 100);
  ASSERT_TRUE(fire.AddMonskey());
  const AIFSMControl& keeper = *fire.g_BuildingBase()._MonkeyGarr.at(0);
  ASSERT_TRUE(game.RunUntil([&] { return !keeper.AIModeControl->Load->model.empty(); }));
  ASSERT_TRUE(game.RunUntil([&] { return fire.g_NeedMatNum() <= 0; }));
  EXPECT_EQ(keeper.AIModeControl->Load->model, "");
}

TEST_F(Lighthouse, ABuildingThatHasSteppedAsideStaysThereWhenItGrows) {
  fire.StepAside(true);
  game.Run(1s);
  Raise(fire.g_BuildingBase(), 3);
  game.Run(1s);
  EXPECT_EQ(fire.m_BuildModelParent->transform.LocalScale().x, 0);
}

} // namespace
} // namespace Orbek
