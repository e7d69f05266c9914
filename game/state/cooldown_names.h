// Cooldowns that several parts of the game ask for, by their names in the saved game.
#pragma once
#include <string>

namespace Orbek {

inline const std::string SignalFire = "UISearchPop", HiredHands = "ads_PartTimeJob";

} // namespace Orbek
