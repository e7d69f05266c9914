// Whatever holds cells of the grid: buildings, obstacles, wild nodes.
#pragma once

namespace Orbek {

// The cells only tell holders apart. A holder gives its cells back before it ends.
class IOccupyGridable {
public:
  virtual ~IOccupyGridable() = default;
};

} // namespace Orbek
