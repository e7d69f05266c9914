// A model as the packer leaves it: triangles with baked shade, named parts, clips, and places for lights and smoke.
#pragma once
#include "engine/motion/clip.h"
#include "engine/render/gl.h"
#include <memory>
#include <optional>

namespace ember {

struct Box {
  vec3 low{0}, high{0};
  vec3 Center() const { return (low + high) * 0.5f; }
  vec3 Size() const { return high - low; }
  FIELDS(low, high)
};

// The box around a turned one.
Box Around(const Box& box, const mat4& turned);

// As the graphics card reads it.
struct MeshVertex {
  vec3 place;
  int8_t normal[3];
  int8_t glow; // 127: a lamp; less: a window, warm at night only
  uint8_t color[3];
  uint8_t shade; // baked: how much of the sky it sees
  uint8_t part;
  uint8_t sway; // in the wind
  uint8_t name; // which of Mesh::colors it has,
  uint8_t tone; // and how light against that; 128: the same
};

struct MeshColor {
  std::string name;
  vec3 value{1}; // sRGB, 0 to 1
  FIELDS(name, value)
};

struct MeshPart {
  std::string name;
  int above = -1;
  std::array<vec4, 4> rest = Columns(mat4(1)); // against the part above
  FIELDS(name, above, rest)
  static std::array<vec4, 4> Columns(const mat4& m) { return {m[0], m[1], m[2], m[3]}; }
  mat4 Rest() const { return {rest[0], rest[1], rest[2], rest[3]}; }
};

struct MeshAnchor {
  std::string name; // lamp, fire, beacon, smoke
  vec3 place{0};
  float size = 1;
  FIELDS(name, place, size)
};

// The graphics card's copy, made when it is first drawn. Copies of a mesh begin without one.
struct MeshBuffers {
  MeshBuffers() = default;
  MeshBuffers(const MeshBuffers&) {}
  MeshBuffers& operator=(const MeshBuffers&) { return *this; }
  gl::Handle array, vertices, indices;
  int count = 0;
};

struct Mesh {
  static constexpr int Levels = 3; // for near, for the usual distance, and for the shadows there
  struct Level {
    std::vector<MeshVertex> vertices;
    std::vector<uint16_t> triangles;
    bool facets = false; // faces take their colour and normal from their last corner, and share the others
  };
  std::string name;
  Level levels[Levels]; // in place of an empty one the last before it serves
  std::vector<MeshPart> parts;
  std::vector<MeshAnchor> anchors;
  std::shared_ptr<const Clips> clips;
  std::vector<MeshColor> colors; // the whole palette, for paint
  std::vector<vec4> feet;        // what touches the ground: ellipses by centre and half size, in x and z
  Box box;
  bool floating = false; // bobs on water
  bool flat = false;     // see-through paint on the ground, such as a cell of the grid

  const Level& AtDistance(bool far, bool shadow) const {
    int level = !far ? 0 : shadow ? 2 : 1;
    while (level > 0 && levels[level].triangles.empty()) --level;
    return levels[level];
  }
  int FindPart(std::string_view part) const; // -1: none
  // From the space of the resting model to that of each part.
  std::vector<mat4> toParts;
  bool Moves() const { return parts.size() > 1; }

  mutable MeshBuffers buffers[Levels];
  mutable int batch = -1; // where the present frame's list has it

  // Gives its vertices their colours; {boat: teal} paints what is boat-coloured teal. Unknown names change nothing.
  void Paint(const OrderedMap<std::string, std::string>& paint);

  std::string Pack() const;
  // Null for damaged bytes.
  static std::shared_ptr<Mesh> Unpack(std::string_view bytes);
};

} // namespace ember
