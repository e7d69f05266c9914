#include "game/spare/node_navigate.h"
#include "game/spare/simple_navigate.h"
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

TEST_F(Waypoints, AWayLeadsFromNodeToNode) {
  auto& nodes = Make("Nodes").Add<NodeNavigate>();
  for (float x : {0.f, 1.5f, 3.f, 4.5f, 9.f}) nodes.Object().AddChild("Node").transform.SetPosition({x, 0, 0});
  EXPECT_TRUE(nodes.GetMoveList(vec3(0), vec3(9)).empty());
  nodes.InitNodeArray();
  EXPECT_EQ(nodes.GetMoveList({0.2f, 0, 0}, {4.4f, 0, 0}).size(), 4u);
  EXPECT_EQ(nodes.GetMoveList({0.2f, 0, 0}, {9, 0, 0}).back().x, 4.5f) << "the last node is out of reach";
}

} // namespace
} // namespace Orbek
