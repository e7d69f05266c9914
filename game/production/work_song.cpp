#include "game/production/work_song.h"
#include "game/state/adv_buff.h"
#include "game/state/day_clock.h"

namespace Orbek {

WorkSong WorkSong::Now() {
  const float awake = 1 - DayPhase().efficiency; // by night all are slower, with a song or without
  return {AdvBuff::GetAdBuff(AdvAllType::Regular), AdvBuff::GetAdBuff(AdvAllType::EfficiencyWork) / awake,
          AdvBuff::GetAdBuff(AdvAllType::Move_SP), AdvBuff::GetAdBuff(AdvAllType::DoubleDrop)};
}

} // namespace Orbek
