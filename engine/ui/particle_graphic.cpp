/*
 * Paints the particles of its own object as turned squares, in one mesh for flecks that do not
 * glow and then one for those that do. The flecks' places go into the mesh as they are, with no
 * matrix applied, so the graphic's rectangle does not move them. Its colour, opacity and grey do
 * count, by way of `Ink`.
 */
#include "engine/ui/particle_graphic.h"
#include "engine/content/sprite.h"
#include "engine/world/particles.h"

namespace ember {
namespace {

std::shared_ptr<const Sprite> Sheet() {
  static const auto sheet = [] {
    const ivec2 size = FleckSheetSize();
    return std::make_shared<const Sprite>(Sprite{.width = size.x, .height = size.y, .rgba = FleckSheet()});
  }();
  return sheet;
}

} // namespace

void ParticleGraphic::Paint(Painter& painter, const Painted& as) {
  const Particles* particles = Get<Particles>();
  if (!particles) return;
  std::vector<Fleck> flecks;
  particles->Collect(flecks);
  std::vector<MeshPoint> points;
  std::vector<uint16_t> triangles;
  for (const bool glow : {false, true}) {
    points.clear();
    triangles.clear();
    for (const Fleck& fleck : flecks) {
      if ((fleck.glow > .5f) != glow) continue;
      const auto first = uint16_t(points.size());
      const vec4 area = FleckArea(int(fleck.shape));
      const float c = std::cos(fleck.turn), s = std::sin(fleck.turn);
      for (vec2 corner : {vec2(-1, -1), vec2(1, -1), vec2(1, 1), vec2(-1, 1)}) {
        // A quarter turn brings the corner (1, -1) to (1, 1).
        const vec2 turned(c * corner.x - s * corner.y, s * corner.x + c * corner.y);
        points.push_back({fleck.place + vec3(turned * fleck.size, 0),
                          {corner.x < 0 ? area.x : area.z, corner.y < 0 ? area.w : area.y},
                          vec4(glm::sqrt(vec3(fleck.color)), fleck.color.a)});
      }
      // The second fleck starts at point 4 and takes 4, 5, 6 and 4, 6, 7.
      for (int i : {0, 1, 2, 0, 2, 3}) triangles.push_back(uint16_t(first + i));
    }
    if (points.empty()) continue;
    Look look = as.Ink(color);
    // `Ink` knows nothing of glow, so it is set here for the whole mesh.
    look.glow = glow;
    painter.DrawMesh(points, triangles, Sheet(), mat4(1), look);
  }
}

} // namespace ember
