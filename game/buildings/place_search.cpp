#include "game/buildings/place_search.h"
#include "game/map/footprint.h"

namespace Orbek {

void PlaceSearch::Walk(const std::function<bool(const MapGrid&)>& visit) const {
  for (int ring = 1; ring <= radius_; ++ring)
    for (int x = -ring; x <= ring; ++x)
      for (int z = ring; z >= -ring; z -= std::abs(x) == ring ? 1 : 2 * ring) {
        const MapGrid* cell = map_.GetGrid(center_.IndexX + x, center_.IndexY + z);
        if (cell && cell->m_IsCanCreat && cell->m_isCanOccupy() && !visit(*cell)) return;
      }
}

const MapGrid* PlaceSearch::FirstFree() const {
  const MapGrid* first = nullptr;
  Walk([&](const MapGrid& cell) { return first = &cell, false; });
  return first;
}

MapGridList PlaceSearch::Find(int x, int z, MapGridType terrain) const {
  MapGridList found;
  Walk([&](const MapGrid& cell) {
    if (cell.Suits(terrain)) found = FitAround(cell, x, z, terrain);
    return found.empty();
  });
  return found;
}

MapGridList PlaceSearch::FitAround(const MapGrid& anchor, int x, int z, MapGridType terrain) const {
  MapGridList cells;
  const auto fits = [&](int fromX, int fromZ) {
    cells.clear();
    for (int i = 0; i < x; ++i)
      for (int j = 0; j < z; ++j) {
        MapGrid* cell = map_.GetGrid(fromX + i, fromZ + j);
        if (!cell) return false;
        cells.push_back(cell);
      }
    return SelectGridHelp::CanCarry(cells, terrain);
  };
  for (int i = 0; i < x; ++i)
    for (int j = 0; j < z; ++j)
      if (fits(anchor.g_ArryX() - i, anchor.m_ArryZ() + 1 - z + j)) return cells;
  return {};
}

} // namespace Orbek
