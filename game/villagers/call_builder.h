// Only free monkeys build, and they go where they are called.
#pragma once
#include "game/buildings/building_base.h"

namespace Orbek {

// Builders come to this site first from now on. The nearest leaves another one for it; when everybody has a job, the
// nearest gatherer leaves his. False: there is nobody.
bool CallBuilder(BuildingBase& site);

} // namespace Orbek
