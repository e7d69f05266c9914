// Lamps, flames and smoke.
#include "engine/render/noise.h"
#include "engine/world/draw_once.h"
#include "engine/world/ground.h"
#include "engine/world/light.h"
#include "engine/world/stage.h"

namespace ember {

// Lamps, fires and smoke that belong to a model.
void Stage::AddAnchor(const MeshAnchor& anchor, const mat4& place, float strength) {
  if (strength <= 0) return;
  const vec3 at(place * vec4(anchor.place, 1));
  const float night = scenery_.light.night * scenery_.flicker * strength;
  const auto halo = [&](vec3 middle, float size, vec3 color) {
    if (night > 0) flecks_.push_back({.place = middle, .size = size, .color = vec4(color * night, 1), .glow = 1});
  };
  if (anchor.name == "lamp")
    halo(at + toEye_ * .4f, .85f * anchor.size, vec3(.24f, .10f, .025f) * (anchor.size > 1 ? .3f : 1.f));
  else if (anchor.name == "smoke") {
    const vec3 color = scenery_.light.sky * .9f + scenery_.light.sun * .35f + scenery_.light.fire * .03f;
    for (int i = 0; i < 9; ++i) {
      const float age = std::fmod(time_ * .16f + float(i) / 9, 1.f);
      const vec3 drift(age * age * 1.3f + .06f * std::sin(float(i) * 5 + time_), age * 2.3f * anchor.size, -.3f * age);
      flecks_.push_back({.place = at + drift,
                         .size = (.13f + .42f * age) * anchor.size,
                         .color = vec4(color, .6f * (1 - age) * strength)});
    }
  } else if (anchor.name == "fire" || anchor.name == "beacon") {
    AddFlames(at, anchor.size * strength);
    const bool big = anchor.name == "beacon";
    if (big && scenery_.beaconStrength == 0) {
      scenery_.beacon = at + vec3(0, .5f, 0);
      scenery_.beaconStrength = strength;
    }
    const float size = big ? 2.2f : 1, share = big ? 1 : .35f;
    const vec3 middle = at + toEye_ * size + vec3(0, .3f * size, 0);
    halo(middle, 2.1f * size, vec3(.085f, .018f, .002f) * share);
    halo(middle, size, vec3(.05f, .008f, 0) * share);
  }
}

// Little solid cones that rise, shrink and start again.
void Stage::AddFlames(vec3 at, float strength) {
  if (!flame_) flame_ = LoadMesh("flamelet");
  if (!flame_ || !renderer_.Sees({at - strength, at + strength})) return;
  const float size = strength * .42f;
  for (int i = 0, count = strength > 2 ? 14 : 7; i < count; ++i) {
    const float n = float(i), angle = n * 2.4f, age = std::fmod(time_ * (1.1f + .13f * n) + n * .37f, 1.f);
    const float out = i ? (.16f + .2f * Hash(n, 3)) * size : 0;
    const vec3 place = at + vec3(std::cos(angle) * out, i ? age * .5f * size : 0, std::sin(angle) * out);
    const float scale = size * (i ? (1 - age) * .75f : 1 + .1f * std::sin(time_ * 11));
    renderer_.Add(
        *flame_,
        Instance(glm::scale(glm::rotate(glm::translate(mat4(1), place), angle + time_, vec3(0, 1, 0)), vec3(scale))),
        Layer::Flame);
  }
}

void Stage::AddLamps() {
  for (PointLight* light : pointLights) {
    const vec3 at = light->Where().Position();
    if (light->beacon) {
      if (light->intensity <= 0) continue;
      scenery_.beacon = AboveGround(at);
      scenery_.beaconReach = light->size;
      scenery_.beaconStrength = light->intensity;
    } else if (const vec4 now(at.x, at.z, light->size, light->intensity); ground_ && now != light->marked_) {
      light->marked_ = now;
      light->footprint_.Clear();
      if (light->intensity > 0)
        light->footprint_.Leave(ground_->map_, {.what = GroundMap::Mark::Lamp,
                                                .middle = {at.x, at.z},
                                                .strength = light->size * std::sqrt(light->intensity),
                                                .bright = light->bright});
    }
  }
}

} // namespace ember
