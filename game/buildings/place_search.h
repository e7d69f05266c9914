// Looks for a place for a new building, in square rings round a cell.
#pragma once
#include "game/map/grid_map_data.h"

namespace Orbek {

class PlaceSearch {
public:
  PlaceSearch(const GridMapData& map, GridIndexData center, int radius) : map_(map), center_(center), radius_(radius) {}
  using Accept = std::function<bool(const MapGridList&)>;
  // The cells of the first footprint that fits and is accepted; none when there is none. One that leaves a lane to its
  // neighbours is better than any that doesn't. Then the inner ring comes first, in a ring the smaller x, then what
  // lies nearer to the viewer.
  MapGridList Find(int x, int z, MapGridType terrain, const Accept& accept = {}) const;
  // The first cell that is free for building, whatever its terrain.
  const MapGrid* FirstFree() const;

private:
  MapGridList FitAround(const MapGrid& anchor, int x, int z, MapGridType terrain, const Accept& accept) const;
  bool HasLane(const MapGridList& cells) const; // nothing stands beside it
  // Until `visit` returns false.
  void Walk(const std::function<bool(const MapGrid&)>& visit) const;
  const GridMapData& map_;
  GridIndexData center_;
  int radius_;
};

} // namespace Orbek
