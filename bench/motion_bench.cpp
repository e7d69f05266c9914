// Running tweens and posed figures, without drawing.
#include "engine/motion/clip_player.h"
#include "engine/motion/clip_text.h"
#include "engine/motion/tween.h"
#include <benchmark/benchmark.h>

namespace ember {
namespace {

void RunningTweens(benchmark::State& state) {
  World world;
  for (int i = 0; i < state.range(0); ++i) {
    SceneObject& object = world.Scene().AddChild("it");
    // Without BackAndForth the tweens would be over after 2 seconds, or 120 frames, and the rest
    // of the loop would measure idle objects.
    Tween(object).MoveLocal(object, {1, 2, 3}, 2).BackAndForth();
  }
  for (auto _ : state) world.Frame(1 / 60.0);
}
BENCHMARK(RunningTweens)->Arg(1000)->Unit(benchmark::kMicrosecond);

// The least a clip needs to move something: it finds parts by name and keeps their turns, but has
// nothing to draw. Moves and scales are dropped.
struct Monkey : Component, Poser {
  static constexpr std::string_view Parts[] = {"body", "head", "tail", "arm.L", "arm.R", "leg.L", "leg.R"};
  quat turns[std::size(Parts)];
  std::shared_ptr<const Clips> clips;
  // The index in Parts is also the index in turns. An unknown name gives 7, one past the last, so
  // the clip below may name only listed parts.
  int FindPart(std::string_view name) const override {
    return int(std::find(std::begin(Parts), std::end(Parts), name) - std::begin(Parts));
  }
  void Pose(int part, vec3, quat turn, vec3) override { turns[part] = turn; }
  std::shared_ptr<const Clips> OwnClips() const override { return clips; }
};

void PosedMonkeys(benchmark::State& state) {
  World world;
  const auto clips = std::make_shared<Clips>(ReadClips(R"(clip walk .7
      body move 0 0 0 0 .175 0 .03 0 .35 0 0 0 .525 0 .03 0
      leg.L turn 0 -38 0 0 .35 38 0 0
      leg.R turn 0 38 0 0 .35 -38 0 0
      arm.L turn 0 35 0 8 .35 -35 0 8
      arm.R turn 0 -35 0 8 .35 35 0 8
      tail turn 0 0 20 0 .35 0 -20 0)",
                                                       [](int, const std::string&) {}));
  for (int i = 0; i < state.range(0); ++i) {
    SceneObject& object = world.Scene().AddChild("monkey");
    // Set before the player is added and told to play, because it looks up "walk" in what OwnClips
    // returns. All monkeys share one set.
    object.Add<Monkey>().clips = clips;
    object.Add<ClipPlayer>().Play("walk");
  }
  for (auto _ : state) world.Frame(1 / 60.0);
}
BENCHMARK(PosedMonkeys)->Arg(300)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace ember
