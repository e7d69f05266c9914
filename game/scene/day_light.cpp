#include "game/scene/day_light.h"
#include "engine/world/light.h"
#include "game/state/day_clock.h"

namespace Orbek {
COMPONENT(DayLight)

void DayLight::Turn(float seconds) {
  static constexpr std::array Names = {"day", "dusk", "night", "dawn"};
  const std::string now = Names[size_t(std::clamp(DayPhase().ID, 1, 4)) - 1];
  if (std::exchange(shown_, now) != now) Get<MainLight>()->Turn(now, seconds);
}

} // namespace Orbek
