// What woods, rocks and bushes can give, however many gather there.
#pragma once

namespace Orbek {

// A minute, on average over a day. No limit for what is made, not found.
float WildYield(int resource);

} // namespace Orbek
