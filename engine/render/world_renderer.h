// Draws the world from lists that are filled anew in each frame: models, ground, sea, clouds, soft sprites, and the
// light that falls on them. It knows nothing of objects.
#pragma once
#include "engine/core/world.h"
#include "engine/render/mesh.h"

namespace ember {

// One time of day. Linear light.
struct Lighting {
  vec3 sunFrom{.62f, .68f, .44f}, sun{1.28f, 1.1f, .82f}, sky{.45f, .55f, .7f}, ground{.54f, .45f, .32f};
  vec3 fog{.5f, .79f, .97f}, shallow{.25f, .8f, .7f}, middle{.045f, .5f, .56f}, deep{.015f, .25f, .38f};
  vec3 fire{0}, lamp{0}; // what fires and lamps give
  float night = 0;       // 0 to 1: how warmly windows shine
  FIELDS(sunFrom, sun, sky, ground, fog, shallow, middle, deep, fire, lamp, night)
};
Lighting Blend(const Lighting& from, const Lighting& to, float part);

// One standing model, as the graphics card reads it.
struct Instance {
  vec4 rows[3];          // of the matrix from model to world
  vec4 tint{1, 1, 1, 0}; // colour, and how much of it covers the model's own
  vec4 more{1, 0, 0, 0}; // brightness; first row of its parts' matrices, from 1 (0: it rests); phase; free
  Instance() = default;
  explicit Instance(const mat4& place);
};

// A round or shaped fleck that faces the viewer: smoke, halos, sparks, leaves.
struct Fleck {
  enum Shape : int { Soft, Disc, Square, Star, Leaf, Ring, Drop };
  vec3 place{0};
  float size = 1;
  vec4 color{1}; // premultiplied; alpha 0 adds light
  float turn = 0;
  float shape = Soft;
};

} // namespace ember
