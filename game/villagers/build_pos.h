// The doors of a building: where villagers go in and come out, and where they wait. Its model carries them:
//
//   WorkerPos: a child for each level, each with `enter_pos`, `start_pos`, `end_pos`, and `lineUp` with the places to
//   wait
#pragma once
#include "engine/core/maths.h"
#include "game/tables/orbek.h"
#include <optional>
#include <vector>

namespace Orbek {

class BuildingBase;

struct PlotPos {
  vec3 enter_pos{0}, start_pos{0}, end_pos{0};
  std::vector<vec3> lineUp; // the front first
};

struct BuildPos {
  // At its present level; the last ones serve higher levels. None when the model has no such places.
  static std::optional<PlotPos> Of(BuildingBase& building);
};

} // namespace Orbek
