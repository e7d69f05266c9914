#pragma once
#include "game/ui/buildings/next_level.h"

namespace Orbek {

// What a tower's next level brings.
std::vector<Gain> TowerGains(const BuildingBase& building);

} // namespace Orbek
