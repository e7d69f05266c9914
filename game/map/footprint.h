// The rectangle of cells that something covers: where it lies, whether it may stand there, and taking it.
#pragma once
#include "game/map/grid_map_data.h"

namespace Orbek {

class SelectGridBase {
public:
  explicit SelectGridBase(GridMapData& map) : m_CurrGridMapData(&map) {}
  virtual ~SelectGridBase() = default;
  // The cells of a footprint of this size at a point, column by column; those outside the map are missing. None when
  // the point itself lies outside. An even size leans towards the half of the cell that the point is in.
  virtual const MapGridList& GetSelectGrid(vec3 point, int xNum, int zNum);
  // The border cells of the last footprint.
  const MapGridList& GetOuterGrid();

private:
  Ref<GridMapData> m_CurrGridMapData;
  MapGridList m_CurrSelectGrids, m_OuterGrid;
};

struct SelectGridHelp {
  static vec3 GetGridPoint(const MapGridList& cells); // the middle of them all
  // Whether a building for this terrain may stand on them. One in the water must touch the shore.
  static bool CanCarry(const MapGridList& cells, MapGridType terrain);
  // The border of the rectangle between two corners, both included.
  static MapGridList GetRim(const GridMapData& map, GridIndexData low, GridIndexData high);
};

// A footprint that moves.
class GridSelectController {
public:
  using Change = std::function<void(MapGrid&)>;
  explicit GridSelectController(GridMapData& map) : m_SelectGridBase(map) {}
  virtual ~GridSelectController() = default;

  void SetSelectType(MapGridType terrain, bool disregardTerrain);
  MapGridType Terrain() const { return m_MapGridType; }
  virtual void UpdateSelect(vec3 point, int xNum, int zNum);
  // Cells that it leaves, and all that it covers after each update.
  virtual void SetOldGridEvent(Change change) { m_OnNeedSetOldGrid = std::move(change); }
  virtual void SetNewGridEvent(Change change) { m_OnNeedSetNewGrid = std::move(change); }

  bool IsSelectComplete() const; // no part of it lies outside the map
  bool IsCanOccupy() const;
  std::optional<vec3> GetSelectPoint() const; // its middle; none when it isn't complete
  const MapGridList& g_CurrShowGrid() const { return m_CurrShowGrid; }
  const MapGridList& g_OuterGrid() { return m_SelectGridBase.GetOuterGrid(); }
  int g_SelectXNum() const { return m_SelectXNum; }
  int g_SelectZNum() const { return m_SelectZNum; }

private:
  SelectGridBase m_SelectGridBase;
  MapGridList m_CurrShowGrid;
  int m_SelectXNum = 0, m_SelectZNum = 0;
  MapGridType m_MapGridType{};
  bool m_DisregardTerrain = false;
  Change m_OnNeedSetOldGrid, m_OnNeedSetNewGrid;
};

// The footprint of a building. Its cells are free again when it ends.
class BuildGridSelectControl : public IOccupyGridable {
public:
  explicit BuildGridSelectControl(GridMapData& map);
  ~BuildGridSelectControl() override;
  BuildGridSelectControl(const BuildGridSelectControl&) = delete;

  // Without regard to terrain only free cells are needed; that is for what belongs to the map.
  void SetSelectType(MapGridType terrain, bool disregardTerrain) {
    m_GridSelectController.SetSelectType(terrain, disregardTerrain);
  }
  void UpdateSelect(vec3 point, int xNum, int zNum) { m_GridSelectController.UpdateSelect(point, xNum, zNum); }
  bool IsCanOccupy() const { return m_GridSelectController.IsCanOccupy(); }
  std::optional<vec3> GetSelectPoint() const { return m_GridSelectController.GetSelectPoint(); }

  // Takes the cells: the rim stays walkable, the inside doesn't. False, and its marks go, when it can't stand there.
  bool OccupyCurrGrid();
  void CancleOccupyCurrGrid(); // before it moves on

  const MapGridList& m_CurrShowGrid() const { return m_GridSelectController.g_CurrShowGrid(); }
  MapGridList m_AllOccupys, m_CanMoveGrids, m_NotCanMoveGrids; // as last taken

private:
  void OnNewGrid(MapGrid& cell);
  void OnOldGrid(MapGrid& cell);
  GridSelectController m_GridSelectController;
  Ref<GridMapData> map_;
};

} // namespace Orbek
