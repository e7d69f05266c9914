// Moves the main camera by touch: one finger pans along the ground and flings, two fingers or the wheel zoom.
#pragma once
#include "engine/core/world.h"

namespace ember {

class TouchCamera : public Component {
public:
  float nearest = 12, farthest = 60; // zoom distances
  float damping = 600;               // of a fling: per cent of its speed lost in a second
  vec2 min{-1000}, max{1000};        // x and z that the player can bring to the middle of the screen
  FIELDS(nearest, farthest, damping, min, max)

  // While the player drags something of the scene, the camera stands still.
  void SetDragging(bool dragging) { dragging_ = dragging; }
  // From the camera along its line of sight to the ground.
  float Zoom() const;
  void SetZoom(float distance);
  void SetBounds(vec2 min, vec2 max) { this->min = min, this->max = max; }
  bool Moving() const; // the player's finger or a fling moves it
  void StopFling() { fling_ = vec2(0); }

  void OnFrame() override;
  void OnDisable() override;

private:
  bool dragging_ = false;
  vec2 fling_{0};
};

} // namespace ember
