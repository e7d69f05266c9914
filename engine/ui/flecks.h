// Particles between the elements of a window.
#pragma once
#include "engine/render/painter.h"

namespace ember {

class Particles;

void PaintParticles(Painter& painter, const Particles& particles, float opacity);

} // namespace ember
