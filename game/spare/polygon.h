// Any polygon on the ground, by its corners in order. The y of a point is the z of the world.
#pragma once
#include "engine/core/maths.h"
#include "game/tables/orbek.h"
#include <vector>

namespace Orbek::polygon {

using Corners = std::vector<vec2>;

// Of the box round it; 0 without corners.
float GetMinX(const Corners& corners);
float GetMaxX(const Corners& corners);
float GetMinY(const Corners& corners);
float GetMaxY(const Corners& corners);
vec2 GetCenterPoint(const Corners& corners);

// Where its area would balance. Without any area, the middle of its box.
vec2 GetCenterOfGravityPoint(const Corners& corners);
// Whether a ray from the point crosses an odd number of its sides.
bool ContainsPoint(const Corners& corners, vec2 point);

} // namespace Orbek::polygon
