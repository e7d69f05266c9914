#include "game/buildings/place_search.h"

namespace Orbek {
namespace {
bool IsFree(const MapGrid* cell) { return cell && cell->m_IsCanCreat && !cell->g_isOccupy(); }
} // namespace

void PlaceSearch::Walk(const std::function<bool(const MapGrid&)>& visit) const {
  for (int ring = 1; ring <= radius_; ++ring)
    for (int x = -ring; x <= ring; ++x)
      for (int z = -ring; z <= ring; z += std::abs(x) == ring ? 1 : 2 * ring) {
        const MapGrid* cell = map_.GetGrid(center_.IndexX + x, center_.IndexY + z);
        if (IsFree(cell) && !visit(*cell)) return;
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
        if (!IsFree(cell) || !cell->Suits(terrain)) return false;
        cells.push_back(cell);
      }
    // What stands in the water must touch the shore.
    return terrain != MapGridType::Water || std::any_of(cells.begin(), cells.end(), [](const MapGrid* cell) {
             return cell->m_MapGridType() == MapGridType::WaterAndGround;
           });
  };
  for (int i = 0; i < x; ++i)
    for (int j = 0; j < z; ++j)
      if (fits(anchor.g_ArryX() - i, anchor.m_ArryZ() - j)) return cells;
  return {};
}

} // namespace Orbek
