/*
 * Two commands write to the saved record directly: one gives heroes and fills the team, the other
 * sets the stage reached and opens the way to it.
 */
#include "game/cave/cave.h"
#include "game/start/game_command.h"
#include "game/state/player_data_mgr.h"
#include <sstream>

namespace Orbek {

GAME_COMMAND(heroes, "NUMBER LEVEL", "so many heroes are here, that far, and the first five go to the cave") {
  std::istringstream words(arguments);
  int number = 5, level = 1;
  words >> number >> level;
  for (const auto& role : PZBSpecialRole_DataGetter::GetArray()) {
    if (number-- <= 0) return;
    CardData& card = GMData::AddCard(role.ID);
    card.lv = level;
    // Levels 1 to 10 give 1, and 11 gives (11 + 9) / 10 = 2.
    card.StarLv = (level + 9) / 10;
    Cave::Join(role.ID);
  }
}
GAME_COMMAND(stage, "NUMBER", "so far one has come in the cave; all stages up to it are open") {
  Cave::Data().levelId = std::atoi(arguments.c_str());
  // IsUnlockMap notes free stages itself; only those it refuses are added here, so none is noted
  // twice.
  for (int level = 1; level <= Cave::Level(); ++level)
    if (!Cave::IsUnlockMap(level)) Cave::Data().awardPzbId.push_back(level);
}

} // namespace Orbek
