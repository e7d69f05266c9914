// Looks for a place for a new building, in square rings round a cell.
#pragma once
#include "game/map/grid_map_data.h"

namespace Orbek {

class PlaceSearch {
public:
  PlaceSearch(const GridMapData& map, GridIndexData center, int radius) : map_(map), center_(center), radius_(radius) {}
  // The cells of the first footprint that fits; none when there is none. The inner ring comes first, in a ring the
  // smaller x, then what lies nearer to the viewer.
  MapGridList Find(int x, int z, MapGridType terrain) const;
  // The first cell that is free for building, whatever its terrain.
  const MapGrid* FirstFree() const;
  // A footprint that holds this cell.
  MapGridList FitAround(const MapGrid& anchor, int x, int z, MapGridType terrain) const;

private:
  // Until `visit` returns false.
  void Walk(const std::function<bool(const MapGrid&)>& visit) const;
  const GridMapData& map_;
  GridIndexData center_;
  int radius_;
};

} // namespace Orbek
