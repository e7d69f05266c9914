#include "game/production/home.h"
#include "game/buildings/building_mgr.h"
#include "game/framework/math_tools.h"
#include "game/state/game_mgr.h"
#include "game/villagers/ai_fsm_control.h"

namespace Orbek {
COMPONENT(HomeBuildingInfo)

int HomeBuildingInfo::g_MaxNumAdd() const { return m_BuildIsRun() && m_DataLvInfo() ? m_DataLvInfo()->PeopleCap : 0; }
int HomeBuildingInfo::g_InitMaxNum() {
  return std::max(1, DMainHomeEfficientLv_DataGetter::GetDataByIndex(0).AddStation);
}
bool HomeBuildingInfo::ISFull() const { return int(dwellingAI.size()) < g_MaxNumAdd(); }
bool HomeBuildingInfo::AddDwellingAi(AIFSMControl& ai) {
  if (!ISFull()) return false;
  ai.aIData->dwellingg_OnlyID = g_BuildingBase().g_OnlyID();
  if (std::find(dwellingAI.begin(), dwellingAI.end(), &ai) == dwellingAI.end()) dwellingAI.push_back(&ai);
  return true;
}
void HomeBuildingInfo::RemoveDwellingAi(const AIFSMControl& chrAI) {
  std::erase_if(dwellingAI, [&](auto& one) { return one == &chrAI; });
}

float HomeBuildingInfo::g_RecoverTime() const { return m_DataLvInfo() ? m_DataLvInfo()->CostTime : 0; }
float HomeBuildingInfo::g_RecoverNum() const {
  if (!m_DataLvInfo()) return 0;
  const auto& frost = m_DataInfo().ThawEfficiency;
  const float cold = g_isFrozen() && !frost.empty() ? frost[0] : 0;
  return m_DataLvInfo()->RecoverTiLiNum * (1 + GameMgr::GetTyBuff(TyType::SleepUP) - cold);
}
float HomeBuildingInfo::add_per_s_num() const { return MathToolss::Division(g_RecoverNum(), g_RecoverTime()); }

// Whoever lives here dies with the house.
void HomeBuildingInfo::OnDestory() {
  const auto dwellers = std::exchange(dwellingAI, {});
  BuildInfoBase::OnDestory();
  for (auto& dweller : dwellers)
    if (dweller) dweller->mFSMStateType = FSMStateType::Death;
}

} // namespace Orbek
