// Fewer triangles for what is seen from afar.
#pragma once
#include "tools/pack/model/build.h"

namespace ember::pack {

// Merges corners as long as surfaces shift by no more than about this, in units. Normals become soft but at sharp
// edges, so that faces share most of their corners.
void Coarsen(std::vector<Triangle>& triangles, float shift);

} // namespace ember::pack
