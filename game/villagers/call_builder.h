// Only free monkeys build, and they go where they are called.
#pragma once
#include "game/buildings/building_base.h"

namespace Orbek {

// Whoever comes to build, or is hired, comes to this site first from now on.
void BuildFirst(const BuildingBase& site);
// And the nearest builder leaves another one for it; when everybody has a job, the nearest gatherer leaves his. False:
// there is nobody.
bool CallBuilder(BuildingBase& site);

} // namespace Orbek
