/*
 * Bends the share of time that has passed into the share of the way that is done, by a named ease
 * or by an authored curve. A named family has one formula, for its In form; the Out and InOut
 * forms mirror it.
 */
#include "engine/motion/ease.h"

namespace ember {
namespace {

float BounceIn(float t) {
  t = 1 - t; // four falls, each to a quarter of the height
  constexpr float Strength = 7.5625f, Width = 2.75f;
  float centre = 0, rest = 0;
  if (t >= 1 / Width) {
    const bool second = t < 2 / Width, third = t < 2.5f / Width;
    centre = (second ? 1.5f : third ? 2.25f : 2.625f) / Width;
    rest = second ? 0.75f : third ? 0.9375f : 0.984375f;
  }
  return 1 - (Strength * (t - centre) * (t - centre) + rest);
}

float In(int family, float t) {
  switch (family) {
  case 0:
    return t * t;
  case 1:
    return t * t * t;
  case 2:
    return t * t * t * t;
  case 3:
    // The formula alone would give 1/1024 at 0.
    return t <= 0 ? 0 : std::exp2(10 * (t - 1));
  case 4:
    return t * t * (2.70158f * t - 1.70158f);
  default:
    return BounceIn(t);
  }
}

} // namespace

float Eased(Ease ease, float t) {
  if (ease == Ease::Linear || t <= 0 || t >= 1) return std::clamp(t, 0.f, 1.f);
  // Relies on the enum's order: after Linear, threes of In, Out and InOut. InOutCubic is 6, so
  // place 5 gives family 1, form 2.
  const int place = int(ease) - 1, family = place / 3;
  switch (place % 3) {
  case 0:
    return In(family, t);
  case 1:
    return 1 - In(family, 1 - t);
  default:
    return t < 0.5f ? In(family, 2 * t) / 2 : 1 - In(family, 2 - 2 * t) / 2;
  }
}

float Eased(const Curve& curve, float t) {
  if (curve.empty()) return t;
  const int last = int(curve.size()) - 1;
  int next = 0;
  while (next <= last && curve[next].x <= t) ++next;
  if (next == 0) return curve.front().y;
  if (next > last) return curve.back().y;
  const vec2 a = curve[next - 1], b = curve[next];
  const auto slope = [&](int place) { // of the smooth line through a point
    const vec2 before = curve[std::max(place - 1, 0)], after = curve[std::min(place + 1, last)];
    return after.x > before.x ? (after.y - before.y) / (after.x - before.x) : 0;
  };
  // Slopes are per unit of x, hence the factor width below.
  const float width = b.x - a.x, u = (t - a.x) / width, v = 1 - u;
  return v * v * (a.y * (1 + 2 * u) + slope(next - 1) * width * u) +
         u * u * (b.y * (1 + 2 * v) - slope(next) * width * v);
}

} // namespace ember
