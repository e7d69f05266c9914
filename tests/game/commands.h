// Sets a scene with the commands of scripts. Unlike Game::Play it leaves the game running.
#pragma once
#include "engine/platform/script.h"
#include "tests/game/game_test.h"
#include <sstream>

namespace Orbek {

inline void Commands(Game& game, const std::string& script) {
  std::istringstream lines(script);
  for (std::string line; std::getline(lines, line);) {
    const size_t space = line.find(' ');
    const std::string name = line.substr(0, space), arguments = space == line.npos ? "" : line.substr(space + 1);
    if (name == "wait") game.Run(std::chrono::duration<double>(NumberFrom(arguments)));
    else ScriptCommand::Play(name, arguments);
  }
}

} // namespace Orbek
