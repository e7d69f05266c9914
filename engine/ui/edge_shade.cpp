/*
 * Paints a ring of triangles between two ellipses, clear along the inner one and opaque along the
 * outer.
 */
#include "engine/ui/edge_shade.h"

namespace ember {

COMPONENT(EdgeShade)

void EdgeShade::Paint(Painter& painter, const Painted& as) {
  constexpr int Steps = 48;
  const Area& area = as.spot.area;
  std::vector<MeshPoint> points;
  std::vector<uint16_t> triangles;
  // Goes to 48 inclusive: the last pair of points lies on the first, which closes the ring.
  for (int i = 0; i <= Steps; ++i) {
    const float angle = glm::two_pi<float>() * float(i) / Steps;
    const vec2 way = vec2(std::cos(angle), std::sin(angle)) * half;
    for (float part : {clear, 1.f})
      points.push_back({vec3(glm::mix(area.min, area.max, middle + way * part), 0), {}, vec4(1, 1, 1, part == 1)});
    const auto first = uint16_t(i * 2);
    // Step 1 begins at point 2 and spans 2, 3, 5 and 2, 5, 4.
    if (i < Steps)
      for (int corner : {0, 1, 3, 0, 3, 2}) triangles.push_back(uint16_t(first + corner));
  }
  painter.DrawMesh(points, triangles, nullptr, as.spot.place, as.Ink(color));
}

} // namespace ember
