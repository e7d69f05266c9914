// Moves its camera by touch: one finger pans along the ground and flings, two fingers or the wheel zoom.
#pragma once
#include "engine/ui/pointer.h"
#include "engine/world/camera.h"

namespace ember {

// While it is disabled the player can't move the camera. Code may move it at any time, which ends a fling.
class TouchCamera : public Component {
public:
  float nearest = 24, farthest = 64; // zoom distances
  float damping = 600;               // of a fling: the per cent of its speed that it loses in a second
  vec2 min{-1000}, max{1000};        // x and z to which the player may move the middle of the view
  FIELDS(nearest, farthest, damping, min, max)

  // The distance from the camera along its line of sight to the ground.
  float Zoom() const;
  // While the player drags something of the scene, the camera stands still.
  void SetDragging(bool dragging) { dragging_ = dragging; }
  bool Dragging() const { return dragging_; }
  // From here on this finger moves the view, too, though it began over the interface.
  void Take(const Pointer& finger);
  void Wheel(float notches, vec2 around);

  void OnFrame() override;
  void OnDisable() override;

private:
  struct Finger {
    int id;
    vec2 start, now;
    bool moved; // farther than a tap does
  };
  void FollowFingers();
  void Pan(vec2 from, vec2 to);
  void Pull(vec3 way);
  void ZoomBy(float factor, vec2 around);

  std::vector<Finger> fingers_; // those that didn't begin over the interface, and those it has taken
  vec3 speed_{0};               // of the ground below the finger, then of the fling
  vec3 left_{0};                // where it left the camera
  bool dragging_ = false;
};

// For an element over the scene, such as the signs of houses: a drag that begins there, and the wheel, go to the camera.
class MovesView : public Component, public DragHandler {
public:
  void OnBeginDrag(const Pointer& finger) override;
  void OnDrag(const Pointer&) override {}
  void OnWheel(float notches) override;
};

} // namespace ember
