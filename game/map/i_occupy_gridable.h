// Whatever holds cells of the grid: buildings, obstacles, wild nodes.
#pragma once
#include "game/framework/orbek.h"

namespace Orbek {

// The cells only tell holders apart. A holder gives its cells back before it ends.
class IOccupyGridable {
public:
  virtual ~IOccupyGridable() = default;
};

// Stamps itself into the grid when a chapter begins.
class MapObstacle {
public:
  virtual ~MapObstacle() = default;
  virtual void GridObstracle() = 0;
};

} // namespace Orbek
