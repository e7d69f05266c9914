// What the windows of heroes say and show alike.
#pragma once
#include "game/cards/card_data.h"
#include <string>

namespace Orbek {

using Hero = PZBSpecialRole_PropertyBase;

const Hero& HeroOf(int id);
bool BuildIsHave(const Hero& hero);           // the buildings stand without which the hero doesn't come
std::string BuildingNeeded(const Hero& hero); // "Needs Hospital, level 2"; empty when there is none

// Does something for this island, besides fighting. Who helps in buildings does so where these can be built.
bool HelpsHere(const Hero& hero);
// "Lumberjack strength +22%"; empty when it doesn't help here.
std::string HelpOf(const CardData& card);

// What one has and what it takes, on a dark plate: green, or red when it isn't enough.
std::string HasOf(int64_t has, int64_t needs);

} // namespace Orbek
