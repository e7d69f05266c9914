/*
 * Turns raw 32-bit draws into whole numbers, floats and points in a circle.
 */
#include "engine/core/random.h"

namespace ember {

// Counted out here: the library's distributions differ between machines.
int Random::Int(int from, int to) {
  if (to <= from) return from;
  const auto span = uint64_t(int64_t(to) - from);
  // Int(0, 10) with a draw of 2^31 gives 5.
  return int(from + int64_t(uint64_t(source_()) * span >> 32));
}
float Random::Float(float from, float to) {
  return float(from + (double(to) - from) * (double(source_()) / double(std::mt19937::max())));
}
vec2 Random::InCircle() {
  // Without the root, points would crowd the centre.
  const float angle = Float(0, 6.2831853f), radius = std::sqrt(Float());
  return radius * vec2(std::cos(angle), std::sin(angle));
}

} // namespace ember
