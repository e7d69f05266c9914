// What a view of the world is seen through, and the way between its points and those of the screen.
#pragma once
#include "engine/core/object.h"
#include "engine/core/world.h"

namespace ember {

struct Ray {
  vec3 from{0}, direction{0, -1, 0}; // of length 1
  vec3 At(float distance) const { return from + direction * distance; }
  // Where it meets the plane through `point`; none when it never does.
  std::optional<vec3> Meet(vec3 point, vec3 normal = {0, 1, 0}) const;
};

// Looks along its object's +z. Screen points are pixels from the bottom left, as the input gives them.
class Camera : public Component {
public:
  bool main = true; // drawn, and found by Main()
  bool orthographic = false;
  float fieldOfView = 34; // degrees, top to bottom
  float size = 5;         // orthographic: half the height that it sees
  float nearest = 1, farthest = 120;

  // x and y in pixels, z the distance in front of the camera (negative behind it).
  vec3 ToScreen(vec3 world) const;
  // x and y from 0 to 1 across the screen, z as above.
  vec3 ToView(vec3 world) const;
  Ray ToRay(vec2 screen) const;
  // Where the screen point lies on level ground; none above the horizon.
  std::optional<vec3> ToGround(vec2 screen, float height = 0) const { return ToRay(screen).Meet({0, height, 0}); }

  mat4 ViewMatrix() const;
  mat4 ProjectionMatrix() const;

  // The active main camera, or none. Each scene has its own, so look it up again instead of keeping it.
  static Ref<Camera> Main();

  void OnEnable() override;
  void OnDisable() override;
  FIELDS(main, orthographic, fieldOfView, size, nearest, farthest)
};

} // namespace ember
