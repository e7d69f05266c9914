#include "game/buildings/store_build_info.h"
#include "game/buildings/building_base.h"
#include "game/framework/game_event_system.h"
#include "game/state/global_function.h"

namespace Orbek {
COMPONENT(StoreBuildInfo)

void StoreBuildInfo::AddMaterial(int, int num) {
  g_SaveData()->m_MaterialNum = std::max(0, g_CurrSaveNum() + num);
  GlobalFunction::UpDataRes(m_DataInfo().SavePropID);
  GameEventSystem::m_OnWareHouseMatChanage();
}
void StoreBuildInfo::UseMaterial(int num) {
  if (num > g_CurrSaveNum()) LogError("Drelk---仓库扣除材料过多");
  AddMaterial(m_DataInfo().SavePropID, -num);
}
void StoreBuildInfo::LessenCurrSaveRes(int num) {
  if (num > 0) AddMaterial(m_DataInfo().SavePropID, -std::min(num, g_CurrSaveNum()));
}

} // namespace Orbek
