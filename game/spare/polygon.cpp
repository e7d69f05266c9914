/*
 * Measures a polygon from its corners: its box, its middle, its balance point and whether it holds
 * a point. Both loops join the last corner to the first, so the first needn't be repeated. Without
 * corners the results are 0 and false.
 */
#include "game/spare/polygon.h"
#include <algorithm>

namespace Orbek::polygon {
namespace {

float X(vec2 point) { return point.x; }
float Y(vec2 point) { return point.y; }

} // namespace

float GetMinX(const Corners& corners) { return corners.empty() ? 0 : std::ranges::min(corners, {}, X).x; }
float GetMaxX(const Corners& corners) { return corners.empty() ? 0 : std::ranges::max(corners, {}, X).x; }
float GetMinY(const Corners& corners) { return corners.empty() ? 0 : std::ranges::min(corners, {}, Y).y; }
float GetMaxY(const Corners& corners) { return corners.empty() ? 0 : std::ranges::max(corners, {}, Y).y; }
vec2 GetCenterPoint(const Corners& corners) {
  return vec2(GetMinX(corners) + GetMaxX(corners), GetMinY(corners) + GetMaxY(corners)) / 2.f;
}

vec2 GetCenterOfGravityPoint(const Corners& corners) {
  float area = 0;
  vec2 sum(0);
  for (size_t i = 0; i < corners.size(); ++i) {
    const vec2 from = corners[i], to = corners[(i + 1) % corners.size()];
    // Signed by the direction of the side, so parts outside the polygon cancel out and either
    // winding works. The square (0,0), (0,2), (2,2), (2,0) gives 0, 2, 2, 0: area 4, sum (4,4),
    // centre (1,1).
    const float triangle = (to.x * from.y - to.y * from.x) / 2; // between this side and the origin
    area += triangle;
    sum += (from + to) * triangle / 3.f;
  }
  return area == 0 ? GetCenterPoint(corners) : sum / area;
}

bool ContainsPoint(const Corners& corners, vec2 point) {
  bool inside = false;
  for (size_t i = 0; i < corners.size(); ++i) {
    const vec2 from = corners[i], to = corners[(i + 1) % corners.size()];
    // A corner level with the point counts as above for neither of its sides, so it isn't crossed
    // twice. Level sides drop out here too, which keeps the division below from being by 0.
    if ((point.y < from.y) == (point.y < to.y)) continue;
    if (point.x < to.x + (point.y - to.y) * (from.x - to.x) / (from.y - to.y)) inside = !inside;
  }
  return inside;
}

} // namespace Orbek::polygon
