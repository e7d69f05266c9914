/*
 * Reads heights and raggedness from square grids of bytes, blending the four points round a place.
 * Neither checks the length of its bytes, so Sound must have held before.
 */
#include "engine/world/island.h"
#include <cstring>

namespace ember {
namespace {

// Between the four nearest points of a square of values that spans the island.
template <class At> float Between(float size, int points, float x, float z, const At& at) {
  // Places outside get the value at the rim. Stopping just short of the last point keeps a
  // neighbour for the blend: with 97 points p ends at 95.999, between 95 and 96.
  const vec2 p = glm::clamp((vec2(x, z) / size + .5f) * float(points - 1), vec2(0), vec2(float(points) - 1.001f));
  const ivec2 cell(p);
  const vec2 f = p - vec2(cell);
  const auto value = [&](int i, int j) { return at(size_t((cell.y + j) * points + cell.x + i)); };
  return glm::mix(glm::mix(value(0, 0), value(1, 0), f.x), glm::mix(value(0, 1), value(1, 1), f.x), f.y);
}

} // namespace

float Island::Height(float x, float z) const {
  return Between(size, heightSize, x, z, [&](size_t i) {
    int16_t height;
    // Copied, since bytes in a string need not be aligned for an int16_t. 1500 becomes 1.5 units.
    std::memcpy(&height, &heights[i * sizeof height], sizeof height);
    return float(height) / 1000;
  });
}

float Island::Ragged(float x, float z) const {
  // Without the cast a signed char would make 200 into -56.
  return Between(size, mapSize, x, z, [&](size_t i) { return float(uint8_t(ragged[i])) / 255; });
}

bool Island::Sound() const {
  const auto square = [](int side) { return size_t(side) * size_t(side); };
  return size > 0 && paintSize > 0 && mapSize > 1 && heightSize > 1 && paint.size() == square(paintSize) * 4 &&
         ragged.size() == square(mapSize) && shore.size() == square(mapSize) &&
         heights.size() == square(heightSize) * 2;
}

} // namespace ember
