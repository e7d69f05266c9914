// An upright rectangle on a plane; y grows upwards.
#pragma once
#include <glm/glm.hpp>

namespace ember {

struct Area {
  glm::vec2 min{0}, max{0};

  glm::vec2 Size() const { return max - min; }
  glm::vec2 Center() const { return (min + max) * 0.5f; }
  bool Contains(glm::vec2 point) const {
    return point.x >= min.x && point.x < max.x && point.y >= min.y && point.y < max.y;
  }
  // Smaller by this much on each side.
  Area Inset(float by) const { return {min + by, max - by}; }
  bool operator==(const Area& other) const { return min == other.min && max == other.max; }
};

} // namespace ember
