// Heroes for scripts.
#include "game/start/game_command.h"
#include "game/state/player_data_mgr.h"
#include "game/ui/cards/hero_words.h"
#include <cstdio>

namespace Orbek {

GAME_COMMAND(hero, "ID [FRAGMENTS [LEVELS]]", "joins, or brings fragments, and learns so many levels") {
  int id = 0, fragments = 1, levels = 0;
  // Numbers that are left out keep their defaults: "7" alone means hero 7, one fragment, no
  // levels.
  std::sscanf(arguments.c_str(), "%d %d %d", &id, &fragments, &levels);
  if (!PZBSpecialRole_DataGetter::GetData().Has(id)) throw std::runtime_error("there is no such hero");
  if (!GMData::GetCard(id)) GMData::AddCard(id);
  CardData& card = GMData::AddCard(id, fragments);
  for (; levels > 0 && (card.IsCanUpLv() || card.IsCanUpStarLv()); --levels) {
    // When only a star can still be won, it comes first and isn't counted in levels. The loop ends
    // early once neither can rise.
    if (!card.IsCanUpLv()) card.UpCardStarLv();
    card.UpCardLv();
  }
}

} // namespace Orbek
