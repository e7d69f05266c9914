// An island as the packer leaves it; see content/ground.
#pragma once
#include "engine/render/terrain.h"

namespace ember {

// Plants and stones that only decorate. They have no objects.
struct Decor {
  std::string model;
  OrderedMap<std::string, std::string> paint;
  std::vector<vec4> places; // x, z, turn in radians, scale
  FIELDS(model, paint, places)
};

struct Island {
  struct Tile {
    Box box;
    std::string vertices, triangles; // GroundVertex, uint16_t
    FIELDS(box, vertices, triangles)
  };
  float size = 48;     // units across, round the origin
  int paintSize = 0;   // texels across
  std::string paint;   // RGBA
  int mapSize = 0;     // texels across
  std::string ragged;  // a byte each: raggedness of the clouds' edge
  std::string shore;   // a byte each: root of the distance to the shore, 6 units are 255
  int heightSize = 0;  // points across
  std::string heights; // int16 each, thousandths of a unit
  std::vector<Tile> tiles;
  std::vector<Decor> decor;
  FIELDS(size, paintSize, paint, mapSize, ragged, shore, heightSize, heights, tiles, decor)

  float Height(float x, float z) const; // of the ground itself
  float Ragged(float x, float z) const; // 0 to 1
  bool Sound() const;                   // the sizes fit together
};

} // namespace ember
