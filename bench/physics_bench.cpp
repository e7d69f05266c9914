// Colliders as in a raid: 260 units, 300 buildings and trees.
#include "engine/core/random.h"
#include "engine/physics/physics.h"
#include "engine/world/camera.h"
#include <benchmark/benchmark.h>

namespace ember {
namespace {

// The first 260 get capsules, the other 300 keep the collider's default shape. The fixed seed
// gives the same field in every run.
struct Raid {
  World world;
  Random random;
  Raid() {
    random.Seed(1);
    for (int i = 0; i < 560; ++i) {
      SceneObject& object = world.Scene().AddChild("it");
      object.transform.SetPosition({random.Float(-20, 20), 0, random.Float(-20, 20)});
      auto& collider = object.Add<Collider>();
      if (i < 260) collider.shape = ColliderShape::Capsule;
    }
  }
};

void ARay(benchmark::State& state) {
  Raid raid;
  // Falls 30 while it goes 30 forward and meets the ground at (3, 0, 0), in the thick of the
  // field.
  const Ray ray{{0, 30, -30}, Normalised({0.1f, -1, 1})};
  for (auto _ : state) benchmark::DoNotOptimize(Use<Physics>().Hit(ray, 500));
}
BENCHMARK(ARay)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace ember
