/*
 * Finds a way in two passes: a search over cells, then a tightening into few corners. Find tries
 * the direct line first and needs neither pass when that is clear. Search leaves its cells in
 * cells_, without the start, and Straighten reads them right after. These buffers are kept between
 * calls, so one PathFinder can't serve two searches at once.
 */
#include "engine/nav/path_finder.h"
#include <algorithm>

namespace ember {
namespace {
// 7 to 5 is 1.4, close to the root of 2 that a diagonal step is long.
constexpr int Straight = 5, Diagonal = 7;
} // namespace

int PathFinder::Find(const Raster& raster, vec2 from, vec2 to, std::vector<vec2>& corners) {
  looked_ = 0;
  if (raster.Sees(from, to)) corners.push_back(to);
  else if (Search(raster, raster.CellAt(from), raster.CellAt(to))) Straighten(raster, from, to, corners);
  return looked_;
}

// A*. Costs are small whole numbers, so the open cells wait in one list for each of the next few estimates.
bool PathFinder::Search(const Raster& raster, int from, int to) {
  // A node counts only while it bears the current search number, so a new search needs no wiping.
  // When the numbers run out all nodes are wiped, or old ones would pass for new.
  if (nodes_.size() != size_t(raster.Count()) || search_ == UINT16_MAX) {
    nodes_.assign(raster.Count(), {});
    search_ = 0;
  }
  ++search_;
  for (auto& list : open_) list.clear();

  const int width = raster.Width();
  const int steps[8] = {1, width, -1, -width, width + 1, width - 1, -width - 1, -width + 1};
  const int toX = to % width, toY = to / width;
  const auto estimate = [&](int cell) {
    const int x = std::abs(cell % width - toX), y = std::abs(cell / width - toY);
    return Straight * std::max(x, y) + (Diagonal - Straight) * std::min(x, y);
  };

  nodes_[from] = {0, search_, 0, false};
  uint32_t total = estimate(from);
  open_[total % 16].push_back(from);
  // Sixteen lists are enough: a step adds at most 7 to the cost and 7 to the estimate, so a new
  // total lies 0 to 14 above the current one. Sixteen empty lists in a row mean that no cell is
  // left.
  for (int empty = 0; empty < 16;) {
    auto& list = open_[total % 16];
    if (list.empty()) {
      ++total;
      ++empty;
      continue;
    }
    empty = 0;
    const int cell = list.back();
    list.pop_back();
    Node& node = nodes_[cell];
    // A cell reached again more cheaply is listed twice; the dearer entry comes up later and is
    // dropped here.
    if (node.done) continue;
    node.done = true;
    ++looked_;
    if (cell == to) {
      cells_.clear();
      for (int at = to; at != from; at -= steps[nodes_[at].way]) cells_.push_back(at);
      std::reverse(cells_.begin(), cells_.end());
      return true;
    }
    bool free[4];
    for (int way = 0; way < 8; ++way) {
      const int next = cell + steps[way];
      if (way < 4) {
        if (!(free[way] = raster.IsFree(next))) continue;
      } else if (!free[way - 4] || !free[(way - 3) % 4] || !raster.IsFree(next)) continue; // don't cut corners
      const uint32_t cost = node.cost + (way < 4 ? Straight : Diagonal);
      Node& there = nodes_[next];
      if (there.search == search_ && (there.done || there.cost <= cost)) continue;
      there = {cost, search_, uint8_t(way), false};
      open_[(cost + estimate(next)) % 16].push_back(next);
    }
  }
  return false;
}

// Pulls the string tight: each corner is the farthest cell that can be seen from the one before.
void PathFinder::Straighten(const Raster& raster, vec2 from, vec2 to, std::vector<vec2>& corners) {
  const int last = int(cells_.size()) - 1;
  const auto point = [&](int i) { return i == last ? to : raster.Center(cells_[i]); };
  for (int at = -1; at < last;) {
    int near = at + 1, far = near + 1; // near can be seen
    // Tries 2, 4, 8 cells past the last corner until one is out of sight. Then near is seen and
    // far is not, and halving the gap keeps it so.
    for (int step = 2; far <= last && raster.Sees(from, point(far)); step *= 2) {
      near = far;
      far = near == last ? last + 1 : std::min(near + step, last);
    }
    while (far - near > 1) {
      const int middle = (near + far) / 2;
      (raster.Sees(from, point(middle)) ? near : far) = middle;
    }
    from = point(at = near);
    corners.push_back(from);
  }
}

} // namespace ember
