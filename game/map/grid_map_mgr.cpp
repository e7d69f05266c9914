#include "game/map/grid_map_mgr.h"

namespace Orbek {
COMPONENT(GridMapMgr)
namespace {

constexpr float Raised = .1f;         // above the ground
constexpr float Near = 1.8f, Far = 7; // units: free cells fade out between them, so that the eye stays at the building

} // namespace

GridMapData& GridMapMgr::g_GridMapData() {
  if (!m_GridMapData) m_GridMapData = &Object().GetOrAdd<GridMapData>();
  return *m_GridMapData;
}

void GridMapMgr::Init() {
  GridMapData& map = g_GridMapData();
  map.Init();
  window_.emplace(map);
  m_GridMesh = LoadMesh("cell");
  edge_ = LoadMesh("cell_edge");
  cross_ = LoadMesh("cell_cross");
}

void GridMapMgr::Draw(const MapGrid& cell, vec4 color, bool over) {
  const vec3 at = cell.m_GridPointPos + vec3(0, Raised, 0);
  look_.Set("_Color", color * vec4(1, 1, 1, over ? .4f : .2f));
  DrawOnce(m_GridMesh, at, look_, over);
  look_.Set("_Color", color);
  DrawOnce(edge_, at, look_, over);
}

void GridMapMgr::OpenShowGrid(vec3 point, MapGridType terrain) {
  if (!window_) return;
  for (const MapGrid* cell : window_->GetSelectGrid(point, m_ShowXnum, m_ShowZnum)) {
    const float away = glm::distance(vec2(cell->m_GridPointPos.x, cell->m_GridPointPos.z), vec2(point.x, point.z));
    if (cell->m_MapGridSelectType != MapGridSelectType::Default || away >= Far) continue;
    const bool free = cell->CanCarry(terrain) && cell->m_isCanOccupy();
    Draw(*cell, (free ? m_DefaultMat : m_LineMat) * vec4(1, 1, 1, glm::smoothstep(Far, Near, away)), false);
  }
}
void GridMapMgr::OpenShowBuildGrid(const MapGridList& cells) {
  for (const MapGrid* cell : cells) {
    if (cell->m_MapGridSelectType == MapGridSelectType::Default) continue;
    const bool fits = cell->m_MapGridSelectType == MapGridSelectType::SelectComplete;
    Draw(*cell, fits ? m_CanCreatMat : m_NotCanCreatMat, true);
    if (!fits) DrawOnce(cross_, cell->m_GridPointPos + vec3(0, Raised, 0), look_, true);
  }
}

} // namespace Orbek
