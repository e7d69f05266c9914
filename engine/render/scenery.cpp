#include "engine/render/scenery.h"

namespace ember {

float Overcast(vec2 at, float time) { // the shaders do the same for ground and sea
  const vec2 p = at + time * vec2(-.9f, .25f);
  return .5f * glm::smoothstep(.42f, .68f,
                               std::sin(p.x * .3f + 1.3f * std::sin(p.y * .2f)) *
                                   std::sin(p.y * .36f + 1.2f * std::sin(p.x * .14f)));
}

Lighting Blend(const Lighting& a, const Lighting& b, float t) {
  const auto mix = [=](auto x, auto y) { return x + (y - x) * t; };
  return {Normalised(mix(Normalised(a.sunFrom), Normalised(b.sunFrom))),
          mix(a.sun, b.sun),
          mix(a.sky, b.sky),
          mix(a.ground, b.ground),
          mix(a.fog, b.fog),
          mix(a.shallow, b.shallow),
          mix(a.middle, b.middle),
          mix(a.deep, b.deep),
          mix(a.fire, b.fire),
          mix(a.lamp, b.lamp),
          mix(a.night, b.night),
          mix(a.snow, b.snow),
          mix(a.thawed, b.thawed)};
}

} // namespace ember
