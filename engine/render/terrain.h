// The ground as the graphics card holds it.
#pragma once
#include "engine/render/mesh.h"

namespace ember {

struct GroundVertex {
  vec3 place;
  int8_t normal[4];
};

struct Terrain {
  // A square of ground that is left out while nobody sees it.
  struct Tile {
    Box box;
    gl::Handle array, vertices, triangles;
    int count = 0;
  };
  float size = 100;  // units that both textures cover, round the origin
  gl::Texture paint; // colours
  gl::Texture map;   // red: lamp light; green: raggedness of the clouds' edge; blue: distance to the shore, as its root
                     // of 6 units; alpha: how much sky the ground sees
  std::vector<Tile> tiles;

  void AddTile(const Box& box, std::span<const GroundVertex> vertices, std::span<const uint16_t> triangles);
};

} // namespace ember
