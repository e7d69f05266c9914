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

bool PlaceSearch::HasLane(const MapGridList& cells) const {
  const GridIndexData low = cells.front()->Index(), high = cells.back()->Index();
  const MapGridList round =
      SelectGridHelp::GetRim(map_, {low.IndexX - 1, low.IndexY - 1}, {high.IndexX + 1, high.IndexY + 1});
  return std::none_of(round.begin(), round.end(), [](const MapGrid* cell) {
    return cell->g_isOccupy() && cell->g_MapGridState() != MapGridState::AlwaysOccupy; // that is a path
  });
}

MapGridList PlaceSearch::Find(int x, int z, MapGridType terrain, const Accept& accept) const {
  const Accept any = [&](const MapGridList& cells) { return !accept || accept(cells); };
  const Accept airy = [&](const MapGridList& cells) { return HasLane(cells) && any(cells); };
  MapGridList found;
  for (const Accept& wanted : {airy, any}) {
    Walk([&](const MapGrid& cell) {
      if (cell.Suits(terrain)) found = FitAround(cell, x, z, terrain, wanted);
      return found.empty();
    });
    if (!found.empty()) break;
  }
  return found;
}

MapGridList PlaceSearch::FitAround(const MapGrid& anchor, int x, int z, MapGridType terrain,
                                   const Accept& accept) const {
  MapGridList cells;
  const auto fits = [&](int fromX, int fromZ) {
    cells.clear();
    for (int i = 0; i < x; ++i)
      for (int j = 0; j < z; ++j) {
        MapGrid* cell = map_.GetGrid(fromX + i, fromZ + j);
        if (!cell) return false;
        cells.push_back(cell);
      }
    return SelectGridHelp::CanCarry(cells, terrain) && accept(cells);
  };
  for (int i = 0; i < x; ++i)
    for (int j = 0; j < z; ++j)
      if (fits(anchor.g_ArryX() - i, anchor.m_ArryZ() + 1 - z + j)) return cells;
  return {};
}

} // namespace Orbek
