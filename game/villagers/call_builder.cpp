#include "game/villagers/call_builder.h"
#include "game/buildings/building_mgr.h"
#include "game/villagers/ai_mgr.h"

namespace Orbek {

void BuildFirst(const BuildingBase& site) {
  auto& sites = BuildingMgr::Ins().m_CreatBuildings;
  const auto place = std::ranges::find_if(sites, [&](auto& one) { return one == &site; });
  if (place != sites.end()) std::rotate(sites.begin(), place, place + 1);
}

bool CallBuilder(BuildingBase& site) {
  BuildFirst(site);
  auto& people = AIMgr::Ins();
  const auto hears = [](const auto& one) { // of it by himself
    return one && one->aIData->build_Type == AIBuild_Type::idle && one->_HealthValue > 0 && !one->aIData->isInjury &&
           one->mFSMStateType() != FSMStateType::Death;
  };
  if (std::ranges::any_of(people._AllAI, hears)) return true;
  constexpr float Alone = 1000; // whom nobody would replace stays, if he can
  const bool builds = people.ISMonkeyNum(1);
  AIFSMControl* best = nullptr;
  float least = 0;
  for (const auto& one : people._AllAI) {
    const BuildingBase* at = one ? one->WorkBuilding() : nullptr;
    if (!at || at == &site) continue;
    const bool gathers = one->aIData->build_Type == AIBuild_Type::garrison && at->g_BuildIsWareHouse();
    if (builds ? !one->isbuildIng : !gathers) continue;
    const size_t together = builds ? at->_MonkeyHelp().size() : at->_MonkeyGarr.size();
    const float far = glm::distance(one->Where().Position(), site.Where().Position()) + (together < 2 ? Alone : 0);
    if (!best || far < least) best = one.get(), least = far;
  }
  if (!best) return builds;
  if (builds) best->Wish(FSMStateType::Idle);
  else people.RemoveGarr(*best, true);
  return true;
}

} // namespace Orbek
