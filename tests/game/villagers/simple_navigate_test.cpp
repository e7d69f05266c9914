#include "game/villagers/simple_navigate.h"
#include "tests/engine/in_world.h"
#include "tests/precompiled.h"

namespace Orbek {
namespace {

struct Waypoints : InWorld {
  SceneObject& object = Make("Cart");
  SimpleNavigate& legs = object.Add<SimpleNavigate>();
  SimpleMoveBase& mover = object.Add<SimpleMoveBase>();
  std::string done;
};

TEST_F(Waypoints, ATimedWayTakesItsTimeAndActionsOutlastNewCommands) {
  object.transform.SetPosition({0, 0, -1});
  mover.MoveToTargetByTime(std::vector<vec3>{{0, 0, 0}, {3, 0, 0}, {3, 0, 4}}, 8, [&] { done += "a"; });
  Run(4);
  EXPECT_NEAR(object.transform.Position().x, 3, 0.1f);
  EXPECT_EQ(done, "");
  mover.Stop();
  Run(1);
  mover.MoveToTarget(vec3(4, 0, 0), [&] { done += "b"; });
  Run(3);
  EXPECT_EQ(done, "ab");
  EXPECT_FALSE(legs.Move({})) << "a way without points leads nowhere";
}

} // namespace
} // namespace Orbek
