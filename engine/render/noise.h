// Noise that is the same on every machine, so that what the packer bakes and what is drawn later fit together.
#pragma once
#include "engine/core/maths.h"

namespace ember {

// 0 to 1, from a place on a grid of 1/512.
inline float Hash(float a, float b = 0, float c = 0) {
  const auto cell = [](float v) { return uint32_t(int(std::lround(v * 512))); };
  uint32_t h = cell(a) * 73856093u ^ cell(b) * 19349663u ^ cell(c) * 83492791u;
  h ^= h >> 13;
  h *= 0x5bd1e995u;
  h ^= h >> 15;
  h *= 0x27d4eb2du;
  h ^= h >> 13;
  return float(h & 0xffffff) / 16777216.f;
}

// Smooth hills of size 1.
inline float Noise(vec2 p) {
  const vec2 cell = glm::floor(p);
  vec2 f = p - cell;
  f = f * f * (3.f - 2.f * f);
  const auto corner = [&](float x, float y) { return Hash(cell.x + x, cell.y + y, 5); };
  return glm::mix(glm::mix(corner(0, 0), corner(1, 0), f.x), glm::mix(corner(0, 1), corner(1, 1), f.x), f.y);
}
// The same with smaller hills on it.
inline float RoughNoise(vec2 p) { return Noise(p) * .55f + Noise(p * 2.1f + 9.f) * .3f + Noise(p * 4.3f + 4.f) * .15f; }

} // namespace ember
