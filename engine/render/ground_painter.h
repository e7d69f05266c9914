// Draws the ground.
#pragma once
#include "engine/render/brush.h"

namespace ember {

class GroundPainter {
public:
  GroundPainter();
  void Draw(Brush& brush) const;

private:
  gl::Program green_, snowy_, depth_;
};

} // namespace ember
