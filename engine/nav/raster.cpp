/*
 * Keeps a count of blockers for each cell and derives the rest from whether that count is zero.
 * Reset lays out the grid and Count changes it, marking the rows where a cell became free or
 * blocked. Region and Nearest call Renew first, which rescans only those rows but numbers the
 * regions of all rows anew. Sees and IsFree read the counts directly and need no renewal. The
 * const queries write to shared caches, so they must not run at the same time on several threads.
 */
#include "engine/nav/raster.h"
#include <algorithm>
#include <cmath>

namespace ember {
namespace {
constexpr uint16_t Water = 0x8000; // blocks for good; obstacles are counted below it

// Follows the links to the run that points to itself. Each step also shortens the chain by linking
// to the forerunner's forerunner, which keeps later lookups quick.
int Root(std::vector<int>& joined, int run) {
  while (joined[run] != run) run = joined[run] = joined[joined[run]];
  return run;
}
} // namespace

void Raster::Reset(Area area, const std::function<bool(vec2)>& isLand) {
  const vec2 first = glm::floor(area.min / Size), last = glm::ceil(area.max / Size);
  // Starts one cell early to make room for the border. An area from 0 to 1 covers 4 cells a side,
  // so origin_ is -0.25 and the width 6.
  origin_ = (first - 1.f) * Size;
  width_ = std::max(0, int(last.x - first.x)) + 2;
  height_ = std::max(0, int(last.y - first.y)) + 2;
  blocks_.assign(size_t(width_) * height_, Water);
  for (int y = 1; y < height_ - 1; ++y)
    for (int cell = y * width_ + 1; cell < (y + 1) * width_ - 1; ++cell)
      if (isLand(Center(cell))) blocks_[cell] = 0;
  rows_.assign(height_, {});
  stale_.assign(height_, true);
  anyStale_ = true;
  ++version_;
}

int Raster::CellAt(vec2 point) const {
  const vec2 at = (point - origin_) / Size;
  // Written as a negation so that a NaN, which fails every comparison, also ends in cell 0. Past
  // this line nothing is negative, so cutting off the fraction rounds down.
  if (!(at.x >= 0 && at.y >= 0 && at.x < float(width_) && at.y < float(height_))) return 0;
  return int(at.y) * width_ + int(at.x);
}
vec2 Raster::Center(int cell) const { return origin_ + (vec2(cell % width_, cell / width_) + 0.5f) * Size; }

// Visits the cells in the upright box around the shape and changes those whose center lies in it.
// The side must have length 1. An Unblock needs the very shape of its Block, or it takes counts
// from other cells.
void Raster::Count(const RoundBox& shape, int by) {
  const vec2 up(-shape.side.y, shape.side.x);
  const vec2 reach = glm::abs(shape.side) * shape.half.x + glm::abs(up) * shape.half.y + shape.margin;
  const vec2 low = glm::floor((shape.center - reach - origin_) / Size);
  const vec2 high = glm::ceil((shape.center + reach - origin_) / Size);
  // Clamped while still float, since a huge value would not fit an int. The limits also leave out
  // the border, which must stay blocked.
  const int left = int(std::clamp(low.x, 1.f, float(width_))), right = int(std::clamp(high.x, 0.f, float(width_ - 1)));
  const int bottom = int(std::clamp(low.y, 1.f, float(height_))),
            top = int(std::clamp(high.y, 0.f, float(height_ - 1)));
  for (int y = bottom; y < top; ++y)
    for (int x = left; x < right; ++x) {
      const int cell = y * width_ + x;
      const vec2 way = Center(cell) - shape.center;
      // How far the center lies past the flat sides, 0 along an axis where it is between them.
      // Comparing its length with the margin is what rounds the corners.
      const vec2 outside = glm::max(glm::abs(vec2(glm::dot(way, shape.side), glm::dot(way, up))) - shape.half, vec2(0));
      if (glm::dot(outside, outside) > shape.margin * shape.margin) continue;
      const bool wasFree = IsFree(cell);
      blocks_[cell] = uint16_t(blocks_[cell] + by);
      // A second obstacle on a cell takes its count from 1 to 2 and changes nothing for walkers,
      // so neither the runs nor the version need to move.
      if (wasFree == IsFree(cell)) continue;
      stale_[y] = anyStale_ = true;
      ++version_;
    }
}

void Raster::Renew() const {
  if (!anyStale_) return;
  anyStale_ = false;
  int runs = 0;
  for (int y = 0; y < height_; ++y) {
    auto& row = rows_[y];
    if (stale_[y]) {
      stale_[y] = false;
      row.clear();
      const uint16_t* cells = &blocks_[size_t(y) * width_];
      // Runs are half open, from begin up to but without end. The blocked border at both sides
      // means that x - 1 exists and that each run gets closed.
      for (int x = 1; x < width_; ++x)
        if (cells[x] == 0 && cells[x - 1] != 0) row.push_back({x, x, 0});
        else if (cells[x] != 0 && cells[x - 1] == 0) row.back().end = x;
    }
    for (Run& run : row) run.region = runs++;
  }
  joined_.resize(runs);
  for (int i = 0; i < runs; ++i) joined_[i] = i;
  for (int y = 1; y < height_; ++y) {
    auto below = rows_[y - 1].begin();
    const auto end = rows_[y - 1].end();
    for (const Run& run : rows_[y]) {
      while (below != end && below->end <= run.begin) ++below;
      // One run may touch several below, and the last of them may touch the next run too, so below
      // itself stays put. Runs 2 to 5 and 5 to 8 share only a corner and stay apart, as a walker
      // can't pass there either.
      for (auto touching = below; touching != end && touching->begin < run.end; ++touching) {
        const int a = Root(joined_, run.region), b = Root(joined_, touching->region);
        joined_[std::max(a, b)] = std::min(a, b);
      }
    }
  }
  for (auto& row : rows_)
    for (Run& run : row) run.region = Root(joined_, run.region);
}

// The number holds only until the raster changes, as Renew hands them out again. A free cell lies
// in a run, so the first run that ends beyond x is the one that contains it.
int Raster::Region(int cell) const {
  if (!IsFree(cell)) return -1;
  Renew();
  const auto& row = rows_[cell / width_];
  const int x = cell % width_;
  return std::partition_point(row.begin(), row.end(), [&](const Run& run) { return run.end <= x; })->region;
}

std::optional<vec2> Raster::Nearest(vec2 point, float within, int region) const {
  if (const int cell = CellAt(point); IsFree(cell) && (region == AnyRegion || Region(cell) == region)) return point;
  Renew();
  constexpr float Inside = 0.01f; // of a cell: safely in it, whatever rounding does
  const vec2 at = (point - origin_) / Size;
  float best = within / Size;
  best *= best;
  std::optional<vec2> found;
  // Looks through one row and answers whether going on in the same direction can still help.
  // Distances are squared and in cells: within 1 gives a limit of 16, and each find lowers it.
  const auto look = [&](int y) {
    const float nearY = std::clamp(at.y, float(y) + Inside, float(y + 1) - Inside),
                up = (nearY - at.y) * (nearY - at.y);
    if (up > best) return false;
    if (y < 0 || y >= height_) return true;
    for (const Run& run : rows_[y]) {
      if (region != AnyRegion && run.region != region) continue;
      const float nearX = std::clamp(at.x, float(run.begin) + Inside, float(run.end) - Inside);
      const float distance = up + (nearX - at.x) * (nearX - at.x);
      if (distance > best) continue;
      best = distance;
      found = vec2(nearX, nearY);
    }
    return true;
  };
  // A point above or below the raster starts at the nearest row, so the rows only get farther away
  // in both loops.
  const int middle = int(std::clamp(std::floor(at.y), 0.f, float(height_ - 1)));
  for (int up = middle; up < height_ && look(up); ++up) {}
  for (int down = middle - 1; down >= 0 && look(down); --down) {}
  if (found) *found = origin_ + *found * Size;
  return found;
}

bool Raster::Sees(vec2 a, vec2 b) const {
  if (!IsFree(CellAt(a)) || !IsFree(CellAt(b))) return false;
  a = (a - origin_) / Size;
  b = (b - origin_) / Size;
  if (a.y > b.y) std::swap(a, b);
  const int first = int(a.y), last = int(b.y);
  const float slope = first == last ? 0 : (b.x - a.x) / (b.y - a.y);
  // Where the line passes from row to row through a corner of cells, both cells beside it must be free.
  const float corner = std::clamp(slope, -1.f, 1.f) * 1e-3f;
  for (int y = first; y <= last; ++y) {
    // From (0.5, 0.5) to (1.5, 1.5) in cells, row 0 spans 0.5 to 1.001 and row 1 spans 0.999 to
    // 1.5, so all four cells around the corner are checked. The two ends are not widened, so they
    // stay in their own cells.
    const float from = y == first ? a.x : a.x + (float(y) - a.y) * slope - corner;
    const float to = y == last ? b.x : a.x + (float(y + 1) - a.y) * slope + corner;
    const int end = int(std::max(from, to));
    for (int x = int(std::min(from, to)); x <= end; ++x)
      if (blocks_[size_t(y) * width_ + x] != 0) return false;
  }
  return true;
}

} // namespace ember
