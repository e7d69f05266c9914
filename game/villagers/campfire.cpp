#include "game/villagers/campfire.h"
#include "game/state/day_clock.h"
#include "game/state/player_data_mgr.h"
#include "game/villagers/ai_fsm_control.h"

namespace Orbek {
COMPONENT(Campfire)

bool Campfire::IsEvening() {
  constexpr int Evening = 30; // seconds
  return !GMData::Data().mDayData.isDayOrNight && DayClock::Left() > DayClock::Length(false) - Evening &&
         !PlayerDataMgr::IsInvade();
}

const Transform* Campfire::Seat(AIFSMControl& guest) {
  const auto seats = Object().Children();
  guests_.resize(seats.size());
  for (size_t i = 0; i < seats.size(); ++i)
    if (!guests_[i]) {
      guests_[i] = &guest;
      return &seats[i]->transform;
    }
  return nullptr;
}

void Campfire::Leave(const AIFSMControl& guest) {
  for (auto& taken : guests_)
    if (taken.get() == &guest) taken = nullptr;
}

} // namespace Orbek
