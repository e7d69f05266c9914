// The player orders the next level of a building: what stands in the way, or it is paid and begins.
#pragma once
#include "game/state/refusal.h"

namespace Orbek {

class BuildingBase;

Refusal MayUpgrade(const BuildingBase& building);
Refusal OrderUpgrade(BuildingBase& building);

} // namespace Orbek
