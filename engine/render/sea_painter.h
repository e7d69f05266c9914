// Draws the sea: a flat grid that follows the view, with waves, foam and a web of light.
#pragma once
#include "engine/render/brush.h"

namespace ember {

class SeaPainter {
public:
  SeaPainter();
  void Draw(Brush& brush) const;

private:
  gl::Program program_;
  gl::Handle array_ = gl::MakeVertexArray(), points_ = gl::MakeBuffer(), triangles_ = gl::MakeBuffer();
  gl::Texture noise_;
};

} // namespace ember
