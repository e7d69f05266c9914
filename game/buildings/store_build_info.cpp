#include "game/buildings/store_build_info.h"
#include "game/buildings/building_base.h"
#include "game/state/global_function.h"

namespace Orbek {
COMPONENT(StoreBuildInfo)

void StoreBuildInfo::AddMaterial(int, int num) {
  const int before = g_CurrSaveNum();
  g_SaveData()->m_MaterialNum = std::max(0, before + num);
  GlobalFunction::UpDataRes(m_DataInfo().SavePropID, g_CurrSaveNum() - before);
}
void StoreBuildInfo::UseMaterial(int num) {
  if (num > g_CurrSaveNum()) LogError("Drelk---仓库扣除材料过多");
  AddMaterial(m_DataInfo().SavePropID, -num);
}
void StoreBuildInfo::LessenCurrSaveRes(int num) {
  if (num > 0) AddMaterial(m_DataInfo().SavePropID, -std::min(num, g_CurrSaveNum()));
}

} // namespace Orbek
