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
};

// As the graphics card reads it.
struct MeshVertex {
  vec3 place;
  int8_t normal[3];
  int8_t glow; // 127: a lamp; less: a window, warm at night only
  uint8_t color[3];
  uint8_t shade; // baked: how much of the sky it sees
  uint8_t part;
  uint8_t sway; // in the wind
  uint8_t name; // of its colour, in Mesh::colors
  uint8_t tone; // how light it is against that colour; 128: the same
};

struct MeshPart {
  std::string name;
  int above = -1;
  mat4 rest{1}; // against the part above
};

struct MeshAnchor {
  std::string name; // lamp, fire, beacon, smoke
  vec3 place{0};
  float size = 1;
};

// The card's copy, made when it is first drawn.
struct MeshBuffers {
  gl::Handle array, vertices, indices, instances;
  int count = 0;
};

struct Mesh {
  static constexpr int Levels = 2; // for near and for the usual distance
  struct Level {
    std::vector<MeshVertex> vertices;
    std::vector<uint16_t> triangles;
  };
  std::string name;
  Level levels[Levels]; // an empty second one: the first serves
  std::vector<MeshPart> parts;
  std::vector<MeshAnchor> anchors;
  std::vector<Clip> clips;
  std::vector<std::string> colors; // names of the palette that it uses
  Box box;
  float foot = 0;        // radius of what touches the ground
  bool floating = false; // bobs on water
  bool flat = false;     // see-through paint on the ground, such as a cell of the grid

  const Level& AtDistance(bool far) const { return far && !levels[1].triangles.empty() ? levels[1] : levels[0]; }
  int FindPart(std::string_view part) const; // -1: none

  mutable MeshBuffers buffers[Levels];
  mutable int batch = -1; // where the present frame's list has it

  std::string Pack() const;
  // Null for damaged bytes.
  static std::shared_ptr<Mesh> Unpack(std::string_view bytes);
};

} // namespace ember
