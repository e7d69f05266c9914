// What the island made while the player was away.
#pragma once
#include "engine/core/ordered_map.h"
#include "game/tables/orbek.h"

namespace Orbek {

struct OfflineEarnings {
  int away = 0; // minutes
  int most = 0; // minutes that count
  int Counted() const { return away < most ? away : most; }
  OrderedMap<int, int> resources; // what there is room for; the window pays it twice
  bool storesFull = false;        // there was no room for all of it

  static OfflineEarnings Now();
};

} // namespace Orbek
