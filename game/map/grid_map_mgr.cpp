#include "game/map/grid_map_mgr.h"

namespace Orbek {
COMPONENT(GridMapMgr)
namespace {

constexpr float Raised = .1f, Gap = .06f; // above the ground; between two cells

std::shared_ptr<const Mesh> MakeCell(float size) {
  auto mesh = std::make_shared<Mesh>();
  mesh->flat = true;
  const float half = size / 2 - Gap / 2;
  for (vec2 corner : {vec2(-half, half), vec2(half, half), vec2(-half, -half), vec2(half, -half)})
    mesh->levels[0].vertices.emplace_back().place = {corner.x, 0, corner.y};
  mesh->levels[0].triangles = {0, 1, 2, 1, 3, 2};
  mesh->box = {{-half, 0, -half}, {half, 0, half}};
  return mesh;
}

} // namespace

GridMapData& GridMapMgr::g_GridMapData() {
  if (!m_GridMapData) m_GridMapData = &Object().GetOrAdd<GridMapData>();
  return *m_GridMapData;
}

void GridMapMgr::Init() {
  GridMapData& map = g_GridMapData();
  map.Init();
  window_.emplace(map);
  m_GridMesh = MakeCell(map.m_GridSize);
  canCreat_.Set("_Color", m_CanCreatMat);
  notCanCreat_.Set("_Color", m_NotCanCreatMat);
  default_.Set("_Color", m_DefaultMat);
  line_.Set("_Color", m_LineMat);
}

void GridMapMgr::Draw(const MapGrid& cell, const Material& look) {
  DrawOnce(m_GridMesh, cell.m_GridPointPos + vec3(0, Raised, 0), look);
}

void GridMapMgr::OpenShowGrid(vec3 point, MapGridType terrain) {
  if (!window_) return;
  for (const MapGrid* cell : window_->GetSelectGrid(point, m_ShowXnum, m_ShowZnum)) {
    if (!cell->CanCarry(terrain)) Draw(*cell, line_);
    else if (cell->m_MapGridSelectType == MapGridSelectType::Default) Draw(*cell, default_);
  }
}
void GridMapMgr::OpenShowBuildGrid(const MapGridList& cells) {
  for (const MapGrid* cell : cells)
    if (cell->m_MapGridSelectType != MapGridSelectType::Default)
      Draw(*cell, cell->m_MapGridSelectType == MapGridSelectType::SelectComplete ? canCreat_ : notCanCreat_);
}

} // namespace Orbek
