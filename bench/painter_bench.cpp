/*
 * Measures the 2D painter on a real GL context: a full screen of sprites and texts drawn again and
 * again, and the layout of one paragraph. The window comes first in the drawing benchmark, as it
 * brings the context that the painter works in. The texts there are laid out once before the loop,
 * so only their drawing is timed; the second benchmark times the layout itself.
 */
#include "engine/content/content.h"
#include "engine/platform/window.h"
#include "engine/render/gl.h"
#include "engine/render/painter.h"
#include <benchmark/benchmark.h>

namespace ember {
namespace {

// A whole screen: the dimmed world, a window with cards, buttons and texts.
void DrawWindow(benchmark::State& state) {
  Window window({"", {720, 1280}, true});
  World world;
  Content& content = Use<Content>();
  content.SetFolder("build/content");
  Painter& painter = Use<Painter>();
  // Places are given from the top left, but the projection has y = 0 at the bottom. The window at
  // y = 76 with a height of 1180 therefore reaches from 24 to 1204.
  const auto at = [](float x, float y, float width, float height) {
    return Area{{x, 1280 - y - height}, {x + width, 1280 - y}};
  };
  TextStyle heading;
  heading.size = 34;
  TextStyle button = heading;
  button.align = TextAlign::Center;
  button.letterSpacing = 1.2f;
  const TextLayout name("Lumber camp", heading, {300, 60}), press("Build", button, {160, 72});

  for (auto _ : state) {
    painter.Begin({glm::ortho(0.f, 720.f, 0.f, 1280.f), {720, 1280}});
    painter.DrawRectangle({at(0, 0, 720, 1280)}, {{0.05f, 0.12f, 0.2f, 0.7f}});
    painter.Draw(content.Sprite("kit/window"), {at(16, 76, 688, 1180)});
    for (int i = 0; i < 5; ++i) {
      const float y = 252 + 190 * float(i);
      painter.Draw(content.Sprite("kit/card"), {at(56, y, 608, 174)});
      painter.Draw(content.Sprite("kit/slot-filled"), {at(76, y + 20, 128, 128)});
      painter.Draw(name, {at(224, y + 16, 300, 60)}, {}, {{0.09f, 0.19f, 0.29f, 1}});
      painter.Draw(content.Sprite("kit/btn-primary"), {at(484, y + 49, 160, 72)});
      painter.Draw(press, {at(484, y + 45, 160, 72)}, {3});
    }
    painter.End();
    // GL may only queue the commands. Waiting for them puts the drawing itself into the measured
    // time.
    glFinish();
  }
  state.counters["calls"] = painter.DrawCalls();
}
BENCHMARK(DrawWindow)->Unit(benchmark::kMillisecond)->UseRealTime();

void LayOutParagraph(benchmark::State& state) {
  World world;
  Use<Content>().SetFolder("build/content");
  for (auto _ : state)
    benchmark::DoNotOptimize(TextLayout(
        "The fire eats logs <color=red>all night</color> long. 猴子们砍树，把木头堆好。", TextStyle(), {300, 200}));
}
BENCHMARK(LayOutParagraph)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace ember
