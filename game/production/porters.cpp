#include "game/production/porters.h"
#include "game/villagers/ai_fsm_control.h"

namespace Orbek {
COMPONENT(Porters)

void Porters::Send(int resource, const std::function<void(int)>& then) {
  for (const auto& villager : std::vector(waiting_)) {
    if (!villager || villager->mFSMStateType() == FSMStateType::Rest) continue;
    const bool goes = villager->EnterHamalState(
        resource, 0, &Object(), {},
        [here = Ref(this), villager, then] { // the building may be gone when he comes back
          if (here && villager) then(villager->errand._Hamal_num);
        },
        FSMStateType::Idle, 0);
    if (goes) std::erase(waiting_, villager);
  }
}

void Porters::OnEnter(AIFSMControl& villager) {
  if (outside) villager.Wish(FSMStateType::Idle);
  if (std::find(waiting_.begin(), waiting_.end(), &villager) == waiting_.end()) waiting_.push_back(&villager);
}
void Porters::OnGone(AIFSMControl& villager) {
  std::erase_if(waiting_, [&](auto& one) { return one == &villager; });
}
bool Porters::OnLeave(AIFSMControl&, RestType, const std::function<void()>& go) {
  if (go) go();
  return true;
}

} // namespace Orbek
