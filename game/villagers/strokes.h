// Gathering from a wild node, stroke by stroke. Villagers and hired hands do it alike.
#pragma once
#include "engine/core/object.h"
#include "game/tables/orbek.h"

namespace Orbek {

class AIAmControl;
class AIAttribute;
class WildMine;

class Strokes {
public:
  void Begin() { since_ = 0; } // at another node
  // In every frame there: he works, and the node shakes. True when a stroke lands.
  bool Land(WildMine& node, AIAmControl* body, const AIAttribute& able, float seconds);

private:
  float since_ = 0; // the last one
};

// What falls off at one, with the number that rises; `doubled` is how it reads while videos double it.
int StrikeNode(WildMine& node, float strength, int id, SceneObject& by, int musicId, const char* doubled);

} // namespace Orbek
