#include "game/production/production_build_info.h"
#include "engine/core/rounding.h"
#include "game/buildings/building_base.h"
#include "game/state/game_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"

namespace Orbek {

float ProductionBuildInfo::HarvestResNum() const { return float(m_DataLvInfo()->CreatNum); }
float ProductionBuildInfo::g_CurrCreatTime() const { return m_DataLvInfo()->CostTime; }

int ProductionBuildInfo::GetHarvestNum() const {
  return RoundEven(AdvBuff::GetAdBuff(AdvAllType::Regular) * HarvestResNum());
}
float ProductionBuildInfo::GetCurCDTime() const {
  return g_CurrCreatTime() / AdvBuff::GetAdBuff(AdvAllType::EfficiencyWork);
}

float ProductionBuildInfo::PerMinute(int workers) const {
  const float seconds = m_DataLvInfo() ? g_CurrCreatTime() : 0;
  return seconds > 0 ? HarvestResNum() * float(workers) * 60 / seconds : 0;
}
float ProductionBuildInfo::g_MaxCreatNumForMin() const { return PerMinute(g_BuildingBase().m_MonkeyNum()); }

float ProductionBuildInfo::g_NeedNum() const {
  return m_NeedMatID() > 0 ? HarvestResNum() * m_DataInfo().ConvertRota : 0;
}
float ProductionBuildInfo::g_CostNumForMin() const {
  const float seconds = m_DataLvInfo() ? g_CurrCreatTime() : 0;
  return seconds > 0 ? g_NeedNum() * float(g_CurrMonkeyNum()) * 60 / seconds : 0;
}

float ProductionBuildInfo::Card() const {
  const CardData* card = GMData::GetCard(m_DataInfo().spNpc);
  return card ? card->GetSkAdd() : 0;
}
float ProductionBuildInfo::Frost(size_t effect) const {
  const auto& effects = m_DataInfo().ThawEfficiency;
  return g_isFrozen() && effect < effects.size() ? effects[effect] : 0;
}

void ProductionBuildInfo::LoseToRaiders(int resource, int num) {
  if (num <= 0) return;
  GlobalFunction::UseProp(resource, num, true);
  OnYield(g_BuildingBase(), Where().Position(), resource, -num);
}

} // namespace Orbek
