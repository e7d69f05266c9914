// Short taps on things of the island that aren't buildings: the fruit basket, boxes, the pirate ship.
#pragma once
#include "engine/core/event.h"
#include "engine/input/input.h"
#include "game/framework/orbek.h"

namespace Orbek {

class RaycastMgr : public Component {
public:
  float fingerMoveDistance = 20; // pixels
  float clickTime = 1.5f;        // seconds
  FIELDS(fingerMoveDistance, clickTime)
  void OnFrame() override;

  // Something with a tag was tapped. Whoever put it there listens.
  inline static Event<SceneObject&> tapped;

private:
  void ShootPointRay(vec2 point);
  void HandleCompareTag(SceneObject& hit);
  bool mouseMoved_ = false; // this touch isn't a tap
  vec2 enterVec2_{0};
  double enterTime_ = 0;
};

} // namespace Orbek
