// A village that grows clears its woods in rings, from the middle outwards: leaves and dust, and the meadow lies open.
#pragma once
#include "game/map/wm_mgr.h"

namespace Orbek {

// Shows how they go; the nodes themselves may end at once.
void ClearInRings(Component& owner, const WMMgr::Nodes& nodes, vec3 middle);

} // namespace Orbek
