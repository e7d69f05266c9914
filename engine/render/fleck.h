// Little pictures that face the viewer, in the world and in the interface.
#pragma once
#include "engine/core/maths.h"
#include <vector>

namespace ember {

// A round or shaped fleck that faces the viewer: smoke, halos, sparks, leaves.
struct Fleck {
  enum Shape : int { Soft, Disc, Square, Star, Leaf, Ring, Drop, Streak };
  vec3 place{0};
  float size = 1; // from its middle to its edge
  vec4 color{1};  // linear, with its opacity
  float turn = 0; // radians
  float shape = Soft;
  float glow = 0;  // 1: adds its light, covers nothing
  float lying = 0; // 1: on the ground, not facing the viewer
};

// All shapes of flecks side by side, four bytes a texel: white, premultiplied.
ivec2 FleckSheetSize();
std::vector<uint8_t> FleckSheet();
// Where a shape lies on the sheet, from 0 to 1: left, top, right, bottom.
vec4 FleckArea(int shape);

} // namespace ember
