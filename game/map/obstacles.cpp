#include "game/map/obstacles.h"
#include "engine/core/log.h"
#include "game/map/grid_map_mgr.h"

namespace Orbek {
COMPONENT(BuildObstacle)
COMPONENT(SetGridType)
COMPONENT(MoveObstacle)
COMPONENT(SuppressibleObstacle)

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

// ---- what comes and goes ----

void MoveObstacle::OnStart() {
  map_ = &GridMapMgr::Ins().g_GridMapData();
  m_MoveObstacleSelect.emplace(*map_);
  m_MoveObstacleSelect->SetOldGridEvent([this](MapGrid& cell) { cell.SetDefault(this); });
  m_MoveObstacleSelect->SetNewGridEvent([this](MapGrid& cell) {
    if (cell.m_isCanOccupy()) cell.SetOccupyNotMove(this);
  });
}
void MoveObstacle::OnFrame() { m_MoveObstacleSelect->UpdateSelect(Where().Position(), m_SizeX, m_SizeZ); }
void MoveObstacle::OnDestroy() {
  if (map_) // the scene may go with all its cells
    for (MapGrid* cell : m_MoveObstacleSelect->g_CurrShowGrid()) cell->SetDefault(this);
}

void SuppressibleObstacle::OnGameObjShow() {
  for (const GridIndexData index : m_ObstacleIndexs)
    if (MapGrid* cell = GridMapMgr::Ins().GetMapGrid(index.IndexX, index.IndexY)) cell->SetOccupyNotMove(this);
}
void SuppressibleObstacle::OnDisable() {
  GridMapMgr* map = GridMapMgr::InsIfAny();
  for (const GridIndexData index : m_ObstacleIndexs)
    if (MapGrid* cell = map ? map->GetMapGrid(index.IndexX, index.IndexY) : nullptr) cell->SetDefault(this);
}

} // namespace Orbek
