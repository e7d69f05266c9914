/*
 * Gives a test the heroes of a player who has come as far as a given chapter, and puts them into
 * the cave.
 */
#include "tests/game/veteran.h"
#include "game/cave/cave.h"
#include "game/start/game_command.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/card_tables.h"

namespace Orbek {

void BringAlong(int chapter) {
  int heroes = 0;
  for (const auto& role : PZBSpecialRole_DataGetter::GetArray())
    if (role.ID != int(CardNpcType::GoldenWarrior) && ++heroes <= 13) { // him few have by then
      CardData& card = GMData::AddCard(role.ID);
      // The comparison counts as 1 when true: in chapter 3 the first Cave::Places heroes get 3
      // stars and level 30, the others 2 and 20.
      card.StarLv = chapter - (heroes > Cave::Places);
      card.lv = 10 * card.StarLv;
      Cave::Join(role.ID);
    }
  ScriptCommand::Play("stage", "101");
}

} // namespace Orbek
