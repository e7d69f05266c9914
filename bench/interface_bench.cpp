// What a large window costs in each frame, besides drawing.
#include "engine/core/template.h"
#include "engine/ui/canvas.h"
#include "engine/ui/pointer.h"
#include "engine/ui/stack.h"
#include "engine/ui/text.h"
#include <benchmark/benchmark.h>

namespace ember {
namespace {

// A list of 100 rows, each with five elements.
struct Window {
  World world;
  // Not owned: the object hangs in the tree under world and ends with it.
  SceneObject* content;
  Window() {
    SceneObject& canvas = world.Persistent().AddChild("Canvas");
    canvas.Add<Canvas>();
    content = &canvas.AddChild("content");
    content->Add<Rect>().SetFit(false, true);
    content->Add<Column>();
    // Parsed once and built 100 times below. The row itself and its four children are the five
    // elements, so the window holds 500 of them, 200 with a text.
    const Node row = ParseJson(R"({"name": "row", "rect": [600, 80], "Image": {}, "Row": {"spacing": 8}, "children": [
        {"name": "icon", "rect": [64, 64], "Image": {}}, {"name": "text", "rect": {"width": "fit", "height": 40}, "Text": {"text": "Lumber"}},
        {"name": "price", "rect": {"grow": 1, "height": 40}, "Text": {"text": "120"}},
        {"name": "button", "rect": [120, 72], "Image": {}, "Button": {}}]})");
    for (int i = 0; i < 100; ++i) content->Adopt(Build(world, row, [](auto&, auto&) {}));
    // The frame after building has a whole new tree to deal with. Running it here keeps that out
    // of the measured loops.
    world.Frame(0.01);
  }
};

void FrameAtRest(benchmark::State& state) {
  Window window;
  for (auto _ : state) window.world.Frame(0.01);
}
BENCHMARK(FrameAtRest)->Unit(benchmark::kMicrosecond);

void FrameWithAChangingText(benchmark::State& state) {
  Window window;
  Text& text = *window.content->GetBelow<Text>();
  int count = 0;
  for (auto _ : state) {
    // The count goes up before each use, so no two passes set the same string and the text really
    // changes in every frame.
    text.Set(std::to_string(++count));
    window.world.Frame(0.01);
  }
}
BENCHMARK(FrameWithAChangingText)->Unit(benchmark::kMicrosecond);

void WhatLiesUnderAFinger(benchmark::State& state) {
  Window window;
  const Pointers& pointers = window.world.Use<Pointers>();
  // No frame runs in this loop, so every pass asks about the same tree at the same point.
  // DoNotOptimize keeps the compiler from dropping a result nobody reads.
  for (auto _ : state) benchmark::DoNotOptimize(pointers.HitsAt({360, 640}));
}
BENCHMARK(WhatLiesUnderAFinger)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace ember
