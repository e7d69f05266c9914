#include "game/state/day_phase.h"
#include "game/state/player_data_mgr.h"

namespace Orbek {

const PZBDayNight_PropertyBase& DayPhase() {
  enum { Day = 1, Dusk, Night, Dawn };
  const DayData& saved = GMData::Data().mDayData;
  const auto& end = PZBDayNight_DataGetter::GetDataByID(saved.isDayOrNight ? Dusk : Dawn);
  const bool ending = saved.dayCd >= 0 && saved.dayCd <= float(end.Proportion);
  return ending ? end : PZBDayNight_DataGetter::GetDataByID(saved.isDayOrNight ? Day : Night);
}

} // namespace Orbek
