#include "engine/render/view.h"

namespace ember {

bool Inside(const mat4& through, const Box& box) {
  const mat4 rows = glm::transpose(through);
  const vec3 center = box.Center(), half = box.Size() * .5f;
  for (const vec4& side : {rows[3] + rows[0], rows[3] - rows[0], rows[3] + rows[1], rows[3] - rows[1]})
    if (glm::dot(vec3(side), center) + glm::dot(glm::abs(vec3(side)), half) + side.w < 0) return false;
  return true;
}

} // namespace ember
