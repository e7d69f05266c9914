#include "game/production/production_build_info.h"
#include "engine/core/rounding.h"
#include "game/buildings/building_base.h"
#include "game/production/stock.h"
#include "game/state/game_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"

namespace Orbek {

float ProductionBuildInfo::HarvestResNum() const { return float(m_DataLvInfo()->CreatNum); }
float ProductionBuildInfo::g_CurrCreatTime() const { return m_DataLvInfo()->CostTime; }

float ProductionBuildInfo::GetHarvestNum() const { return AdvBuff::GetAdBuff(AdvAllType::Regular) * HarvestResNum(); }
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
  const float each = m_DataLvInfo() ? HarvestResNum() : 0;
  return each > 0 ? g_NeedNum() * g_CreatNumForMin() / each : 0;
}

float ProductionBuildInfo::Card() const {
  const CardData* card = GMData::GetCard(m_DataInfo().spNpc);
  return card ? card->GetSkAdd() : 0;
}
// ---- what lies here ----

bool ProductionBuildInfo::g_StockIsFull() const {
  const auto* stock = Get<Stock>();
  return stock && stock->m_IsFill();
}
int ProductionBuildInfo::GetMaxCapacity() const {
  const auto* stock = Get<Stock>();
  return stock ? stock->g_MaxSaveNum() : 0;
}
int ProductionBuildInfo::GetCurrSaveRes() const {
  const auto* stock = Get<Stock>();
  return stock ? stock->g_CurrSaveNum() : GlobalFunction::GetProp(HarvestResID());
}
void ProductionBuildInfo::LessenCurrSaveRes(int num) {
  num = std::clamp(num, 0, std::max(0, GetCurrSaveRes()));
  if (auto* stock = Get<Stock>()) stock->UseMaterial(num);
  else GlobalFunction::UseProp(HarvestResID(), num, true);
  OnYield(g_BuildingBase(), Where().Position(), HarvestResID(), -num);
}
void ProductionBuildInfo::Deliver(vec3 from, int num) {
  if (auto* stock = Get<Stock>()) stock->AddMaterial(HarvestResID(), num);
  else GlobalFunction::AddProp(HarvestResID(), num);
  OnYield(g_BuildingBase(), from, HarvestResID(), num);
}

} // namespace Orbek
