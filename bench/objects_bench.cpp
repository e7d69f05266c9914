// What it costs to make and end objects, and to call them in each frame.
#include "engine/core/world.h"
#include <benchmark/benchmark.h>

namespace ember {
namespace {

struct Plain : Component {
  int number = 0;
  void OnCreate() override { ++number; }
  void OnFrame() override { ++number; }
};

// 31 objects, three components each.
SceneObject& MakeTree(SceneObject& parent, int depth) {
  SceneObject& object = parent.AddChild("part");
  for (int i = 0; i < 3; ++i) object.Add<Plain>();
  for (int i = 0; depth > 1 && i < 2; ++i) MakeTree(object, depth - 1);
  return object;
}

void ALife(benchmark::State& state) {
  World world;
  for (auto _ : state) {
    MakeTree(world.Scene(), 5).Destroy();
    world.Frame(1 / 60.0);
  }
}
BENCHMARK(ALife)->Unit(benchmark::kMicrosecond);

void AFrameOf3000Components(benchmark::State& state) {
  World world;
  for (int i = 0; i < 1000; ++i) MakeTree(world.Scene(), 1);
  world.Frame(1 / 60.0);
  for (auto _ : state) world.Frame(1 / 60.0);
}
BENCHMARK(AFrameOf3000Components)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace ember
