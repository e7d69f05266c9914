#include "game/production/porters.h"
#include "game/state/player_data_mgr.h"
#include "game/villagers/ai_fsm_control.h"

namespace Orbek {
COMPONENT(Porters)

bool Porters::MayGo(const AIFSMControl& villager) const {
  const FSMStateType does = villager.mFSMStateType();
  if (does != FSMStateType::Rest) return does != FSMStateType::InvadeIng;
  return fire && !GMData::Data().mDayData.isDayOrNight && !villager.isEat && villager._HealthValue > 0;
}

void Porters::Send(int resource, const std::function<void(int)>& then) {
  for (const auto& villager : std::vector(waiting_)) {
    if (!villager || !MayGo(*villager)) continue;
    const bool goes = villager->EnterHamalState(
        resource, 0, &Object(), {},
        [here = Ref(this), villager, then] { // the building may be gone when he comes back
          if (here && villager && villager->errand._Hamal_num > 0) then(villager->errand._Hamal_num);
        },
        FSMStateType::Idle, 0);
    if (goes) std::erase(waiting_, villager);
  }
}

// Whoever comes to feed a fire brings the first load with him.
void Porters::OnJoin(AIFSMControl& villager) {
  if (fire) waiting_.push_back(&villager);
}
void Porters::OnEnter(AIFSMControl& villager) {
  if (fire) villager.Wish(FSMStateType::ChangeBuild); // he has come, and stays there instead of going inside
  if (std::find(waiting_.begin(), waiting_.end(), &villager) == waiting_.end()) waiting_.push_back(&villager);
}
void Porters::OnGone(AIFSMControl& villager) {
  HandOver(villager);
  std::erase_if(waiting_, [&](auto& one) { return one == &villager; });
}
// Only a fire wants its errands finished, unless raiders are near.
bool Porters::OnLeave(AIFSMControl& villager, RestType need, const std::function<void()>& go) {
  if (fire && need != RestType::None && villager.mFSMStateType() == FSMStateType::Hamal) return true;
  HandOver(villager);
  if (go) go();
  return true;
}

// What he has fetched so far isn't lost when his errand ends early.
void Porters::HandOver(AIFSMControl& villager) {
  if (villager.mFSMStateType() != FSMStateType::Hamal) return;
  if (const auto bring = std::exchange(villager.errand.HamalComplete, nullptr)) bring();
  villager.errand._Hamal_num = villager.aIData->num = 0;
}

} // namespace Orbek
