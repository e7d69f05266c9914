#pragma once
#include "engine/core/object.h"
#include "game/tables/orbek.h"

namespace Orbek {

// A walk: where to, what to look at there, and what then.
struct MoveData {
  bool _IsMove = false;
  vec3 move_pos{0}, rotate_pos{0};
  float m_Distance = 0.9f; // near enough
  std::function<void()> mComplete;

  float GetDistance(vec3 pos) const { return glm::distance(pos, move_pos); }
  bool ISarrive(vec3 pos) const { return GetDistance(pos) <= m_Distance; }
  // On the map, whatever their heights.
  static bool IsTraget(vec3 a, vec3 b, float within) { return glm::distance(vec2(a.x, a.z), vec2(b.x, b.z)) <= within; }
  // The walk is over; what was to follow happens now.
  void Finish() {
    _IsMove = false;
    if (const auto then = std::exchange(mComplete, nullptr)) then();
  }
};

} // namespace Orbek
