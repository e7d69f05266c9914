#include "game/buildings/put_building.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/catche_table.h"
#include "game/map/grid_map_mgr.h"
#include "game/state/player_data_mgr.h"

namespace Orbek {
COMPONENT(PutBuilding)

bool PutBuilding::Init() {
  S_Build* record = BuildingMgr::m_BuildSaveDic().Find(m_PutBuildOnlyID);
  const auto* first = CatcheTable::GetBuildLvData(m_BuildTableID, 1);
  if (!record && first) {
    record = BuildingMgr::CreatBuildSave(m_PutBuildOnlyID, m_BuildTableID, 1, Where().Position());
    record->m_IsPutBuild = record->m_IsCreatPos = record->m_BuildComplete = true;
    record->m_IsFillMaterial = record->m_IsFillEndurance = true;
    record->m_CurrHP = first->BuildHP;
    if (m_PutBuildOnlyID == int(PutBuildOnlyID::LightHouse)) record->m_FullMatNumForFire = first->FireCost;
  }
  if (!record) return false;
  SetData(*record);
  return true;
}

BuildInfoBase* PutBuilding::CreatBuildInfo(const std::string&) { return GetBelow<BuildInfoBase>(true); }

const std::string& PutBuilding::m_BuildUpLvShowName() const {
  static const std::string name = "LightBuildUpLvAni";
  return name;
}

const MapGridList& PutBuilding::g_CanMoveGrid() {
  if (m_PutBuildOnlyID != int(PutBuildOnlyID::LightHouse) || PlayerDataMgr::CurChapterID() != 2)
    return BuildingBase::g_CanMoveGrid();
  const MapGridList& solid = g_NotCanMoveGrid(); // from its lowest corner to the highest
  if (m_CanMoveGrid.empty() && !solid.empty())
    m_CanMoveGrid =
        SelectGridHelp::GetRim(GridMapMgr::Ins().g_GridMapData(), solid.front()->Index(), solid.back()->Index());
  return m_CanMoveGrid;
}

} // namespace Orbek
