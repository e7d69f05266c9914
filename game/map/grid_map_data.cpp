#include "game/map/grid_map_data.h"
#include "engine/content/content.h"
#include "engine/core/format.h"
#include "engine/core/log.h"
#include "engine/core/rounding.h"
#include "engine/core/save_graph.h"

namespace Orbek {
COMPONENT(GridMapData)

// ---- a cell ----

MapGrid::MapGrid(float size, vec3 center, const MapGridData& data)
    : m_Size(size), m_GridMinX(center.x - size / 2), m_GridMaxX(center.x + size / 2), m_GridMinZ(center.z - size / 2),
      m_GridMaxZ(center.z + size / 2), m_GridPointPos(center), m_MapGridData(data) {}

bool MapGrid::m_isCanMove() const {
  const MapGridState state = g_MapGridState();
  return m_IsUse && m_MapGridType() == MapGridType::Ground && state != MapGridState::OccupyNotMove &&
         state != MapGridState::AlwaysOccupy;
}
bool MapGrid::Suits(MapGridType terrain) const {
  return m_MapGridType() == terrain ||
         (terrain == MapGridType::Water && m_MapGridType() == MapGridType::WaterAndGround);
}

void MapGrid::SetSelect() {
  if (m_IsCanSelect()) m_MapGridData.m_MapGridState = MapGridState::Select;
}
void MapGrid::SetOccupyNotMove(const IOccupyGridable* holder) { Occupy(holder, MapGridState::OccupyNotMove); }
void MapGrid::SetOccupyCantMove(const IOccupyGridable* holder) { Occupy(holder, MapGridState::OccupyCanMove); }
void MapGrid::Occupy(const IOccupyGridable* holder, MapGridState state) {
  if (std::find(m_OccupyGridables.begin(), m_OccupyGridables.end(), holder) == m_OccupyGridables.end())
    m_OccupyGridables.push_back(holder);
  if (m_isCanOccupy()) m_MapGridData.m_MapGridState = state; // the first holder decides
}
void MapGrid::SetDefault(const IOccupyGridable* holder) {
  std::erase(m_OccupyGridables, holder);
  if (m_IsCanSetDefault()) m_MapGridData.m_MapGridState = MapGridState::Default;
}

// ---- the map ----

void GridMapData::Init() {
  CalculateAll();
  cells_.clear();
  if (m_GridMapName.empty()) return;
  const auto bytes = Use<Content>().Streaming(m_MapDataSaveDataName());
  const auto map = bytes ? GraphFromBytes<GridMapDataSave>(*bytes) : nullptr;
  const auto& columns = map ? map->m_BaseMapGridData : std::vector<std::vector<MapGridData>>();
  if (int(columns.size()) < m_WidthNum || m_WidthNum <= 0 ||
      std::any_of(columns.begin(), columns.end(), [&](auto& column) { return int(column.size()) < m_HeightNum; })) {
    LogError(Format("The map {0} is missing or smaller than {1} x {2} cells: there is no grid.", m_GridMapName,
                    m_WidthNum, m_HeightNum));
    Use<Content>().Damaged(m_MapDataSaveDataName());
  }
  Build(*map);
}

void GridMapData::Build(const GridMapDataSave& map) {
  CalculateAll();
  cells_.clear();
  cells_.reserve(size_t(m_WidthNum) * size_t(m_HeightNum));
  for (int x = 0; x < m_WidthNum; ++x)
    for (int z = 0; z < m_HeightNum; ++z)
      cells_.emplace_back(m_GridSize, CalculateGridCenter(x, z), map.m_BaseMapGridData[size_t(x)][size_t(z)]);
}

void GridMapData::CalculateAll() {
  const vec3 center = m_MapCenterPos();
  m_TotalWidth = float(m_WidthNum) * m_GridSize;
  m_TotalHeight = float(m_HeightNum) * m_GridSize;
  m_MinX = center.x - m_TotalWidth / 2;
  m_MaxX = center.x + m_TotalWidth / 2;
  m_MinZ = center.z - m_TotalHeight / 2;
  m_MaxZ = center.z + m_TotalHeight / 2;
}
vec3 GridMapData::CalculateGridCenter(int x, int z) const {
  return {m_MinX + (float(x) + .5f) * m_GridSize, g_GridMapY(), m_MinZ + (float(z) + .5f) * m_GridSize};
}
int GridMapData::FindPosX(float x) const { return TruncateIndex((x - m_MinX) / m_GridSize); }
int GridMapData::FindPosZ(float z) const { return TruncateIndex((z - m_MinZ) / m_GridSize); }
bool GridMapData::PosIsAtMap(vec3 point) const {
  return point.x >= m_MinX && point.x <= m_MaxX && point.z >= m_MinZ && point.z <= m_MaxZ;
}

MapGrid* GridMapData::GetGrid(int x, int z) const {
  if (cells_.empty() || x < 0 || x >= m_WidthNum || z < 0 || z >= m_HeightNum) return nullptr;
  return &cells_[size_t(x) * size_t(m_HeightNum) + size_t(z)];
}
MapGrid* GridMapData::GetGrid(vec3 point) const {
  return PosIsAtMap(point) ? GetGrid(FindPosX(point.x), FindPosZ(point.z)) : nullptr;
}

} // namespace Orbek
