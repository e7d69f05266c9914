// Lets the particles on an object take their place between the elements of a window.
#pragma once
#include "engine/ui/graphic.h"

namespace ember {

class ParticleGraphic : public Graphic {
public:
  void Paint(Painter& painter, const Painted& as) override;
};

} // namespace ember
