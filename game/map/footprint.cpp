/*
 * Turns a point and a size into a rectangle of map cells, and marks or takes these cells for a
 * building. SelectGridBase finds them; GridSelectController keeps those on show and reports
 * through two callbacks which were left and which are covered; BuildGridSelectControl answers by
 * changing the cells. Whether the place is free is judged by the last UpdateSelect, so that has to
 * come before OccupyCurrGrid.
 */
#include "game/map/footprint.h"

namespace Orbek {

const MapGridList& SelectGridBase::GetSelectGrid(vec3 point, int xNum, int zNum) {
  m_CurrSelectGrids.clear();
  const MapGrid* under = m_CurrGridMapData->GetGrid(point);
  if (!under) return m_CurrSelectGrids;
  // An odd size lies evenly round the cell: 3 at cell 10 covers 9 to 11. An even one can't: 2 at
  // cell 10 covers 9 and 10 from the lower half, 10 and 11 from the upper.
  const auto first = [](int cell, int size, bool upper) { return cell - size / 2 + (size % 2 == 0 && upper); };
  const int x0 = first(under->g_ArryX(), xNum, point.x >= under->m_GridPointPos.x);
  const int z0 = first(under->m_ArryZ(), zNum, point.z >= under->m_GridPointPos.z);
  for (int x = x0; x < x0 + xNum; ++x)
    for (int z = z0; z < z0 + zNum; ++z)
      if (MapGrid* cell = m_CurrGridMapData->GetGrid(x, z)) m_CurrSelectGrids.push_back(cell);
  return m_CurrSelectGrids;
}

const MapGridList& SelectGridBase::GetOuterGrid() {
  m_OuterGrid.clear();
  // The cells come column by column with rising indices, so the first and the last are opposite
  // corners.
  if (!m_CurrSelectGrids.empty())
    m_OuterGrid = SelectGridHelp::GetRim(*m_CurrGridMapData, m_CurrSelectGrids.front()->Index(),
                                         m_CurrSelectGrids.back()->Index());
  return m_OuterGrid;
}

// Taken from the outer edges, so it is right for even sizes too, where the middle lies between
// cells. The height is that of the first cell, and no cells give the origin.
vec3 SelectGridHelp::GetGridPoint(const MapGridList& cells) {
  if (cells.empty()) return vec3(0);
  vec2 low(cells[0]->m_GridMinX, cells[0]->m_GridMinZ), high(cells[0]->m_GridMaxX, cells[0]->m_GridMaxZ);
  for (const MapGrid* cell : cells) {
    low = glm::min(low, vec2(cell->m_GridMinX, cell->m_GridMinZ));
    high = glm::max(high, vec2(cell->m_GridMaxX, cell->m_GridMaxZ));
  }
  const vec2 middle = (low + high) / 2.f;
  return {middle.x, cells[0]->m_GridPointPos.y, middle.y};
}

bool SelectGridHelp::CanCarry(const MapGridList& cells, MapGridType terrain) {
  const auto all = [&](const auto& holds) { return std::all_of(cells.begin(), cells.end(), holds); };
  // For water each cell must carry the building, and at least one must be something other than
  // water.
  return all([&](const MapGrid* cell) { return cell->CanCarry(terrain); }) &&
         (terrain != MapGridType::Water ||
          !all([](const MapGrid* cell) { return cell->m_MapGridType() == MapGridType::Water; }));
}

MapGridList SelectGridHelp::GetRim(const GridMapData& map, GridIndexData low, GridIndexData high) {
  MapGridList rim;
  // Corners turn up in both loops, and in a footprint one cell wide both sides are the same, so
  // each cell is added once: 3 by 3 gives 8 cells, 1 by 1 gives one.
  const auto add = [&](int x, int z) {
    MapGrid* cell = map.GetGrid(x, z);
    if (cell && std::find(rim.begin(), rim.end(), cell) == rim.end()) rim.push_back(cell);
  };
  for (int x = low.IndexX; x <= high.IndexX; ++x) add(x, high.IndexY), add(x, low.IndexY);
  for (int z = low.IndexY; z <= high.IndexY; ++z) add(low.IndexX, z), add(high.IndexX, z);
  return rim;
}

// ---- a footprint that moves ----

void GridSelectController::SetSelectType(MapGridType terrain, bool disregardTerrain) {
  m_MapGridType = terrain;
  m_DisregardTerrain = disregardTerrain;
}

void GridSelectController::UpdateSelect(vec3 point, int xNum, int zNum) {
  m_SelectXNum = xNum;
  m_SelectZNum = zNum;
  const MapGridList& now = m_SelectGridBase.GetSelectGrid(point, xNum, zNum);
  if (m_OnNeedSetOldGrid)
    for (MapGrid* cell : m_CurrShowGrid)
      if (std::find(now.begin(), now.end(), cell) == now.end()) m_OnNeedSetOldGrid(*cell);
  // Replaced before the new cells are reported, since OnNewGrid asks IsCanOccupy, which looks at
  // this list. The copy is needed because the next GetSelectGrid overwrites the list behind "now".
  m_CurrShowGrid = now;
  if (m_OnNeedSetNewGrid)
    for (MapGrid* cell : m_CurrShowGrid) m_OnNeedSetNewGrid(*cell);
}

bool GridSelectController::IsSelectComplete() const {
  return int(m_CurrShowGrid.size()) == m_SelectXNum * m_SelectZNum;
}

bool GridSelectController::IsCanOccupy() const {
  if (!IsSelectComplete()) return false;
  if (!m_DisregardTerrain) return SelectGridHelp::CanCarry(m_CurrShowGrid, m_MapGridType);
  return std::all_of(m_CurrShowGrid.begin(), m_CurrShowGrid.end(), [](auto* cell) { return cell->m_isCanOccupy(); });
}

std::optional<vec3> GridSelectController::GetSelectPoint() const {
  // Before the first update 0 cells equal 0 times 0 and pass as complete, so the empty list is
  // checked on its own.
  if (m_CurrShowGrid.empty() || !IsSelectComplete()) return std::nullopt;
  return SelectGridHelp::GetGridPoint(m_CurrShowGrid);
}

// ---- a building's ----

BuildGridSelectControl::BuildGridSelectControl(GridMapData& map) : m_GridSelectController(map), map_(&map) {
  // Both callbacks hold the address of this object, so it must not be copied.
  m_GridSelectController.SetOldGridEvent([this](MapGrid& cell) { OnOldGrid(cell); });
  m_GridSelectController.SetNewGridEvent([this](MapGrid& cell) { OnNewGrid(cell); });
}
BuildGridSelectControl::~BuildGridSelectControl() {
  if (map_) // the scene may go with all its cells
    for (MapGrid* cell : m_CurrShowGrid()) OnOldGrid(*cell), cell->SetDefault(this);
}

void BuildGridSelectControl::OnNewGrid(MapGrid& cell) {
  if (cell.m_MapGridType() == m_GridSelectController.Terrain()) cell.SetSelect();
  // The whole footprint is judged, not this cell: one bad cell marks them all.
  cell.m_MapGridSelectType = IsCanOccupy() ? MapGridSelectType::SelectComplete : MapGridSelectType::SelectNotComplete;
}
void BuildGridSelectControl::OnOldGrid(MapGrid& cell) {
  // Only a cell in the Select state is reset; one in any other state keeps it when the footprint
  // passes on.
  if (cell.g_MapGridState() == MapGridState::Select) cell.SetDefault(this);
  cell.m_MapGridSelectType = MapGridSelectType::Default;
}

bool BuildGridSelectControl::OccupyCurrGrid() {
  if (!IsCanOccupy()) {
    CancleOccupyCurrGrid();
    return false;
  }
  m_CanMoveGrids = m_GridSelectController.g_OuterGrid();
  m_AllOccupys = m_CurrShowGrid();
  for (MapGrid* cell : m_AllOccupys) cell->m_MapGridSelectType = MapGridSelectType::Default; // it looks for none now
  m_NotCanMoveGrids.clear();
  for (MapGrid* cell : m_CanMoveGrids) cell->SetOccupyCantMove(this);
  // What isn't rim is inside: 4 by 3 gives 10 walkable cells and 2 blocked ones, while a footprint
  // two cells wide has no inside at all.
  for (MapGrid* cell : m_AllOccupys)
    if (std::find(m_CanMoveGrids.begin(), m_CanMoveGrids.end(), cell) == m_CanMoveGrids.end()) {
      m_NotCanMoveGrids.push_back(cell);
      cell->SetOccupyNotMove(this);
    }
  return true;
}
// Frees the cells on show, not m_AllOccupys. After an UpdateSelect elsewhere, the cells taken
// before would no longer be reached.
void BuildGridSelectControl::CancleOccupyCurrGrid() {
  for (MapGrid* cell : m_CurrShowGrid()) cell->SetDefault(this);
}

} // namespace Orbek
