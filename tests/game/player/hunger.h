// What somebody did since he was hungry: told when he starves, which ought not to happen beside full pots.
#pragma once
#include "engine/core/event.h"
#include "game/villagers/ai_fsm_control.h"

namespace Orbek {

class Hunger {
public:
  Hunger();
  void Look(double now); // every few seconds
  int starved = 0;

private:
  void Tell();

  struct Log {
    std::string last;
    bool told = false;
    std::vector<std::string> lines;
  };
  struct : Owner {
  } ears_;
  std::map<const AIFSMControl*, Log> hungry_;
};

} // namespace Orbek
