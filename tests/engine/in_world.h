// For tests that let frames go by.
#pragma once
#include "engine/core/world.h"

namespace ember {

struct InWorld : testing::Test {
  World world;
  void Run(double seconds, int framesPerSecond = 60) {
    for (int i = 0, count = int(std::lround(seconds * framesPerSecond)); i < count; ++i)
      world.Frame(1.0 / framesPerSecond);
  }
  SceneObject& Make(std::string name) { return world.Scene().AddChild(std::move(name)); }
};

} // namespace ember
