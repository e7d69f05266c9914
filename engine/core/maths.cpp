/*
 * Builds and takes apart rotations, and moves or blends values without overshooting. The functions
 * keep no state. Rotations are unit quaternions, and angles are degrees outside and radians
 * inside.
 */
#include "engine/core/maths.h"

namespace ember {

quat FromEuler(vec3 degrees) {
  const vec3 r = glm::radians(degrees);
  // The rightmost factor acts first, so the turn about z comes before x and y. ToEuler relies on
  // this order.
  return glm::angleAxis(r.y, vec3(0, 1, 0)) * glm::angleAxis(r.x, vec3(1, 0, 0)) * glm::angleAxis(r.z, vec3(0, 0, 1));
}

vec3 ToEuler(quat q) {
  const mat3 m = glm::mat3_cast(q); // m[column][row]
  // Rounding can push the sine just past 1, where asin would give NaN.
  const float x = std::asin(std::clamp(-m[2][1], -1.f, 1.f));
  const bool locked = std::abs(m[2][1]) > 0.99999f; // looking straight up or down: y takes the whole turn
  // Column 2 is where +z ends up. After a turn of 90 about y it is (1, 0, 0), and atan2(1, 0)
  // gives the 90 back. When locked, both of its parts are near 0, so y is read from column 0.
  const float y = locked ? std::atan2(-m[0][2], m[0][0]) : std::atan2(m[2][0], m[2][2]);
  const float z = locked ? 0 : std::atan2(m[0][1], m[1][1]);
  return glm::degrees(vec3(x, y, z));
}

quat LookRotation(vec3 forward, vec3 up) {
  const vec3 z = Normalised(forward);
  if (z == vec3(0)) return NoRotation;
  vec3 x = Normalised(glm::cross(up, z));
  // The cross product vanishes when `forward` runs along `up`; the x axis then stands in, so
  // looking straight up still gives a proper rotation.
  if (x == vec3(0)) x = vec3(1, 0, 0);
  return glm::quat_cast(mat3(x, glm::cross(z, x), z));
}

vec3 Normalised(vec3 v) {
  const float length = glm::length(v);
  return length > 1e-5f ? v / length : vec3(0);
}

vec3 MoveTowards(vec3 from, vec3 to, float step) {
  const vec3 way = to - from;
  const float length = glm::length(way);
  // From 0 to 10 by 4 goes 4, 8, 10: the last step lands on the goal exactly. The test for 0
  // avoids a division by zero when `step` is negative.
  return length <= step || length == 0 ? to : from + way / length * step;
}
float MoveTowards(float from, float to, float step) {
  return std::abs(to - from) <= step ? to : from + (to > from ? step : -step);
}

vec3 Lerp(vec3 a, vec3 b, float t) { return a + (b - a) * std::clamp(t, 0.f, 1.f); }
float Lerp(float a, float b, float t) { return a + (b - a) * std::clamp(t, 0.f, 1.f); }
quat Slerp(quat a, quat b, float t) { return glm::slerp(a, b, std::clamp(t, 0.f, 1.f)); }

// Compares squares, which saves the root: 1e-10 is 1e-5 squared.
bool SamePoint(vec3 a, vec3 b) { return glm::dot(a - b, a - b) < 1e-10f; }

} // namespace ember
