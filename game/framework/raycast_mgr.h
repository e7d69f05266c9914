// Short taps on the island: one finger, one ray, one thing.
#pragma once
#include "engine/core/event.h"
#include "engine/input/input.h"
#include "game/tables/orbek.h"

namespace Orbek {

class RaycastMgr : public Component {
public:
  float fingerMoveDistance = 20; // pixels
  float clickTime = 1.5f;        // seconds; a building takes longer ones, too
  FIELDS(fingerMoveDistance, clickTime)
  void OnFrame() override;

  // Something was tapped: a building, a basket, a chest, the pirate ship. Whoever put it there listens.
  inline static Event<SceneObject&> tapped;
  inline static bool asleep = false; // while something is being placed

private:
  void ShootPointRay(vec2 point, bool isLong);
  void HandleCompareTag(SceneObject& hit);
  bool mouseMoved_ = false; // this touch isn't a tap
  vec2 enterVec2_{0};
  double enterTime_ = 0;
};

} // namespace Orbek
