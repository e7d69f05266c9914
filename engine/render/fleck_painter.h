// Draws flecks: smoke, halos, sparks.
#pragma once
#include "engine/render/brush.h"
#include "engine/render/fleck.h"
#include <span>

namespace ember {

class FleckPainter {
public:
  FleckPainter();
  void Draw(Brush& brush, std::span<const Fleck> flecks) const;

private:
  gl::Program program_;
  gl::Handle array_ = gl::MakeVertexArray(), corners_ = gl::MakeBuffer(), data_ = gl::MakeBuffer();
  gl::Texture sheet_;
};

} // namespace ember
