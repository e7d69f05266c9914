#include "game/map/map_res.h"
#include "engine/content/content.h"
#include "engine/core/log.h"
#include "engine/core/save_graph.h"
#include "engine/render/noise.h"
#include "game/framework/pool_mgr.h"
#include "game/map/grid_map_mgr.h"
#include "game/map/wall_outline.h"
#include "game/map/wm_mgr.h"

namespace Orbek {
COMPONENT(MapRes)
COMPONENT(EditorMapMgr)

// ---- one cell ----

void MapRes::SetData(GridIndexData index, GridSetData entry) {
  m_GridIndexData = index;
  m_GridSetData = entry;
  m_MapGrid = GridMapMgr::Ins().g_GridMapData().GetGrid(index);
  Where().SetPosition(m_MapGrid->m_GridPointPos);
  const auto& row = PZBScenRes_DataGetter::GetDataByID(entry.m_TableID);
  m_WildMine = PoolMgr::Ins().Spawn<WildMine>(row.Prefabs, m_ModelParent.get());
  if (!m_WildMine) return SetDestroy();
  // By the cell, so that a place looks the same at each visit.
  const auto draw = [&](float from, float to, int what) {
    return Lerp(from, to, Hash(float(index.IndexX), float(index.IndexY), float(what)));
  };
  Transform& model = m_WildMine->Where();
  model.SetLocalScale(draw(row.MinSize, row.MaxSize, 1));
  model.SetLocalPosition({draw(-.25f, .25f, 2), 0, draw(-.25f, .25f, 3)});
  model.SetLocalEuler({0, draw(0, 360, 4), 0});
  OpenOccupy();
  m_WildMine->SetData(*this);
}

void MapRes::OpenOccupy() { m_MapGrid->SetOccupyCantMove(this); }
void MapRes::CloseOccupy() {
  m_ObstacleObj->SetActive(false);
  if (m_MapGrid) m_MapGrid->SetDefault(this);
}
void MapRes::SetDestroy() {
  if (std::exchange(m_ResIsDestroy, true)) return;
  CloseOccupy();
  m_MapGrid = nullptr;
  EditorMapMgr::Ins().OnGridDestory(*this);
  Object().Destroy();
}

// ---- the map ----

void EditorMapMgr::Init() {
  const GridMapData& grid = GridMapMgr::Ins().g_GridMapData();
  const auto bytes = Use<Content>().Streaming(grid.m_SetDataSavePath());
  auto nodes = bytes ? GraphFromBytes<MapSetData>(*bytes) : nullptr;
  if (!nodes) Use<Content>().Damaged(grid.m_SetDataSavePath());
  m_MapSetData = std::move(*nodes);
}

void EditorMapMgr::SetViewRes(MapGrid& center, int viewDistance) {
  const int half = viewDistance / 2;
  const float radius = center.m_Size * float(half + 1);
  const GridMapData& grid = GridMapMgr::Ins().g_GridMapData();
  const ModelControlManager& wall = ModelControlManager::Current();
  const GridIndexData middle = center.Index();
  for (int x = middle.IndexX - half; x <= middle.IndexX + half; ++x)
    for (int z = middle.IndexY - half; z <= middle.IndexY + half; ++z) {
      MapGrid* cell = grid.GetGrid(x, z);
      if (!cell || cell->m_IsUse || !wall.IsWallInside(cell->m_GridPointPos) ||
          glm::distance(cell->m_GridPointPos, center.m_GridPointPos) > radius)
        continue;
      cell->m_IsUse = true;
      const GridSetData* entry = m_MapSetData.m_GridSetDataDic.Find({x, z});
      if (entry && cell->m_isCanOccupy() && WMMgr::GetIsCreate(x, z)) EnableRes({x, z}, *entry);
    }
  WMMgr::Ins().LandChanged();
}

void EditorMapMgr::EnableRes(GridIndexData index, GridSetData entry) {
  auto* res = PoolMgr::Ins().Spawn<MapRes>("MapResModel", &Object());
  if (!res) return;
  res->SetData(index, entry);
  if (!res->m_ResIsDestroy) m_EnableRes.Set(index, res);
}

void EditorMapMgr::SetCreatGrid(MapGrid& center, int creatDistance) {
  const int half = creatDistance / 2;
  const GridMapData& grid = GridMapMgr::Ins().g_GridMapData();
  const ModelControlManager& wall = ModelControlManager::Current();
  const GridIndexData middle = center.Index();
  for (int x = middle.IndexX - half; x <= middle.IndexX + half; ++x)
    for (int z = middle.IndexY - half; z <= middle.IndexY + half; ++z)
      if (MapGrid* cell = grid.GetGrid(x, z); cell && wall.IsWallInsideBulid(cell->m_GridPointPos))
        cell->m_IsCanCreat = true;
}

void EditorMapMgr::SetResOnUpLv() {
  for (auto& [index, res] : m_EnableRes)
    if (res && res->m_WildMine && !res->m_WildMine->resoData->IsCreate()) res->OnUseUp();
}

WildMine* EditorMapMgr::GetMapRes(vec3 point) {
  const MapGrid* cell = GridMapMgr::Ins().GetMapGrid(point);
  const Ref<MapRes>* res = cell ? m_EnableRes.Find(cell->Index()) : nullptr;
  WildMine* node = res && *res ? (*res)->m_WildMine.get() : nullptr;
  return node && node->IsCollect() ? node : nullptr;
}

bool EditorMapMgr::GridIsEnable(int x, int z) const {
  const MapGrid* cell = GridMapMgr::Ins().GetMapGrid(x, z);
  return cell && cell->m_IsUse;
}
bool EditorMapMgr::_GridIsEnable(int x, int z) const {
  return GridIsEnable(x, z) && GridMapMgr::Ins().GetMapGrid(x, z)->m_MapGridType() == MapGridType::Ground;
}
bool EditorMapMgr::_GridIsEnableRes(int x, int z) const {
  return _GridIsEnable(x, z) ||
         (GridIsEnable(x, z) && GridMapMgr::Ins().GetMapGrid(x, z)->m_MapGridType() == MapGridType::Water);
}

} // namespace Orbek
