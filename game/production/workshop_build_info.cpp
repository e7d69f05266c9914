#include "game/production/workshop_build_info.h"
#include "game/production/stock.h"
#include "game/state/global_function.h"

namespace Orbek {

void WorkshopBuildInfo::Finish(vec3 at, int workers) {
  const int num = GetHarvestNum() * workers;
  if (auto* stock = Get<Stock>()) stock->AddMaterial(HarvestResID(), num);
  else GlobalFunction::AddProp(HarvestResID(), num);
  OnYield(g_BuildingBase(), at, HarvestResID(), num);
}

bool WorkshopBuildInfo::g_StockIsFull() const {
  const auto* stock = Get<Stock>();
  return stock && stock->m_IsFill();
}
int WorkshopBuildInfo::g_Trouble() const {
  if (g_StockIsFull()) return Full;
  const bool short_ =
      m_NeedMatID() > 0 && g_CurrMonkeyNum() > 0 && GlobalFunction::GetProp(m_NeedMatID()) < g_NeedNum();
  return short_ ? m_NeedMatID() : 0;
}

// ---- raiders: what lies here, or else what the settlement has of it ----

int WorkshopBuildInfo::GetMaxCapacity() const {
  const auto* stock = Get<Stock>();
  return stock ? stock->g_MaxSaveNum() : 0;
}
int WorkshopBuildInfo::GetCurrSaveRes() const {
  const auto* stock = Get<Stock>();
  return stock ? stock->g_CurrSaveNum() : GlobalFunction::GetProp(HarvestResID());
}
void WorkshopBuildInfo::LessenCurrSaveRes(int num) {
  if (auto* stock = Get<Stock>()) stock->Lose(num);
  else LoseToRaiders(HarvestResID(), num);
}

} // namespace Orbek
