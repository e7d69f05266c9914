// The cells of a chapter's map: what lies there, what stands there, and which cell lies under a point.
#pragma once
#include "engine/core/object.h"
#include "game/map/i_occupy_gridable.h"
#include "game/map/map_file.h"

namespace Orbek {

// Shown while a building is being placed.
enum class MapGridSelectType : int { Default, SelectComplete, SelectNotComplete };

// Cells live as long as their map, so addresses of them may be kept in the scene.
class MapGrid {
public:
  MapGrid(float size, vec3 center, const MapGridData& data);

  float m_Size;
  float m_GridMinX, m_GridMaxX, m_GridMinZ, m_GridMaxZ;
  vec3 m_GridPointPos; // the middle
  MapGridData m_MapGridData;
  bool m_IsUse = false;      // seen by the lighthouse; stays so
  bool m_IsCanCreat = false; // within the settlement's building ground; stays so
  std::vector<const IOccupyGridable*> m_OccupyGridables;
  MapGridSelectType m_MapGridSelectType{};

  int g_ArryX() const { return m_MapGridData.m_ArryX; }
  int m_ArryZ() const { return m_MapGridData.m_ArryZ; }
  GridIndexData Index() const { return {g_ArryX(), m_ArryZ()}; }
  MapGridState g_MapGridState() const { return m_MapGridData.m_MapGridState; }
  MapGridType m_MapGridType() const { return m_MapGridData.m_MapGridType; }
  vec3 g_GridPointPos() const { return m_GridPointPos; }
  bool g_isOccupy() const { return g_MapGridState() >= MapGridState::OccupyNotMove; }
  bool m_isCanOccupy() const { return !g_isOccupy(); }
  bool m_IsCanSelect() const { return g_MapGridState() == MapGridState::Default; }
  bool m_IsCanSetDefault() const { return g_MapGridState() != MapGridState::AlwaysOccupy && m_OccupyGridables.empty(); }
  bool m_isCanMove() const;
  // A water building may stand on the shore, too.
  bool Suits(MapGridType terrain) const;
  // A building for this terrain may cover it now.
  bool CanCarry(MapGridType terrain) const { return Suits(terrain) && m_isCanOccupy() && m_IsCanCreat; }

  void SetSelect();
  void SetOccupyNotMove(const IOccupyGridable* holder);
  void SetOccupyCantMove(const IOccupyGridable* holder); // one can still walk there
  void SetDefault(const IOccupyGridable* holder);        // free once the last holder has gone
  void SetTerrainType(MapGridType terrain) { m_MapGridData.m_MapGridType = terrain; }

private:
  void Occupy(const IOccupyGridable* holder, MapGridState state);
};
using MapGridList = std::vector<MapGrid*>;

// The map lies centred on its object; z grows towards the viewer.
class GridMapData : public Component {
public:
  std::string m_GridMapName; // also that of its files
  float m_GridSize = 1;
  int m_WidthNum = 0, m_HeightNum = 0;
  FIELDS(m_GridMapName, m_GridSize, m_WidthNum, m_HeightNum)

  // From the file of its name, if it has one. When that doesn't fit the content is damaged.
  void Init();
  // For maps that don't come from a file.
  void Build(const GridMapDataSave& map);

  float m_TotalWidth = 0, m_TotalHeight = 0;
  float m_MinX = 0, m_MaxX = 0, m_MinZ = 0, m_MaxZ = 0;
  vec3 m_MapCenterPos() const { return Where().Position(); }
  float g_GridMapY() const { return m_MapCenterPos().y; }
  void CalculateAll();
  vec3 CalculateGridCenter(int x, int z) const;
  int FindPosX(float x) const;
  int FindPosZ(float z) const;
  bool PosIsAtMap(vec3 point) const;

  // Null outside the map.
  MapGrid* GetGrid(int x, int z) const;
  MapGrid* GetGrid(GridIndexData index) const { return GetGrid(index.IndexX, index.IndexY); }
  MapGrid* GetGrid(vec3 point) const;

  std::string m_MapDataSaveDataName() const { return MapDataFile(m_GridMapName); }
  std::string m_SetDataSavePath() const { return MapSetDataFile(m_GridMapName); }

private:
  mutable std::vector<MapGrid> cells_; // column by column
};

} // namespace Orbek
