// Cooldowns that several parts of the game ask for, by their names in the saved game.
#pragma once
#include <string>

namespace Orbek {

inline const std::string SignalFire = "UISearchPop", HiredHands = "ads_PartTimeJob", NextLanding = "landing",
                         NextStamina = "stamina", BasketStays = "guolanShowCD";

// What helps for a while, or lies there to be taken. All others are waited for.
inline bool Lasts(const std::string& id) { return id.starts_with("adv_eff_") || id == BasketStays; }

} // namespace Orbek
