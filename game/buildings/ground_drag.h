// Drags something along the ground with a finger. Near the screen's edge the camera goes along.
#pragma once
#include "engine/core/component.h"
#include "game/tables/orbek.h"

namespace Orbek {

class GroundDrag {
public:
  // In every frame. It is caught by its collider; `moveTo` gets the point below the finger, or, where nobody may build,
  // where it is already.
  void Follow(Component& dragged, const std::function<void(vec3)>& moveTo);
  void End();            // lets go
  bool anywhere = false; // not only where one may build

private:
  bool held_ = false;
};

} // namespace Orbek
