#include "game/villagers/ai_mgr.h"
#include "engine/core/timers.h"
#include "game/buildings/building_mgr.h"

namespace Orbek {
namespace {
bool IsFree(const Ref<AIFSMControl>& villager) {
  return villager && villager->aIData->build_Type != AIBuild_Type::garrison &&
         villager->aIData->build_Type != AIBuild_Type::None;
}
} // namespace

void AIMgr::IsStart() {
  After(*this, 0.8, [] { BuildingMgr::Ins().OnAIInitComplete(); });
}

bool AIMgr::ISMonkeyNum(int n) const { return std::count_if(_AllAI.begin(), _AllAI.end(), IsFree) >= n; }

bool AIMgr::GetMonkey(BuildingBase& building) {
  const auto free = std::find_if(_AllAI.begin(), _AllAI.end(), IsFree);
  if (free == _AllAI.end()) return false;
  AIFSMControl& villager = **free;
  villager.aIData->build_Type = AIBuild_Type::garrison;
  villager.aIData->_build_id = building.g_OnlyID();
  villager.mFSMStateType = FSMStateType::ChangeBuild;
  building.AddGarrAI(villager);
  return true;
}

bool AIMgr::RemoveGarr(BuildingBase& building) {
  if (building._MonkeyGarr.empty()) return false;
  AIFSMControl* last = building._MonkeyGarr.back().get();
  if (last) building.OnRemoveGarrAI(*last, true);
  else building._MonkeyGarr.pop_back(); // he has died without a word
  return true;
}

} // namespace Orbek
