// A picture of the world as the sun sees it: what it doesn't see lies in shadow. It is kept until view, sun or
// something that throws a shadow have moved. Then the next one grows behind it, a share in each frame.
#pragma once
#include "engine/render/ground_painter.h"
#include "engine/render/model_painter.h"

namespace ember {

class Shadows {
public:
  void Changed() { stale_ = true; } // something that throws one has
  // Decides whether a new picture is due, for what is seen through the matrix. At once: all of it in this frame.
  void Follow(const View& view, const mat4& seen, vec3 sunFrom, bool atOnce);
  // Whether a model there, out of sight, may throw its shadow into the growing picture.
  bool MayCome(const Box& from) const;
  void Grow(Brush& brush, ModelPainter& models, const GroundPainter& ground, bool atOnce);
  // Lets all that follows be drawn with them.
  void Cast(Brush& brush) const;

private:
  struct Picture {
    Picture();
    gl::Handle frame = gl::MakeFramebuffer();
    gl::Texture depth;
    mat4 through{1};
  };
  Picture shown_, growing_;
  vec3 sunFrom_{0, 1, 0};
  vec2 low_{0}, high_{0}; // what the latest picture covers, as the sun sees it
  bool stale_ = true, begun_ = false;
  int age_ = 1000; // frames since the latest was begun
};

} // namespace ember
