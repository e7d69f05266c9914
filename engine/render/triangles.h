// Collects the triangles of flat things in their order, cuts them along masks, and draws them in few calls.
#pragma once
#include "engine/core/area.h"
#include "engine/core/maths.h"
#include "engine/render/gl.h"
#include <span>
#include <vector>

namespace ember {

// How triangles are filled. Each does only what it must, which counts for large areas.
enum class Ink { Plain, Textured, Grey };

class Triangles {
public:
  struct Corner {
    vec3 position; // in clip space without depth: x, y, w
    vec2 uv;
    vec4 color; // multiplied by alpha
  };

  Triangles();

  // ---- edges: what lies beyond one is cut off. They are planes through the eye, so they may be turned at will ----

  // Keeps what lies to the left of the way from a to b.
  void AddEdge(const mat4& matrix, vec2 a, vec2 b);
  void AddEdges(const mat4& matrix, const Area& area);
  size_t Edges() const { return edges_.size(); }
  void KeepEdges(size_t first) { edges_.resize(first); }
  // Whether anything of an area may be seen.
  bool Sees(const mat4& matrix, const Area& area) const;

  // ---- what is seen ----
  void Add(Ink ink, unsigned texture, std::span<const Corner> polygon); // a convex one
  // `uv` are those of the top left and the bottom right corner.
  void Add(Ink ink, unsigned texture, const mat4& matrix, const Area& area, vec2 topLeft, vec2 bottomRight, vec4 color);
  // The texture that can be used on without a call of its own; 0 when there is none.
  unsigned LastTexture() const { return lastTexture_; }

  // Draws them and forgets them. Returns the number of calls.
  int Draw();

private:
  struct Vertex {
    vec3 position;
    vec2 uv;
    uint8_t color[4];
  };
  struct Batch {
    Ink ink;
    unsigned texture;
    size_t first; // index
  };
  gl::Program programs_[3];
  gl::Handle layout_, vertexBuffer_, indexBuffer_;
  unsigned lastTexture_ = 0;
  std::vector<vec3> edges_;
  std::vector<Corner> cut_[2];
  std::vector<Vertex> vertices_;
  std::vector<uint32_t> indices_;
  std::vector<Batch> batches_;
};

// A point of a plane as seen by a camera: x, y, w.
inline vec3 WithoutDepth(const vec4& clip) { return {clip.x, clip.y, clip.w}; }

} // namespace ember
