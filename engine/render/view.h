// Where the world is seen from.
#pragma once
#include "engine/render/mesh.h"

namespace ember {

struct View {
  View() = default;
  View(const mat4& view, const mat4& projection, vec3 target)
      : view(view), projection(projection), through(projection * view), eye(glm::inverse(view)[3]), target(target),
        distance(glm::length(eye - target)) {}
  mat4 view{1}, projection{1}, through{1}; // the last is both
  vec3 eye{0}, target{0};                  // it looks at that on the ground
  float distance = 48;
  bool Far() const { return distance > 25; } // models are drawn a little coarser
};

// False when the box lies beyond one side of the picture that is seen through the matrix.
bool Inside(const mat4& through, const Box& box);

} // namespace ember
