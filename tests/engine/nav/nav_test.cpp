// Walking: ground that changes, paths round what stands there, and crowds.
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/nav/nav.h"
#include "tests/engine/in_world.h"

namespace ember {
namespace {

struct NavTest : InWorld {
  Navigation& navigation = Use<Navigation>();

  // An island in the sea, 20 by 20, with its middle at 0.
  NavTest() { SetIsland(10); }
  // The area given to SetGround reaches 5 units past the shore on each side, so a belt of sea
  // cells lies round the land: half 10 gives an area from -15 to 15 with ground where both
  // coordinates are within 10. The point's y is the world's z. It may be called again in the
  // middle of a test.
  void SetIsland(float half) {
    navigation.SetGround({vec2(-half - 5), vec2(half + 5)},
                         [=](vec2 point) { return std::abs(point.x) < half && std::abs(point.y) < half; });
  }
  // The size is the full extent round the position: 9 long at z -5.5 covers z from -10 to -1.
  Obstacle& AddBox(vec3 at, vec3 size) {
    SceneObject& object = world.Scene().AddChild("box");
    object.transform.SetPosition(at);
    auto& obstacle = object.Add<Obstacle>();
    obstacle.size = size;
    obstacle.SetEnabled(false); // stamped anew at once, not with the next frame
    obstacle.SetEnabled(true);
    return obstacle;
  }
  Agent& AddAgent(vec3 at) {
    SceneObject& object = world.Scene().AddChild("walker");
    object.transform.SetPosition(at);
    return object.Add<Agent>();
  }
  static float Distance(const Agent& agent, vec3 to) { return glm::distance(agent.Where().Position(), to); }
};

// This uses InWorld and not NavTest, whose constructor would lay the ground. ElementsAre with one
// matcher also demands that the second of frames after the refusal adds no further line to the
// log.
TEST_F(InWorld, AWalkerWithoutAnyGroundStandsStillAndSaysSoOnce) {
  std::vector<std::string> log;
  const LogListener listener([&](const LogLine& line) { log.push_back(line.text); });
  Agent& walker = Make("Lost").Add<Agent>();
  EXPECT_FALSE(walker.SetDestination({1, 0, 0}));
  Run(1);
  EXPECT_EQ(walker.Where().Position(), vec3(0));
  EXPECT_THAT(log, testing::ElementsAre(testing::HasSubstr("Lost: an Agent needs ground")));
}

TEST_F(NavTest, AWalkerStopsAtAWallThatClosesAndGoesOnWhenItOpens) {
  // A wall across the island with a door in its middle.
  AddBox({0, 0, -5.5f}, {0.5f, 1, 9});
  // The two boxes cover z from -10 to -1 and from 1 to 10, so the gap between them is exactly as
  // wide as the door of size 2 set in below.
  AddBox({0, 0, 5.5f}, {0.5f, 1, 9});
  Agent& walker = AddAgent({-5, 0, 0});
  const vec3 goal(5, 0, 0);
  ASSERT_TRUE(walker.SetDestination(goal));
  EXPECT_EQ(walker.PathKind(), Way::Kind::Complete);
  Run(0.5);
  SceneObject& door = AddBox({0, 0, 0}, {0.5f, 1, 2}).Object();
  // No frame has passed since the door was added, so the ground itself must already be closed
  // here, before the walker takes notice.
  EXPECT_FALSE(navigation.CanReach(walker.Where().Position(), goal));
  Run(5);
  EXPECT_EQ(walker.PathKind(), Way::Kind::Partial);
  // The wall's near face is at x -0.25. The walker has to stop before it but within 0.75 of it,
  // which shows that it went on along the partial path instead of standing still where the door
  // caught it.
  EXPECT_LT(walker.Where().Position().x, -0.25f);
  EXPECT_GT(walker.Where().Position().x, -1);
  // There is no second SetDestination: the walker must have kept its goal while blocked and must
  // find the complete path by itself.
  door.SetActive(false);
  Run(5);
  EXPECT_LE(Distance(walker, goal), walker.stoppingDistance);
  EXPECT_FALSE(walker.HasPath());
}

TEST_F(NavTest, ADetourIsGivenUpWhenTheWayOpens) {
  Obstacle& wall = AddBox({0, 0, 0}, {0.5f, 1, 16});
  Agent& walker = AddAgent({-3, 0, 0});
  ASSERT_TRUE(walker.SetDestination({3, 0, 0}));
  Run(0.2);
  // The wall covers z from -8 to 8, so the first corner of the detour lies near one of its ends,
  // whichever side is taken.
  EXPECT_GT(std::abs(walker.NextCorner().z), 7);
  wall.SetEnabled(false);
  Run(0.1);
  // With the wall gone nothing stands between walker and goal, so the next corner is the goal
  // itself, again without a new SetDestination.
  EXPECT_EQ(walker.NextCorner(), vec3(3, 0, 0));
}

TEST_F(NavTest, AGoalInsideAHouseIsReachedAtItsEdge) {
  AddBox({0, 0, 0}, {3, 2, 3});
  Agent& walker = AddAgent({-6, 0, 1});
  // CanReach judges the very point, which lies under the box, while SetDestination below accepts
  // it and leads to ground nearby.
  EXPECT_FALSE(navigation.CanReach({-6, 0, 1}, {0, 0, 0}));
  ASSERT_TRUE(walker.SetDestination({0, 0, 0}));
  Run(5);
  const vec3 at = walker.Where().Position();
  // The house reaches 1.5 from its middle to each side. The larger of the two offsets measures the
  // distance to a square, and 2.1 leaves 0.6 for the walker to stop short of the wall.
  EXPECT_LT(std::max(std::abs(at.x), std::abs(at.z)), 2.1f);
  EXPECT_TRUE(navigation.IsWalkable(at));
}

TEST_F(NavTest, TheSeaIsNotForWalking) {
  Agent& walker = AddAgent({0, 0, 0});
  // The shore is at 10. A Warp to a point 2 units out is refused and must leave the walker where
  // it was.
  EXPECT_FALSE(walker.Warp({12, 0, 0}));
  EXPECT_EQ(walker.Where().Position(), vec3(0));
  EXPECT_FALSE(walker.SetDestination({13, 0, 0}));
  EXPECT_TRUE(walker.SetDestination({11, 0, 0})); // the shore is near
  // The nearest ground is 3 units away, beyond the 2 allowed; with 5 allowed it is found straight
  // across at x 10, with z unchanged.
  EXPECT_FALSE(navigation.Nearest({13, 0, 0}, 2));
  EXPECT_NEAR(navigation.Nearest({13, 0, 1.1f}, 5)->x, 10, 0.01f);
  EXPECT_NEAR(navigation.Nearest({13, 0, 1.1f}, 5)->z, 1.1f, 0.01f);
  // Setting the transform directly goes round Warp and its check, so the walker does end up in the
  // sea. From there even a goal on good ground is refused.
  walker.Where().SetPosition({13, 0, 0});
  EXPECT_FALSE(walker.OnGround());
  EXPECT_FALSE(walker.SetDestination({0, 0, 0}));
}

TEST_F(NavTest, AnIslandGrowsUnderItsWalkers) {
  AddBox({0, 0, 3}, {2, 1, 2});
  Agent& walker = AddAgent({0, 0, 0});
  ASSERT_TRUE(walker.SetDestination({0, 0, 11.5f}));
  // The goal is 1.5 units off the shore: near enough to be accepted, but the path ends at the edge
  // of the land.
  EXPECT_EQ(walker.PathKind(), Way::Kind::Partial);
  SetIsland(50);
  // New ground must not wipe out the obstacles that stood on the old one, and this holds before
  // the next frame.
  EXPECT_FALSE(navigation.IsWalkable({0, 0, 3}));
  Run(8);
  EXPECT_LE(Distance(walker, {0, 0, 11.5f}), walker.stoppingDistance);
}

TEST_F(NavTest, ObstaclesFollowTheirObjectsAndBlockAtFullSizeWhilePoppingIn) {
  SceneObject& parent = world.Scene().AddChild("house");
  SceneObject& object = parent.AddChild("box");
  object.Add<Obstacle>().size = vec3(4, 1, 1);
  parent.transform.SetPosition({5, 0, 0});
  parent.transform.SetEuler({0, 90, 0}); // now long along z
  Run(0.1);
  // Turned by 90 degrees, the box of 4 by 1 covers x from 4.5 to 5.5 and z from -2 to 2. Unturned
  // it would reach x 7 and cover 6.8 instead.
  EXPECT_FALSE(navigation.IsWalkable({5, 0, 1.8f}));
  EXPECT_TRUE(navigation.IsWalkable({6.8f, 0, 0}));
  EXPECT_TRUE(navigation.IsWalkable({0, 0, 0}));
  // The scale grows from 0 to 1 in steps of 0.1, one for each frame. At 0.5 the box would end at z
  // 1, yet the point at 1.8 must be blocked throughout.
  for (int i = 0; i <= 10; ++i) {
    parent.transform.SetLocalScale(float(i) / 10);
    world.Frame(0.02);
    EXPECT_FALSE(navigation.IsWalkable({5, 0, 1.8f}));
  }
  // Here the scale shrinks and then rests, so the box counts at its real size: it ends at z 1,
  // which frees 1.8 and keeps 0.8 blocked.
  parent.transform.SetLocalScale(0.5f);
  Run(0.1);
  EXPECT_TRUE(navigation.IsWalkable({5, 0, 1.8f}));
  EXPECT_FALSE(navigation.IsWalkable({5, 0, 0.8f}));
  // Destroying the object frees its ground without waiting for a frame.
  object.Destroy();
  EXPECT_TRUE(navigation.IsWalkable({5, 0, 0.8f}));
}

TEST_F(NavTest, WhoIsCaughtInsideANewHouseComesOut) {
  Agent& walker = AddAgent({0.2f, 0, 0});
  AddBox({0, 0, 0}, {3, 1, 3});
  EXPECT_FALSE(walker.OnGround());
  Run(1);
  EXPECT_TRUE(walker.OnGround());
  // The box reaches 1.5 to each side and its corners are about 2.12 from the middle, so 2.2 means
  // that the walker came out right at the edge. It had no destination, so getting out must not
  // depend on a path.
  EXPECT_LT(Distance(walker, {0, 0, 0}), 2.2f);
}

TEST_F(NavTest, SwitchingOffDropsThePath) {
  Agent& walker = AddAgent({0, 0, 0});
  ASSERT_TRUE(walker.SetDestination({5, 0, 0}));
  walker.SetEnabled(false);
  // A walker that is switched off takes no new goal either, so nothing is left to resume once it
  // is on again.
  EXPECT_FALSE(walker.SetDestination({5, 0, 0}));
  walker.SetEnabled(true);
  Run(0.5);
  EXPECT_FALSE(walker.HasPath());
  EXPECT_EQ(walker.Where().Position(), vec3(0));
  EXPECT_EQ(walker.NextCorner(), vec3(0));
}

TEST_F(NavTest, WalkersMakeWayForLowerNumbers) {
  Agent& first = AddAgent({-4, 0, 0});
  Agent& second = AddAgent({4, 0, 0});
  first.priority = 18;
  second.priority = 95;
  first.SetDestination({4, 0, 0});
  second.SetDestination({-4, 0, 0});
  float aside = 0, nearest = 10;
  for (int i = 0; i < 180; ++i) {
    world.Frame(1 / 60.0);
    // The walker with priority 18 must not leave its line by even the smallest amount; the one
    // with 95 does all the evading, which `aside` measures. The 180 frames make 3 seconds.
    EXPECT_EQ(first.Where().Position().z, 0);
    aside = std::max(aside, std::abs(second.Where().Position().z));
    nearest = std::min(nearest, Distance(first, second.Where().Position()));
  }
  EXPECT_GT(aside, 0.2f);
  EXPECT_GT(nearest, 0.3f);
  EXPECT_LE(Distance(second, {-4, 0, 0}), 0.1f);
}

TEST_F(NavTest, TwoCrowdsPassOneGate) {
  SetIsland(20);
  // The walls run from z -21 to -1 and from 1 to 21, past the shore at 20, so nobody can walk
  // round their outer ends.
  AddBox({0, 0, -11}, {0.5f, 1, 20}); // leaves 2 units open
  AddBox({0, 0, 11}, {0.5f, 1, 20});
  std::vector<std::pair<Agent*, vec3>> crowd;
  for (int i = 0; i < 200; ++i) {
    // Even numbers start on the left, odd ones on the right, in ten columns from 3 to 12 units off
    // the wall. Number 47 starts at x 5, z -3 and goes to x -5, z -3. As left and right use
    // alternate rows, no goal is another walker's start.
    const float side = i % 2 ? 1.f : -1.f, x = side * (3 + float(i / 20)), z = float(i % 20) - 10;
    Agent& walker = AddAgent({x, 0, z});
    crowd.push_back({&walker, vec3(-x, 0, z)});
    ASSERT_TRUE(walker.SetDestination(crowd.back().second));
  }
  int under = 0, arrived = 0;
  double seconds = 0;
  for (; arrived < 200 && seconds < 60; seconds += 0.5) {
    Run(0.5);
    // Arrivals are counted anew in each round, so walkers already switched off are counted again
    // from where they stand.
    arrived = 0;
    for (auto& [walker, goal] : crowd) {
      if (!navigation.IsWalkable(walker->Where().Position())) ++under;
      if (Distance(*walker, goal) > 0.3f) continue;
      ++arrived;
      walker->SetEnabled(false);
    }
  }
  EXPECT_EQ(arrived, 200);
  EXPECT_EQ(under, 0);
  EXPECT_LT(seconds, 30);
}

// Every path must be as short as an exhaustive search of the same cells allows, or shorter, and never cross a wall.
TEST_F(NavTest, PathsAreShortAndClear) {
  Random random;
  // A fixed seed gives the same boxes and the same pairs of points in each run, so a failure can
  // be repeated.
  random.Seed(7);
  SetIsland(20);
  for (int i = 0; i < 150; ++i)
    AddBox({random.Float(-19, 19), 0, random.Float(-19, 19)}, {random.Float(0.5f, 3), 1, random.Float(0.5f, 3)});
  const Raster& cells = navigation.Cells();
  Way path;
  int complete = 0;
  for (int i = 0; i < 200; ++i) {
    const vec3 from(random.Float(-19, 19), 0, random.Float(-19, 19)),
        to(random.Float(-19, 19), 0, random.Float(-19, 19));
    if (!navigation.IsWalkable(from) || !navigation.IsWalkable(to)) continue;
    const auto kind = navigation.FindPath(from, to, path);
    // The path search and the quick question whether a point can be reached must agree for each
    // pair, whichever the answer.
    EXPECT_EQ(kind == Way::Kind::Complete, navigation.CanReach(from, to));
    float length = 0;
    for (size_t c = 1; c < path.corners.size(); ++c) {
      EXPECT_TRUE(cells.Sees(path.corners[c - 1], path.corners[c]));
      length += glm::distance(path.corners[c - 1], path.corners[c]);
    }
    if (kind != Way::Kind::Complete) continue;
    ++complete;
    EXPECT_EQ(path.corners.back(), ToMap(to));
    // Flood from the start, eight ways, without cutting corners.
    std::vector<float> best(cells.Count(), 1e9f);
    // A heap of cost and cell with the cheapest on top, thanks to std::greater; this is Dijkstra's
    // search.
    std::vector<std::pair<float, int>> open{{0.f, cells.CellAt(ToMap(from))}};
    best[open[0].second] = 0;
    const auto later = std::greater<>();
    while (!open.empty()) {
      std::pop_heap(open.begin(), open.end(), later);
      const auto [cost, cell] = open.back();
      open.pop_back();
      // A cell is pushed again whenever a cheaper way to it turns up, and its older, dearer
      // entries stay in the heap. They are skipped here.
      if (cost > best[cell]) continue;
      for (int x = -1; x <= 1; ++x)
        for (int y = -1; y <= 1; ++y) {
          // Cells are numbered row by row, so one row further is one width more. The belt of sea
          // keeps the flood away from the border, where such a step would leave the grid or wrap
          // into another row.
          const int next = cell + x + y * cells.Width();
          // A diagonal step needs both cells beside it free, else it would slip between two
          // corners that touch.
          if (!cells.IsFree(next) || !cells.IsFree(cell + x) || !cells.IsFree(cell + y * cells.Width())) continue;
          const float there = cost + Raster::Size * std::hypot(float(x), float(y));
          if (there >= best[next]) continue;
          best[next] = there;
          open.push_back({there, next});
          std::push_heap(open.begin(), open.end(), later);
        }
    }
    // The flood measures from cell to cell and the path between exact points, so one cell and one
    // percent are allowed for the difference.
    EXPECT_LT(length, best[cells.CellAt(ToMap(to))] * 1.01f + Raster::Size);
  }
  // Pairs that are blocked or cut off are passed over above; this makes sure that enough were
  // really compared.
  EXPECT_GT(complete, 50);
}

} // namespace
} // namespace ember
