// What a map's files hold. The packer writes them from the text maps in content/maps.
#pragma once
#include "engine/core/fields.h"
#include "game/tables/orbek.h"

namespace Orbek {

enum class MapGridState : int {
  Default,       // free
  Select,        // free, and under a building that is being placed
  OccupyNotMove, // taken
  OccupyCanMove, // taken, but one can walk there: the rim of a building, a wild node
  AlwaysOccupy,  // nothing may ever stand there
};
enum class MapGridType : int {
  Ground,
  IronRes, // an iron deposit
  Water,
  WaterAndGround, // shore
};

struct GridIndexData {
  int IndexX = 0, IndexY = 0; // column, row
  FIELDS(IndexX, IndexY)
  bool operator==(const GridIndexData&) const = default;
};

struct MapGridData {
  int m_ArryX = 0, m_ArryZ = 0;
  MapGridState m_MapGridState{};
  MapGridType m_MapGridType{};
  FIELDS(m_ArryX, m_ArryZ, m_MapGridState, m_MapGridType)
};
struct GridMapDataSave {
  std::vector<std::vector<MapGridData>> m_BaseMapGridData; // column by column
  FIELDS(m_BaseMapGridData)
};

// The wild node of a cell.
struct GridSetData {
  int m_TableID = 0; // row of PZBScenRes
  FIELDS(m_TableID)
};

} // namespace Orbek

template <> struct std::hash<Orbek::GridIndexData> {
  size_t operator()(Orbek::GridIndexData index) const { return size_t(index.IndexX) * 4099 + size_t(index.IndexY); }
};

namespace Orbek {

struct MapSetData {
  OrderedMap<GridIndexData, GridSetData> m_GridSetDataDic;
  FIELDS(m_GridSetDataDic)
};

// Relative to the folder of the packed content.
inline std::string MapDataFile(const std::string& map) { return "GridMapData/" + map + "MapData.data"; }
inline std::string MapSetDataFile(const std::string& map) { return "GridMapData/" + map + "MapSetData.data"; }

} // namespace Orbek
