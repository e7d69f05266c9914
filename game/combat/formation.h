// Where the soldiers of one barracks stand.
#pragma once
#include "game/framework/orbek.h"
#include <utility>

namespace Orbek {

// The places, as two indices, of the soldiers after the first.
std::pair<int, int> ComputeFollowPosIndex(int soldiers, int curIndex);

} // namespace Orbek
