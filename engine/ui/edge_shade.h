// Closes in from the edges: clear in the middle, its whole colour where the ellipse `half` ends. Shares of the
// rectangle. A picture of this would cost the screen's whole area.
#pragma once
#include "engine/ui/graphic.h"

namespace ember {

class EdgeShade : public Graphic {
public:
  vec2 middle{.5f}, half{.8f}; // from the bottom left; half axes
  float clear = .5f;           // that part of the way
  void Paint(Painter& painter, const Painted& as) override;
  FIELDS_AFTER(Graphic, middle, half, clear)
};

} // namespace ember
