#pragma once
#include "engine/core/object.h"
#include "game/tables/orbek.h"

namespace Orbek {

// Turns the light on its object to the chapter's time of day: day, dusk, night, dawn.
class DayLight : public Component {
public:
  void OnStart() override { Turn(0); }
  void OnFrame() override { Turn(4); }
  void Show(float seconds) { shown_.clear(), Turn(seconds); } // after something else has lit the island

private:
  void Turn(float seconds);
  std::string shown_;
};

} // namespace Orbek
