// Draws a frame of the world: tells each shader what all of them have in common.
#pragma once
#include "engine/render/scenery.h"
#include "engine/render/view.h"

namespace ember {

class Brush {
public:
  // Where the shaders find their textures.
  enum Unit : int { Map, Shadow, Paint, Noises, Parts, Dark, Sheet, StillColor, StillDepth };
  // The texture stands in for missing ones.
  Brush(const Scenery& scenery, const View& view, const gl::Texture& none);

  // All that follows is seen through this matrix. For the shadows only its depth is wanted.
  void Aim(const mat4& through, bool depth = false);
  void Use(const gl::Program& program);
  bool Depth() const { return depth_; }
  const mat4& Through() const { return through_; }

  const Scenery& scenery;
  const View& view;
  vec3 sunFrom{0, 1, 0};
  mat4 sunThrough{1};   // what the picture of the shadows was seen through
  size_t triangles = 0; // drawn so far

private:
  mat4 through_{1};
  bool depth_ = false;
  const gl::Program* inUse_ = nullptr;
};

// From the shaders' parts, behind what all of them share.
gl::Program WorldProgram(const std::string& name, std::string defines, std::initializer_list<const char*> vertex,
                         std::initializer_list<const char*> fragment);

} // namespace ember
