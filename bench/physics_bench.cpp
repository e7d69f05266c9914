// Colliders as in a raid: 200 units, 60 bolts in flight, 300 buildings and trees.
#include "engine/core/random.h"
#include "engine/physics/physics.h"
#include "engine/world/camera.h"
#include <benchmark/benchmark.h>

namespace ember {
namespace {

struct Bolt : Component, ContactHandler {
  int hits = 0;
  void OnContact(Collider&) override { ++hits; }
};

struct Raid {
  World world;
  Random random;
  std::vector<SceneObject*> moving;
  Raid() {
    random.Seed(1);
    for (int i = 0; i < 560; ++i) {
      SceneObject& object = world.Scene().AddChild("it");
      object.transform.SetPosition({random.Float(-20, 20), 0, random.Float(-20, 20)});
      auto& collider = object.Add<Collider>();
      if (i >= 260) continue;
      collider.shape = ColliderShape::Capsule;
      moving.push_back(&object);
      if (i < 60) object.Add<Bolt>();
    }
  }
};

void Contacts(benchmark::State& state) {
  Raid raid;
  for (auto _ : state) {
    for (SceneObject* object : raid.moving)
      object->transform.SetPosition(object->transform.Position() + vec3(raid.random.Float(-1, 1), 0, 0));
    Use<Physics>().OnStep(Step::Contacts);
  }
}
BENCHMARK(Contacts)->Unit(benchmark::kMicrosecond);

void ARay(benchmark::State& state) {
  Raid raid;
  const Ray ray{{0, 30, -30}, Normalised({0.1f, -1, 1})};
  for (auto _ : state) benchmark::DoNotOptimize(Use<Physics>().Hit(ray, 500));
}
BENCHMARK(ARay)->Unit(benchmark::kMicrosecond);

void ABlast(benchmark::State& state) {
  Raid raid;
  for (auto _ : state) benchmark::DoNotOptimize(Use<Physics>().Within({0, 0, 0}, 2));
}
BENCHMARK(ABlast)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace ember
