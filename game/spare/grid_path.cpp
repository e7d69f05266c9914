/*
 * Searches the grid for ways and moves objects along them. SetTarget puts an agent in a queue;
 * each frame GridPathMgr takes one from it, swaps an unwalkable goal for a cell near it, runs
 * AStarPath and sets the agent going, and OnFixed then moves it. Both searches share the loop in
 * GridSearch and differ in Expand, which hands the cells worth trying to Open.
 */
#include "game/spare/grid_path.h"
#include "game/map/grid_map_mgr.h"

namespace Orbek {
COMPONENT(GridMoveAgent)
COMPONENT(GridPathMgr)

// ---- the search ----

MapGrid* GridSearch::Free(int x, int z) const {
  MapGrid* cell = map_.GetGrid(x, z);
  return cell && cell->m_isCanMove() ? cell : nullptr;
}

// Offers a way to `cell` through `from`. A cell seen for the first time joins the open list; one
// still open changes its parent only for a strictly shorter way, and a closed one keeps what it
// has.
void GridSearch::Open(MapGrid& cell, MapGrid& from, int cost, const MapGrid& end) {
  const int g = nodes_[&from].g + cost;
  const auto [entry, isNew] = nodes_.try_emplace(&cell);
  Node& node = entry->second;
  if (isNew) open_.push_back(&cell);
  else if (node.closed || g >= node.g) return;
  const int away = std::abs(cell.g_ArryX() - end.g_ArryX()) + std::abs(cell.m_ArryZ() - end.m_ArryZ());
  node = {&from, g, m_LineCost * away, false};
}

bool GridSearch::Search(MapGrid& start, MapGrid& end, MapGridList& path) {
  nodes_.clear();
  open_.clear();
  nodes_[&start].closed = true;
  const auto length = [&](const MapGrid* cell) { return nodes_[cell].g + nodes_[cell].h; };
  MapGrid *current = &start, *best = &start;
  while (current != &end) {
    Expand(*current, nodes_[current].parent, end);
    if (open_.empty()) break;
    const auto next = std::ranges::min_element(open_, {}, length);
    current = *next;
    open_.erase(next);
    nodes_[current].closed = true;
    // The start's length is 0, as its h is never set, and no other cell could beat it; so the
    // first cell taken replaces it without comparing.
    if (best == &start || length(current) < length(best)) best = current;
  }
  path.clear();
  for (MapGrid* cell = current == &end ? &end : best; cell; cell = nodes_[cell].parent) path.push_back(cell);
  std::ranges::reverse(path);
  return current == &end;
}

bool AStarPath::FindPath(vec3 start, vec3 end, MapGridList& path) {
  MapGrid *from = map_.GetGrid(start), *to = map_.GetGrid(end);
  if (!from || !to) return LogError("起点or终点 不在格子内"), false;
  return Search(*from, *to, path);
}
bool AStarPath::CanMove(MapGrid& start, MapGrid& end) {
  MapGridList path;
  return Search(start, end, path);
}
void AStarPath::Expand(MapGrid& from, const MapGrid*, const MapGrid& end) {
  for (int dx = -1; dx <= 1; ++dx)
    for (int dz = -1; dz <= 1; ++dz)
      if (MapGrid* next = dx || dz ? Free(from.g_ArryX() + dx, from.m_ArryZ() + dz) : nullptr)
        Open(*next, from, dx && dz ? m_BiasCost : m_LineCost, end);
}

MapGridList JPSPath::FindPath(vec3 start, vec3 end) {
  MapGrid *from = map_.GetGrid(start), *to = map_.GetGrid(end);
  MapGridList path;
  if (!from || !to) LogError("起点or终点 不在格子内");
  else if (!Search(*from, *to, path)) LogError("JPS寻路失败"), path.clear();
  return path;
}
void JPSPath::Expand(MapGrid& from, const MapGrid* parent, const MapGrid& end) {
  const auto sign = [](int way) { return (way > 0) - (way < 0); };
  // Only the direction counts, not the length of the leap: a parent at (2, 5) seen from (6, 5)
  // gives -1 and 0, and that way back is skipped.
  const int backX = parent ? sign(parent->g_ArryX() - from.g_ArryX()) : 0;
  const int backZ = parent ? sign(parent->m_ArryZ() - from.m_ArryZ()) : 0;
  for (int dx = -1; dx <= 1; ++dx)
    for (int dz = -1; dz <= 1; ++dz) {
      if ((!dx && !dz) || (dx == backX && dz == backZ)) continue;
      MapGrid* found = dx && dz ? biasFind(dx, dz, from, end) : lineFind(dx, dz, from, end);
      if (!found) continue;
      // A leap is straight or exactly slantwise, so the longer side counts its steps: 4 slantwise
      // ones cost 56.
      const int steps =
          std::max(std::abs(found->g_ArryX() - from.g_ArryX()), std::abs(found->m_ArryZ() - from.m_ArryZ()));
      Open(*found, from, steps * (dx && dz ? m_BiasCost : m_LineCost), end);
    }
}

// Straight on, to the first cell beside which something ends that was in the way.
MapGrid* JPSPath::lineFind(int dx, int dz, const MapGrid& from, const MapGrid& end) const {
  // Going from (3, 2) towards (4, 2), the latter is returned if (3, 3) is blocked and (4, 3) is
  // free, since a way may turn there. Cells off the grid count as blocked.
  int x = from.g_ArryX(), z = from.m_ArryZ();
  while (MapGrid* next = Free(x + dx, z + dz)) {
    if (next == &end) return next;
    for (int side : {1, -1})
      if (Free(x + dx + side * dz, z + dz + side * dx) && !Free(x + side * dz, z + side * dx)) return next;
    x += dx, z += dz;
  }
  return nullptr;
}
// A slantwise step needs both cells beside it free as well. The leap stops where a straight one
// along either axis would find something, so that Expand can turn there.
MapGrid* JPSPath::biasFind(int dx, int dz, const MapGrid& from, const MapGrid& end) const {
  int x = from.g_ArryX(), z = from.m_ArryZ();
  while (MapGrid* next = Free(x + dx, z) && Free(x, z + dz) ? Free(x + dx, z + dz) : nullptr) {
    if (next == &end || lineFind(dx, 0, *next, end) || lineFind(0, dz, *next, end)) return next;
    x += dx, z += dz;
  }
  return nullptr;
}

// ---- who walks ----

void GridMoveAgent::SetTarget(vec3 target) {
  m_TargetPos = target;
  GridPathMgr::Ins().SeekFindPath(*this);
}

void GridMoveAgent::OnFixed() {
  if (!StartMove) return;
  // Past the last cell the agent heads for m_RealityPos. A tick that begins closer than 0.1 moves
  // nothing: it only takes the next point or stops.
  const bool last = m_CurrPathIndex >= m_CurrPath.size();
  const vec3 to = last ? m_RealityPos : m_CurrPath[m_CurrPathIndex]->m_GridPointPos, here = Where().Position();
  const float away = glm::distance(here, to), step = Clock::FixedStep * m_Speed;
  if (away >= 0.1f) Where().SetPosition(away <= step ? to : here + (to - here) * (step / away));
  else if (last) StartMove = false;
  else ++m_CurrPathIndex;
}

void GridPathMgr::SeekFindPath(GridMoveAgent& agent) {
  if (std::ranges::find(m_SeekPathAgents, Ref(&agent)) == m_SeekPathAgents.end()) m_SeekPathAgents.push_back(&agent);
}

// In rings round the point.
MapGrid* GridPathMgr::GetCanMoveGrid(vec3 point) {
  const GridMapData& map = GridMapMgr::Ins().g_GridMapData();
  MapGrid* at = map.GetGrid(point);
  if (!at) return LogError("目标点不在地图上"), nullptr;
  if (at->m_isCanMove()) return at;
  for (int ring = 1; ring < std::max(map.m_WidthNum, map.m_HeightNum); ++ring) {
    MapGrid* nearest = nullptr;
    const auto away = [&](const MapGrid* cell) { return glm::distance(cell->m_GridPointPos, point); };
    // The first ring with a walkable cell decides; distance only chooses within it. Inner columns
    // give just their two ends, so ring 2 has 5 + 5 + 3 * 2 = 16 cells.
    for (int dx = -ring; dx <= ring; ++dx)
      for (int dz = -ring; dz <= ring; dz += std::abs(dx) == ring ? 1 : 2 * ring)
        if (MapGrid* cell = map.GetGrid(at->g_ArryX() + dx, at->m_ArryZ() + dz);
            cell && cell->m_isCanMove() && (!nearest || away(cell) < away(nearest)))
          nearest = cell;
    if (nearest) return nearest;
  }
  return LogError("整个地图都没有可以走动的格子"), nullptr;
}

void GridPathMgr::OnFrame() {
  if (m_SeekPathAgents.empty()) return;
  const Ref<GridMoveAgent> agent = m_SeekPathAgents.front();
  m_SeekPathAgents.pop_front();
  const MapGrid* goal = agent ? GetCanMoveGrid(agent->m_TargetPos) : nullptr;
  if (!goal) return;
  const vec3 wish = agent->m_TargetPos;
  const bool free = goal == GridMapMgr::Ins().GetMapGrid(wish);
  MapGridList& way = agent->m_CurrPath;
  const bool reached = AStarPath(GridMapMgr::Ins().g_GridMapData())
                           .FindPath(agent->Where().Position(), free ? wish : goal->m_GridPointPos, way);
  if (way.empty()) return;
  agent->m_RealityPos = wish;
  // With the last cell's point at x 5, z 5, a wish at x 9, z 3 leads to m_GridMaxX and m_GridMinZ.
  if (!reached || !free) { // the corner of the last cell that points there
    const MapGrid& last = *way.back();
    const vec3 middle = last.m_GridPointPos;
    agent->m_RealityPos = {wish.x >= middle.x ? last.m_GridMaxX : last.m_GridMinX, middle.y,
                           wish.z >= middle.z ? last.m_GridMaxZ : last.m_GridMinZ};
  }
  // Entry 0 is the cell the way starts from. If it is the only one, the index is past the end at
  // once and OnFixed goes straight to m_RealityPos.
  agent->m_CurrPathIndex = 1;
  agent->StartMove = true;
}

} // namespace Orbek
