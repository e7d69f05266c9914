// Baked shade: how much of the sky each corner of a model sees. Half of the look, and free when playing.
#pragma once
#include "tools/pack/model/build.h"

namespace ember::pack {

// Rays against the model itself, and against the ground below it unless it floats.
void Shade(std::vector<Triangle>& triangles, bool ground);

// Drops what nobody sees from above, however the model is turned about y: undersides, and what sticks in other shapes.
// One that turns every way keeps its undersides.
void DropUnseen(std::vector<Triangle>& triangles, bool turns = false);
// The same for a model with parts that move against each other: only what sticks in its own part goes.
void DropUnseenInParts(std::vector<Triangle>& triangles);

} // namespace ember::pack
