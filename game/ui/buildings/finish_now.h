// Diamonds do the rest of the work on a building at once: its construction, or its next level.
#pragma once
#include "game/buildings/building_base.h"

namespace Orbek {

struct FinishNow {
  static bool Offered(); // from some level of the boat on
  static int Price(const BuildingBase& building);
  // False, with the diamonds on offer instead, when there are too few.
  static bool Buy(BuildingBase& building);
};

} // namespace Orbek
