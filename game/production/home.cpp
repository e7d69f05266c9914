/*
 * Tells how many a dwelling houses and how fast sleep restores them, and ends its dwellers with
 * it. The dwellers are asked from AIMgr each time, so nothing is stored here.
 */
#include "game/production/home.h"
#include "game/buildings/building_base.h"
#include "game/framework/math_tools.h"
#include "game/state/game_mgr.h"
#include "game/villagers/ai_mgr.h"

namespace Orbek {
COMPONENT(HomeBuildingInfo)

int HomeBuildingInfo::g_MaxNumAdd() const { return m_BuildIsRun() && m_DataLvInfo() ? m_DataLvInfo()->PeopleCap : 0; }
float HomeBuildingInfo::g_RecoverTime() const { return m_DataLvInfo() ? m_DataLvInfo()->CostTime : 0; }
float HomeBuildingInfo::g_RecoverNum() const {
  if (!m_DataLvInfo()) return 0;
  // Frost takes from the same sum that the buff adds to: 0.3 and 0.1 give 1.2 times the level's
  // number.
  return m_DataLvInfo()->RecoverTiLiNum * (1 + GameMgr::GetTyBuff(TyType::SleepUP) - Frost(0));
}
// 30 in 60 seconds make 0.5. Without level data both numbers are 0.
float HomeBuildingInfo::add_per_s_num() const { return MathToolss::Division(g_RecoverNum(), g_RecoverTime()); }

bool HomeBuildingInfo::_isSleep() const {
  const auto all = AIMgr::Ins().Dwellers(g_BuildingBase());
  return std::any_of(all.begin(), all.end(), [](auto* one) { return one->isSleep; });
}
bool HomeBuildingInfo::_HealthShow() const {
  const auto all = AIMgr::Ins().Dwellers(g_BuildingBase());
  return std::any_of(all.begin(), all.end(), [](auto* one) { return one->isSleep && one->_HealthValue <= 0; });
}

// Whoever lives here dies with the house.
void HomeBuildingInfo::OnDestory() {
  // Taken before the base tears the house down and used after it, so keep this order.
  const auto dwellers = AIMgr::Ins().Dwellers(g_BuildingBase());
  BuildInfoBase::OnDestory();
  for (AIFSMControl* dweller : dwellers) dweller->Wish(FSMStateType::Death, DeathType::sleep);
}

} // namespace Orbek
