// What a kind of building is: asked here, answered nowhere else.
#pragma once
#include "game/tables/building_tables.h"
#include "game/tables/orbek.h"

namespace Orbek {

struct BuildingKind {
  bool store = false;   // keeps what it has until someone fetches it
  bool gathers = false; // its villagers bring that from the wild
  bool shines = false;  // and drives the dark away
  bool tower = false;   // its guards stay by night and sleep by day
  bool armed = false;   // soldiers and guards: a raid calls them
  bool nights = false;  // there is work by night, too
  int plunder = 0;      // the resource that raiders carry off
};
const BuildingKind& KindOf(BuildFunType type);

} // namespace Orbek
