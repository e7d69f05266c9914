// What surrounds the models of a frame, and the light that falls on them.
#pragma once
#include "engine/render/terrain.h"

namespace ember {

inline constexpr float WaterLevel = -.62f; // meadows lie at 0
inline constexpr float RoofLevel = 4;      // hardly anything is higher

// One time of day. Linear light.
struct Lighting {
  vec3 sunFrom{.62f, .68f, .44f}, sun{1.28f, 1.1f, .82f}, sky{.45f, .55f, .7f}, ground{.54f, .45f, .32f};
  vec3 fog{.5f, .79f, .97f}, shallow{.25f, .8f, .7f}, middle{.045f, .5f, .56f}, deep{.015f, .25f, .38f};
  vec3 fire{0}, lamp{0}; // what fires and lamps give
  float night = 0;       // 0 to 1: how warmly windows shine
  vec4 snow{0};          // what lies on roofs, trees and rocks: its colour, and how much of it there is
  vec3 thawed{0};        // the ground that lamps and fires free from it
  FIELDS(sunFrom, sun, sky, ground, fog, shallow, middle, deep, fire, lamp, night, snow, thawed)
};
Lighting Blend(const Lighting& from, const Lighting& to, float part);

struct Scenery {
  float time = 0;    // seconds
  float flicker = 1; // how brightly fires and lamps burn just now
  Lighting light;
  vec3 beacon{0};                            // the strongest fire
  float beaconStrength = 0, beaconReach = 2; // as the size of a PointLight
  const Terrain* terrain = nullptr;
  bool sea = false;
  vec4 clear[2] = {vec4(0, 0, 1e4f, 0), vec4(0)}; // circles without clouds: x, z, radius
  const gl::Texture* darkness = nullptr;          // red is clear; covers `darkExtent` units round the origin
  vec4 darkColor{0};                              // with its strength
  float darkExtent = 100;
};

// How much of the sun the clouds that pass overhead take there.
float Overcast(vec2 at, float time);

} // namespace ember
