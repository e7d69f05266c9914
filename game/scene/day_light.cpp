#include "game/scene/day_light.h"
#include "engine/core/color.h"
#include "engine/motion/tween.h"
#include "engine/world/light.h"
#include "game/state/day_clock.h"

namespace Orbek {
COMPONENT(DayLight)

void DayLight::Turn(float seconds) {
  static constexpr std::array Names = {"day", "dusk", "night", "dawn"};
  const auto& phase = DayPhase();
  const std::string now = Names[size_t(std::clamp(phase.ID, 1, 4)) - 1];
  if (std::exchange(shown_, now) == now) return;
  MainLight& light = *Get<MainLight>();
  light.Turn(now, seconds);
  const vec4 from = light.color * light.intensity, to = ReadColor(phase.Color) * phase.lightIntensity;
  light.intensity = 1;
  if (seconds > 0)
    Tween(*this).Value(0, 1, seconds, [&light, from, to](float part) { light.color = glm::mix(from, to, part); });
  else light.color = to;
}

} // namespace Orbek
