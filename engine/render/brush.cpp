#include "engine/render/brush.h"
#include "engine/render/world_shaders.h"

namespace ember {

Brush::Brush(const Scenery& scenery, const View& view, const gl::Texture& none) : scenery(scenery), view(view) {
  (scenery.terrain ? scenery.terrain->map : none).Bind(Map);
  (scenery.terrain ? scenery.terrain->paint : none).Bind(Paint);
  (scenery.darkness && *scenery.darkness ? *scenery.darkness : none).Bind(Dark);
}

void Brush::Aim(const mat4& through, bool depth) {
  through_ = through;
  depth_ = depth;
  inUse_ = nullptr;
}

void Brush::Use(const gl::Program& program) {
  if (&program == inUse_) return;
  inUse_ = &program;
  const Lighting& light = scenery.light;
  program.Use();
  program.Set("uThrough", through_);
  program.Set("uShadowFrom",
              glm::translate(mat4(1), vec3(.5f, .5f, .4992f)) * glm::scale(mat4(1), vec3(.5f)) * sunThrough);
  program.Set("uTime", vec4(scenery.time, light.night, std::max(view.distance, 30.f), 0));
  program.Set("uMapSize", scenery.terrain ? scenery.terrain->size : 1.f);
  program.Set("uWater", WaterLevel);
  program.Set("uEye", view.eye);
  program.Set("uSunFrom", sunFrom);
  program.Set("uSun", light.sun);
  program.Set("uSky", light.sky);
  program.Set("uGround", light.ground);
  program.Set("uFog", light.fog);
  program.Set("uFire", light.fire * scenery.flicker * scenery.beaconStrength);
  program.Set("uLamp", light.lamp * scenery.flicker);
  program.Set("uSnow", light.snow);
  program.Set("uThawed", light.thawed);
  program.Set("uBeacon", vec4(scenery.beacon, .28f / (scenery.beaconReach * scenery.beaconReach)));
  program.Set("uClear[0]", scenery.clear[0]);
  program.Set("uClear[1]", scenery.clear[1]);
  program.Set("uDark", scenery.darkness ? scenery.darkColor : vec4(0));
  program.Set("uDarkSize", scenery.darkExtent);
  program.Set("uMap", Map);
  program.Set("uShadow", Shadow);
  program.Set("uPaint", Paint);
  program.Set("uNoise", Noises);
  program.Set("uParts", Parts);
  program.Set("uDarkness", Dark);
  program.Set("uSheet", Sheet);
}

gl::Program WorldProgram(const std::string& name, std::string defines, std::initializer_list<const char*> vertex,
                         std::initializer_list<const char*> fragment) {
  defines += shaders::Common;
  std::string texts[2] = {defines, defines};
  for (const char* part : vertex) texts[0] += part;
  for (const char* part : fragment) texts[1] += part;
  return gl::Program(name, texts[0], texts[1]);
}

} // namespace ember
