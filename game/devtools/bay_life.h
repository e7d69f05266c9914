// The demonstration bay comes to life: its monkeys stroll round huts and barrels while days go by.
#pragma once
#include "engine/nav/nav.h"
#include "game/tables/orbek.h"

namespace Orbek {

// On the scene: makes the ground walkable, everything on it an obstacle, and lets time pass.
class BayLife : public Component {
public:
  float hours = 12; // seconds that each time of day lasts
  FIELDS(hours)
  void OnStart() override;
};

// Walks from one place to another, with a little rest in between.
class Stroller : public Component {
public:
  float range = 6;
  FIELDS(range)
  void OnStart() override;
  void OnFrame() override;

private:
  float rest_ = 0;
};

} // namespace Orbek
