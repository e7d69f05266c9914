// Which goods were missing, and which piled up. A good is missing while there isn't enough of it for the cheapest thing
// that one could order now; it piles up when there is many times what the dearest thing of the island costs.
#pragma once
#include "engine/core/ordered_map.h"
#include "game/tables/orbek.h"
#include <map>

namespace Orbek {

class Shortage {
public:
  void Look(double now); // as often as one looks at the game, away or not
  void Tell() const;

private:
  struct Good {
    double since = -1, longest = 0, ended = 0; // seconds of play; and when that was
    int most = 0;
  };
  std::map<int, Good> goods_;
  int chapter_ = 0;
  double last_ = 0, played_ = 0;
};

// All that a level of a building takes, what is paid and what is hauled to the site.
OrderedMap<int, int> CostOf(int kind, int level);

// How much of what the island offers stands: levels of buildings, from 0 to 1.
float Built();

} // namespace Orbek
