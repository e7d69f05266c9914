#include "engine/render/ground_painter.h"
#include "engine/render/world_shaders.h"

namespace ember {

using namespace shaders;

GroundPainter::GroundPainter()
    : green_(WorldProgram("ground", "", {Light, shaders::GroundVertex}, {Fragment, GroundFragment})),
      snowy_(
          WorldProgram("snowy ground", "#define SNOW\n", {Light, shaders::GroundVertex}, {Fragment, GroundFragment})),
      depth_(WorldProgram("ground depth", "#define DEPTH\n", {shaders::GroundVertex}, {DepthFragment})) {}

void GroundPainter::Draw(Brush& brush) const {
  if (!brush.scenery.terrain) return;
  brush.Use(brush.Depth() ? depth_ : brush.scenery.light.thawed.g > 0 ? snowy_ : green_);
  for (const Terrain::Tile& tile : brush.scenery.terrain->tiles)
    if (Inside(brush.Through(), tile.box)) {
      glBindVertexArray(tile.array);
      glDrawElements(GL_TRIANGLES, tile.count, GL_UNSIGNED_SHORT, nullptr);
      brush.triangles += size_t(tile.count / 3);
    }
}

} // namespace ember
