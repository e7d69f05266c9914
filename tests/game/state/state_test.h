// A saved game and the tables that a test names, without the rest of the game.
#pragma once
#include "game/state/player_data_mgr.h"
#include "game/tables/orbek.h"
#include "tests/engine/in_world.h"
#include "tests/game/forget_game.h"
#include "tests/game/own_tables.h"

namespace Orbek {

struct StateTest : InWorld {
  std::map<std::string, std::string> tables; // as JSON
  OwnTables own{[this](const std::string& asset) {
                  const auto text = tables.find(asset);
                  return text == tables.end() ? Node() : ParseJson(text->second, asset);
                },
                PlayerDataMgr::CurChapterID};
  DateTime now = DateTime::At(2026, 3, 5, 12);
  int zone = 0; // seconds

  StateTest() {
    world.clock.date = [this] { return now; };
    world.clock.zone = [this] { return zone; };
    PlayerDataMgr::data = std::make_unique<PlayerData>();
    PlayerDataMgr::data->playerDayTime = PlayerDataMgr::data->playerLostFocusTime = now;
  }
  ~StateTest() override { ForgetGame(); }
};

} // namespace Orbek
