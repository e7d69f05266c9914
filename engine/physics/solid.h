// The one form behind all colliders: a point, widened along up to three axes, with a round skin.
#pragma once
#include "engine/core/maths.h"
#include <optional>

namespace ember {

struct Solid {
  vec3 center{0};
  vec3 axes[3] = {vec3(0), vec3(0), vec3(0)}; // half extents: a sphere has none, a capsule one, a box three
  int axisCount = 0;
  float skin = 0;
  float Reach() const; // from the center to its farthest point
};

// Whether they touch at any moment while `a` moves by `way`.
bool Meet(const Solid& a, const Solid& b, vec3 way = vec3(0));

// How far from `from` a ray of direction 1 enters it; none when it misses or begins inside.
std::optional<float> Enter(const Solid& solid, vec3 from, vec3 direction);

} // namespace ember
