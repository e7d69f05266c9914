#include "engine/input/input.h"
#include "engine/world/camera.h"
#include "game/devtools/test_movers.h"
#include "game/devtools/test_overlays.h"
#include "game/start/game_command.h"
#include "tests/game/game_test.h"

namespace Orbek {
namespace {

struct Trials : GameTest {
  Trials() {
    ScriptCommand::Play("scene", "Trials");
    game.RunUntil([this] { return Find<TestScamera>() != nullptr; });
  }
  template <class T> T* Find() { return game.GetWorld().Scene().GetBelow<T>(); }
};

TEST_F(Trials, TheWalkerGoesHisWayAndHeedsTheKeys) {
  const Transform& walker = Find<TeseSimpleNavigateMove>()->Where();
  const auto walksAfter = [&](const char* key) {
    Use<Input>().ReportKey(key);
    game.Run(0.1s);
    const vec3 before = walker.Position();
    game.Run(0.5s);
    return walker.Position() != before;
  };
  EXPECT_FALSE(walksAfter("A"));
  EXPECT_TRUE(walksAfter("B"));
  for (const vec3 point : {vec3(0, 0, 3), vec3(3, 0, 3), vec3(0, 0, 9), vec3(0.5f, 0, 17)})
    ASSERT_TRUE(game.RunUntil([&] { return glm::distance(walker.Position(), point) < 0.2f; }));
  EXPECT_FALSE(walksAfter("C"));
  EXPECT_FALSE(walksAfter("B")) << "the way is forgotten";
}

TEST_F(Trials, ThePadTurnsTheCamera) {
  TestScamera& pad = *Find<TestScamera>();
  const Camera& camera = *Camera::Main();
  game.Run(1s);
  game.Tap(pad.Model04Btn->Object());
  EXPECT_TRUE(camera.orthographic);
  EXPECT_NEAR(camera.Where().Forward().y, -std::sin(glm::radians(60.f)), 1e-3f);
  pad.m_Select->Set(1);
  pad.m_Select->Set(0);
  EXPECT_FALSE(camera.orthographic);
  pad.m_X->Set("30");
  pad.m_Y->Set("no number");
  game.Tap(pad.m_Affirm->Object());
  EXPECT_LT(glm::distance(camera.Where().Forward(), vec3(0, -0.5f, 0.866f)), 1e-3f);
}

} // namespace
} // namespace Orbek
