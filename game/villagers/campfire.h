// The camp's fire: at nightfall some sit round it for a while before they go to bed. Its children are the seats.
#pragma once
#include "game/framework/singleton.h"

namespace Orbek {

class AIFSMControl;

class Campfire : public Singleton<Campfire> {
public:
  static bool IsEvening(); // it is time to sit there
  // His seat; none when all are taken.
  const Transform* Seat(AIFSMControl& guest);
  void Leave(const AIFSMControl& guest);

private:
  std::vector<Ref<AIFSMControl>> guests_; // by seat
};

} // namespace Orbek
