#include "game/map/obstacles.h"
#include "engine/core/log.h"
#include "game/map/grid_map_mgr.h"

namespace Orbek {
COMPONENT(BuildObstacle)
COMPONENT(SetGridType)

bool MapObstacle::Settle(std::optional<vec3> middle) {
  if (middle) Where().SetPosition(*middle);
  else LogError("地图占用有误，请将物体：" + Object().name + "放在适当位置");
  return middle.has_value();
}

void BuildObstacle::GridObstracle() {
  auto& footprint = m_BuildGridSelectControl.emplace(GridMapMgr::Ins().g_GridMapData());
  footprint.SetSelectType(MapGridType::Ground, true); // the settlement may reach it only later
  footprint.UpdateSelect(Where().Position(), m_Xnum, m_Znum);
  if (Settle(footprint.IsCanOccupy() ? footprint.GetSelectPoint() : std::nullopt)) footprint.OccupyCurrGrid();
}

void SetGridType::GridObstracle() {
  auto& footprint = m_GridSelectController.emplace(GridMapMgr::Ins().g_GridMapData());
  footprint.UpdateSelect(Where().Position(), m_Xnum, m_Znum);
  if (!Settle(footprint.GetSelectPoint())) return;
  for (MapGrid* cell : footprint.g_CurrShowGrid()) cell->SetTerrainType(m_MapGridType);
}

} // namespace Orbek
