// The island as a phone would see it, drawn by software.
#include "engine/content/content.h"
#include "engine/core/read_fields.h"
#include "engine/core/template.h"
#include "engine/platform/window.h"
#include "engine/render/world_renderer.h"
#include "engine/world/light.h"
#include <benchmark/benchmark.h>

namespace ember {
namespace {

void DrawIsland(benchmark::State& state, const char* time) {
  Window window({"", {720, 1280}, true});
  World world;
  Use<Content>().SetFolder("build/content");
  WorldRenderer& renderer = Use<WorldRenderer>();
  // Given as a function, so that the world itself decides when the scene is built. The frames
  // after it let that happen before the light is looked up.
  world.LoadScene([&] { return Build(world, *Use<Content>().Template("Bay"), LogMistake); });
  for (int i = 0; i < 5; ++i) world.Frame(1 / 60.0);
  // The light is set once and the loop never changes it, so day and night differ in nothing else.
  world.Scene().GetBelow<MainLight>()->Turn(time, 0);
  size_t triangles = 0;
  for (auto _ : state) {
    world.Frame(1 / 60.0);
    // Added up for the mean per frame that the counter shows.
    triangles += renderer.Triangles();
    window.Drawn();
    window.Show();
  }
  state.counters["frames/s"] = benchmark::Counter(double(state.iterations()), benchmark::Counter::kIsRate);
  state.counters["triangles"] = double(triangles) / double(state.iterations());
}
BENCHMARK_CAPTURE(DrawIsland, day, "day")->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK_CAPTURE(DrawIsland, night, "night")->Unit(benchmark::kMillisecond)->UseRealTime();

void LoadModel(benchmark::State& state) {
  World world;
  Use<Content>().SetFolder("build/content");
  // Read once before the loop, so only the unpacking of the mesh is timed and not the disk.
  const auto bytes = Use<Content>().Read("models/lighthouse.mesh");
  for (auto _ : state) benchmark::DoNotOptimize(Mesh::Unpack(*bytes));
}
BENCHMARK(LoadModel)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace ember
