// What stands in the way of a purchase.
#pragma once

namespace Orbek {

enum class Refusal {
  None,
  Busy,  // the last one is still under way
  Top,   // there is no further level
  First, // something else comes first: a star, another idea
  Fame,
  Goods,
};

} // namespace Orbek
