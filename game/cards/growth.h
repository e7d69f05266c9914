// The player lets a hero grow: what stands in the way, or it is paid and done.
#pragma once
#include "game/cards/card_data.h"
#include "game/state/refusal.h"

namespace Orbek {

enum class Growth {
  Level,     // for pearls
  Collected, // a level too, for fragments of the card
  Star,
  Skill,
  Gear,
};

struct GrowthPrice {
  int resource = 0, num = 0;
  int fragments = 0;
  int star = 0; // the hero needs it first
};
GrowthPrice PriceOf(const CardData& card, Growth growth); // of the next step

int LevelOf(const CardData& card, Growth ability); // of a skill, or of gear
int TopLevelOf(Growth ability);

Refusal MayGrow(const CardData& card, Growth growth);
inline bool CanGrow(const CardData& card, Growth growth) { return MayGrow(card, growth) == Refusal::None; }
Refusal OrderGrowth(CardData& card, Growth growth);

} // namespace Orbek
