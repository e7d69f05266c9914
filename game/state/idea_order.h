// The player learns an idea, or more of it: what stands in the way, or it is paid and known.
#pragma once
#include "engine/core/ordered_map.h"
#include "game/state/refusal.h"
#include "game/tables/orbek.h"

namespace Orbek {

bool IdeaIsOpen(int technology);                // what it needs is known
OrderedMap<int, int> IdeaPrice(int technology); // of its next level; empty at the highest
Refusal MayLearn(int technology);
Refusal OrderIdea(int technology);
bool SomethingToLearn(); // now, with what there is

} // namespace Orbek
