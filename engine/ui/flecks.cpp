/*
 * Paints the flecks of a particle system as textured squares, in one mesh for those that do not
 * glow and a second one above it for those that do. Two are needed because glow is set for a mesh
 * as a whole.
 */
#include "engine/ui/flecks.h"
#include "engine/content/sprite.h"
#include "engine/world/particles.h"

namespace ember {
namespace {

const std::shared_ptr<const Sprite>& Sheet() {
  // Made at the first call and kept, so that all meshes share one sprite.
  static const auto sheet = [] {
    const ivec2 size = FleckSheetSize();
    auto made = std::make_shared<Sprite>();
    made->width = size.x;
    made->height = size.y;
    made->rgba = FleckSheet();
    return std::shared_ptr<const Sprite>(made);
  }();
  return sheet;
}

} // namespace

void PaintParticles(Painter& painter, const Particles& particles, float opacity) {
  std::vector<Fleck> flecks;
  particles.Collect(flecks);
  std::vector<MeshPoint> points;
  std::vector<uint16_t> triangles;
  for (const bool glow : {false, true}) {
    points.clear();
    triangles.clear();
    for (const Fleck& fleck : flecks) {
      // The indices have 16 bits. The check lets 15001 flecks of four points into a mesh, and the
      // highest index is then 60003; further ones are left out.
      if ((fleck.glow > 0.5f) != glow || points.size() > 60000) continue;
      const auto first = uint16_t(points.size());
      const vec4 area = FleckArea(int(fleck.shape)), color(glm::sqrt(vec3(fleck.color)), fleck.color.a);
      // The corners lie at -1 and 1, so `size` is half a side.
      const vec2 across = vec2(std::cos(fleck.turn), std::sin(fleck.turn)) * fleck.size, up(-across.y, across.x);
      for (const vec2 corner : {vec2(-1, -1), vec2(1, -1), vec2(1, 1), vec2(-1, 1)})
        points.push_back({fleck.place + vec3(across * corner.x + up * corner.y, 0),
                          {corner.x < 0 ? area.x : area.z, corner.y < 0 ? area.w : area.y},
                          color});
      for (const int i : {0, 1, 2, 0, 2, 3}) triangles.push_back(uint16_t(first + i));
    }
    if (!points.empty()) painter.DrawMesh(points, triangles, Sheet(), mat4(1), {{1, 1, 1, opacity}, false, glow});
  }
}

} // namespace ember
