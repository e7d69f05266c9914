// What walking and the frame's own work cost.
#include "engine/core/random.h"
#include "engine/nav/nav.h"
#include <benchmark/benchmark.h>

namespace ember {
namespace {

// The least a callback can do and still be real work: read the clock and write a field.
struct Busy : Component {
  float angle = 0;
  void OnFrame() override { angle += InWorld().clock.Delta(); }
};

// 256 x 256 cells of land with 700 things on it.
struct Island {
  World world;
  Random random;
  // Members are made in the order they are declared, so world is already there when Use is called.
  Navigation& navigation = Use<Navigation>();
  std::vector<Obstacle*> obstacles;
  Island() {
    // A fixed seed puts the same things in the same places in every run, so that results can be
    // compared.
    random.Seed(1);
    navigation.SetGround({vec2(-32), vec2(32)}, [](vec2) { return true; });
    SceneObject& parent = world.Scene().AddChild("map");
    for (int i = 0; i < 700; ++i) {
      SceneObject& object = parent.AddChild("tree");
      object.transform.SetPosition(Anywhere());
      obstacles.push_back(&object.Add<Obstacle>());
      obstacles.back()->size = vec3(random.Float(0.5f, 1.5f));
    }
    world.Frame(1 / 60.0);
  }
  vec3 Anywhere() { return {random.Float(-32, 32), 0, random.Float(-32, 32)}; }
  // The result is used without a check. That holds because the ground is land everywhere and the
  // things are at most 1.5 wide, so a free place is found well within 10.
  vec3 AnywhereFree() { return *navigation.Nearest(Anywhere(), 10); }
};

// Each pass looks for a new pair of ends, so the time includes two calls of AnywhereFree besides
// the path.
void APath(benchmark::State& state) {
  Island island;
  Way path;
  for (auto _ : state)
    benchmark::DoNotOptimize(island.navigation.FindPath(island.AnywhereFree(), island.AnywhereFree(), path));
}
BENCHMARK(APath)->Unit(benchmark::kMicrosecond);

void AnUnreachableGoal(benchmark::State& state) {
  Island island;
  SceneObject& fort = island.world.Scene().AddChild("fort");
  for (int i = 0; i < 4; ++i) {
    Obstacle& wall = fort.AddChild("wall").Add<Obstacle>();
    // Walls 0 and 1 stand at x = -4 and 4, walls 2 and 3 at z = 4 and -4. Each is 9 long and 1
    // thick, so it reaches from -4.5 to 4.5 and overlaps its neighbours at the corners, which
    // leaves no gap.
    wall.center = i < 2 ? vec3(i ? 4 : -4, 0, 0) : vec3(0, 0, i == 2 ? 4 : -4);
    wall.size = i < 2 ? vec3(1, 1, 9) : vec3(9, 1, 1);
  }
  island.world.Frame(1 / 60.0);
  // The inner faces of the walls are 3.5 from the middle, so a search within 3 can't slip outside.
  const vec3 inside = *island.navigation.Nearest({0, 0, 0}, 3), outside = *island.navigation.Nearest({-30, 0, -30}, 3);
  // If there were a way in, the loop would measure something else. After SkipWithError its body
  // doesn't run.
  if (island.navigation.CanReach(outside, inside)) state.SkipWithError("the fort is open");
  for (auto _ : state) benchmark::DoNotOptimize(island.navigation.CanReach(outside, inside));
}
BENCHMARK(AnUnreachableGoal);

// One obstacle goes and comes, and somebody asks at once.
void AChangedObstacle(benchmark::State& state) {
  Island island;
  const vec3 from = island.AnywhereFree(), to = island.AnywhereFree();
  for (auto _ : state) {
    Obstacle& obstacle = *island.obstacles[island.random.Int(0, 700)];
    // Flipped, not set, so every pass is a real change and the question after it can't be answered
    // from an untouched map.
    obstacle.SetEnabled(!obstacle.Enabled());
    benchmark::DoNotOptimize(island.navigation.CanReach(from, to));
  }
}
BENCHMARK(AChangedObstacle);

// A headless frame: 300 walkers on their ways, 700 obstacles, 3,000 objects with a callback.
void AFrame(benchmark::State& state) {
  Island island;
  std::vector<Agent*> walkers;
  SceneObject& people = island.world.Scene().AddChild("people");
  for (int i = 0; i < 300; ++i) {
    SceneObject& object = people.AddChild("villager");
    object.transform.SetPosition(island.AnywhereFree());
    walkers.push_back(&object.Add<Agent>());
    walkers.back()->speed = 1.5f;
  }
  SceneObject& things = island.world.Scene().AddChild("things");
  for (int i = 0; i < 3000; ++i) things.AddChild("thing").Add<Busy>();
  for (auto _ : state) {
    // A new goal only for those who have arrived and aren't waiting for an answer. In the first
    // pass that is all 300; later just a few ask in a frame.
    for (Agent* walker : walkers)
      if (!walker->HasPath() && !walker->PathPending()) walker->SetDestination(island.AnywhereFree());
    island.world.Frame(1 / 60.0);
  }
}
BENCHMARK(AFrame)->Unit(benchmark::kMicrosecond)->MinWarmUpTime(0.5);

} // namespace
} // namespace ember
