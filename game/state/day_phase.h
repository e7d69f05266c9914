#pragma once
#include "game/tables/world_tables.h"

namespace Orbek {

// The part of the day that it is in this chapter: day, dusk, night or dawn, with IDs from 1.
const PZBDayNight_PropertyBase& DayPhase();

} // namespace Orbek
