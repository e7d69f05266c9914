// Ways from cell to cell of the building grid, for what keeps to the cells. People walk freely: see Navigation.
#pragma once
#include "game/framework/singleton.h"
#include "game/map/grid_map_data.h"
#include <deque>
#include <unordered_map>

namespace Orbek {

// Always goes on from the cell that promises the shortest way.
class GridSearch {
public:
  explicit GridSearch(const GridMapData& map) : map_(map) {}
  virtual ~GridSearch() = default;

protected:
  static constexpr int m_LineCost = 10, m_BiasCost = 14;
  // The way found, the start first; when there is none, the way to the most promising cell, and false.
  bool Search(MapGrid& start, MapGrid& end, MapGridList& path);
  virtual void Expand(MapGrid& from, const MapGrid* parent, const MapGrid& end) = 0;
  void Open(MapGrid& cell, MapGrid& from, int cost, const MapGrid& end);
  MapGrid* Free(int x, int z) const; // null when one can't walk there
  const GridMapData& map_;

private:
  struct Node {
    MapGrid* parent = nullptr;
    int g = 0, h = 0;
    bool closed = false;
  };
  std::unordered_map<const MapGrid*, Node> nodes_;
  MapGridList open_;
};

// From cell to cell, also slantwise.
class AStarPath : public GridSearch {
public:
  using GridSearch::GridSearch;
  bool FindPath(vec3 start, vec3 end, MapGridList& path);
  bool CanMove(MapGrid& start, MapGrid& end);

private:
  void Expand(MapGrid& from, const MapGrid* parent, const MapGrid& end) override;
};

// Leaps over open ground to where a way may turn; doesn't squeeze past corners.
class JPSPath : public GridSearch {
public:
  using GridSearch::GridSearch;
  MapGridList FindPath(vec3 start, vec3 end); // empty when there is none

private:
  void Expand(MapGrid& from, const MapGrid* parent, const MapGrid& end) override;
  MapGrid* lineFind(int dx, int dz, const MapGrid& from, const MapGrid& end) const;
  MapGrid* biasFind(int dx, int dz, const MapGrid& from, const MapGrid& end) const;
};

// Walks an object along such a way.
class GridMoveAgent : public Component {
public:
  float m_Speed = 5;
  FIELDS(m_Speed)
  void SetTarget(vec3 target);
  bool Arrived() const { return !StartMove; }
  void OnFixed() override;

private:
  friend class GridPathMgr;
  vec3 m_TargetPos{0}, m_RealityPos{0}; // wanted; the nearest to it that can be reached
  MapGridList m_CurrPath;
  size_t m_CurrPathIndex = 0;
  bool StartMove = false;
};

// Finds one way a frame, so that many wishes at once don't hold up the game.
class GridPathMgr : public Singleton<GridPathMgr> {
public:
  void SeekFindPath(GridMoveAgent& agent);
  MapGrid* GetCanMoveGrid(vec3 point); // the nearest cell where one can walk
  void OnFrame() override;

private:
  std::deque<Ref<GridMoveAgent>> m_SeekPathAgents;
};

} // namespace Orbek
