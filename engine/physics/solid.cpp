#include "engine/physics/solid.h"
#include <algorithm>
#include <cmath>

namespace ember {

float Solid::Reach() const {
  float reach = skin;
  for (int i = 0; i < axisCount; ++i) reach += glm::length(axes[i]);
  return reach;
}

// The difference of two such forms is one again, and a move only adds an axis. So this is the distance from a point to
// a body `gap + sum(t * axis)` with every t in -1..1, found by letting each t in turn do its best.
bool Meet(const Solid& a, const Solid& b, vec3 way) {
  const float skin = a.skin + b.skin;
  vec3 gap = a.center + way * 0.5f - b.center;
  const float reach = a.Reach() + b.Reach() + glm::length(way) * 0.5f;
  if (glm::dot(gap, gap) > reach * reach) return false;

  vec3 axes[7];
  float squares[7], t[7] = {};
  int count = 0;
  const auto add = [&](vec3 axis) {
    if (const float square = glm::dot(axis, axis); square > 1e-12f) axes[count] = axis, squares[count++] = square;
  };
  for (int i = 0; i < a.axisCount; ++i) add(a.axes[i]);
  for (int i = 0; i < b.axisCount; ++i) add(b.axes[i]);
  add(way * 0.5f);

  const float touching = std::max(skin * skin, 1e-8f);
  float before = glm::dot(gap, gap);
  for (int round = 0; round < 50 && before > touching; ++round) {
    for (int i = 0; i < count; ++i) {
      const float best = std::clamp(t[i] - glm::dot(gap, axes[i]) / squares[i], -1.f, 1.f);
      gap += axes[i] * (best - t[i]);
      t[i] = best;
    }
    const float now = glm::dot(gap, gap);
    if (before - now < 1e-6f * before) return now <= touching;
    before = now;
  }
  return before <= touching;
}

namespace {
std::optional<float> EnterBall(vec3 toRay, vec3 direction, float radius) {
  const float along = glm::dot(toRay, direction), inside = glm::dot(toRay, toRay) - radius * radius;
  const float root = along * along - inside;
  if (inside < 0 || along > 0 || root < 0) return std::nullopt;
  return -along - std::sqrt(root);
}
} // namespace

std::optional<float> Enter(const Solid& solid, vec3 from, vec3 direction) {
  const vec3 toRay = from - solid.center;
  if (solid.axisCount == 3) { // the part of the ray between each pair of sides
    float enter = 0, leave = INFINITY;
    for (const vec3& axis : solid.axes) {
      const float half = glm::length(axis);
      if (half == 0) return std::nullopt;
      const float at = glm::dot(toRay, axis) / half, pace = glm::dot(direction, axis) / half;
      if (pace == 0 && std::abs(at) > half) return std::nullopt;
      if (pace == 0) continue;
      enter = std::max(enter, (-at - std::copysign(half, pace)) / pace);
      leave = std::min(leave, (-at + std::copysign(half, pace)) / pace);
    }
    return enter > 0 && enter <= leave ? std::optional(enter) : std::nullopt;
  }
  const vec3 axis = solid.axes[0];
  const float half = solid.axisCount ? glm::length(axis) : 0;
  if (half == 0) return EnterBall(toRay, direction, solid.skin);
  // A capsule: its side as an endless pipe, then its caps.
  const vec3 up = axis / half;
  if (glm::length(toRay - up * std::clamp(glm::dot(toRay, up), -half, half)) < solid.skin) return std::nullopt;
  const vec3 acrossFrom = toRay - up * glm::dot(toRay, up), across = direction - up * glm::dot(direction, up);
  const float a = glm::dot(across, across), b = glm::dot(acrossFrom, across);
  const float root = b * b - a * (glm::dot(acrossFrom, acrossFrom) - solid.skin * solid.skin);
  if (root < 0) return std::nullopt;
  if (a > 1e-12f) {
    const float enter = (-b - std::sqrt(root)) / a;
    if (enter > 0 && std::abs(glm::dot(toRay + direction * enter, up)) <= half) return enter;
  }
  const auto top = EnterBall(toRay - axis, direction, solid.skin),
             bottom = EnterBall(toRay + axis, direction, solid.skin);
  return top && bottom ? std::min(*top, *bottom) : top ? top : bottom;
}

} // namespace ember
