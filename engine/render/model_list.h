// The models of a frame, those of one shape together.
#pragma once
#include "engine/render/view.h"
#include <span>

namespace ember {

// One standing model, as the graphics card reads it.
struct Instance {
  Instance() = default;
  explicit Instance(const mat4& place)
      : rows{{place[0].x, place[1].x, place[2].x, place[3].x},
             {place[0].y, place[1].y, place[2].y, place[3].y},
             {place[0].z, place[1].z, place[2].z, place[3].z}} {}
  vec4 rows[3]{}; // of the matrix from model to world
  vec4 tint{0};   // a colour, and how much of it covers the model's own
  float brightness = 1;
  float parts = 0; // where its parts' matrices begin, from 1; 0: it rests
  float fire = 1;  // how strongly its lamps and windows shine
  float ring = 0;  // flat ones: width of a ring's edge, as a share of its radius; others: how much sun a cloud takes
  float seen = 1;  // 0 under clouds
  float lamp = 0;  // how much light of lamps falls there; large models ask the ground for each corner
  float dark = 0;  // how much of the darkness lies there
  float frost = 0; // 1: frozen through
};

enum class Layer : int {
  Figure, // throws no shadow: who walks or flies has a blot
  Solid,  // throws one
  Large,  // the same, and lamps light its parts differently
  Flame,
  Flat,  // see-through paint on the ground
  Over,  // the same, over everything that stands there
  Cloud, // from far to near
};

// Where the processor draws, what rests is drawn only now and then, into a picture that is kept.
enum class Shown : int {
  Still,    // in that picture; a change may take some frames to be seen
  Settling, // drawn in each frame until it is there, too
  Live,
  Hidden, // out of sight
  End
};
// By how long it has looked the same.
inline Shown ShownAfter(int frames) { return frames < 2 ? Shown::Live : frames < 16 ? Shown::Settling : Shown::Still; }

// Pictures that take some frames to draw.
enum class Growing : int {
  Still,
  Bare, // the same without figures and what towers over the rest
  Shadows,
  End
};

// All of one shape.
struct ModelBatch {
  const Mesh* mesh;
  Layer layer;
  std::vector<Instance> instances[int(Shown::End)]{}; // in the buffer in this order
  size_t first = 0;                                   // there
  bool taken[int(Growing::End)]{};                    // the picture has them
  size_t Before(Shown shown) const;                   // how many
};

class ModelList {
public:
  void Add(const Mesh& mesh, const Instance& instance, Layer layer, Shown shown);
  // Room for the matrices of a figure's parts; gives what Instance::parts wants.
  std::span<vec4> AddParts(size_t count, Instance& instance);
  void Clear();

  std::vector<ModelBatch> batches; // kept from frame to frame, emptied
  std::vector<vec4> parts;
};

} // namespace ember
