#include "game/villagers/call_builder.h"
#include "game/buildings/building_mgr.h"
#include "game/villagers/ai_mgr.h"

namespace Orbek {

bool CallBuilder(vec3 site) {
  constexpr float Alone = 1000; // whom nobody would replace stays, if he can
  AIFSMControl* best = nullptr;
  float least = 0;
  for (const auto& one : AIMgr::Ins()._AllAI) {
    if (!one || one->aIData->build_Type != AIBuild_Type::garrison) continue;
    const BuildingBase* at = BuildingMgr::Ins().Find(one->aIData->_build_id);
    if (!at || !at->g_BuildIsWareHouse()) continue;
    const float far = glm::distance(one->Where().Position(), site) + (at->_MonkeyGarr.size() < 2 ? Alone : 0);
    if (!best || far < least) best = one.get(), least = far;
  }
  if (best) AIMgr::Ins().RemoveGarr(*best, true);
  return best;
}

} // namespace Orbek
