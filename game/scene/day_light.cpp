#include "game/scene/day_light.h"
#include "engine/world/light.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/world_tables.h"

namespace Orbek {
COMPONENT(DayLight)
namespace {

enum Phase { Day = 1, Dusk, Night, Dawn }; // rows of PZBDayNight

// Dusk ends the day, dawn the night.
Phase Now() {
  const DayData& saved = GMData::Data().mDayData;
  const Phase end = saved.isDayOrNight ? Dusk : Dawn;
  const bool ending = saved.dayCd >= 0 && saved.dayCd <= float(PZBDayNight_DataGetter::GetDataByID(end).Proportion);
  return ending ? end : saved.isDayOrNight ? Day : Night;
}

} // namespace

void DayLight::Turn(float seconds) {
  static constexpr const char* names[] = {"", "day", "dusk", "night", "dawn"};
  const std::string now = names[Now()];
  if (std::exchange(shown_, now) != now) Get<MainLight>()->Turn(now, seconds);
}

} // namespace Orbek
