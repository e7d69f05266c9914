// The ground as fine cells: which are free, which hang together, and what can be seen from where.
#pragma once
#include "engine/core/area.h"
#include "engine/core/maths.h"
#include <functional>
#include <optional>
#include <vector>

namespace ember {

// Points of the map are the x and z of the world; the ground is level.
inline vec2 ToMap(vec3 world) { return {world.x, world.z}; }
inline vec3 FromMap(vec2 point) { return {point.x, 0, point.y}; }

// A turned box with round corners; a disc is one without sides.
struct RoundBox {
  vec2 center{0}, half{0};
  vec2 side{1, 0}; // the direction of its x axis
  float margin = 0;
  bool operator==(const RoundBox&) const = default;
};

// Cells are numbers; cell 0 lies outside and is never free.
class Raster {
public:
  static constexpr float Size = 0.25f;

  void Reset(Area area, const std::function<bool(vec2)>& isLand);
  // Several may lie on one cell; it is free again when the last has gone.
  void Block(const RoundBox& shape) { Count(shape, 1); }
  void Unblock(const RoundBox& shape) { Count(shape, -1); }

  bool Empty() const { return Count() == 1; } // it was never given an area
  int CellAt(vec2 point) const;
  vec2 Center(int cell) const;
  bool IsFree(int cell) const { return blocks_[cell] == 0; }
  bool IsFree(vec2 point) const { return IsFree(CellAt(point)); }
  int Width() const { return width_; } // the cells of a row lie side by side, rows lie this far apart
  int Count() const { return int(blocks_.size()); }
  uint32_t Version() const { return version_; } // grows with each change

  // Free cells with the same region are connected. -1 for a cell that isn't free.
  int Region(int cell) const;
  static constexpr int AnyRegion = -1;
  // The nearest free point, in one region or in any.
  std::optional<vec2> Nearest(vec2 point, float within, int region = AnyRegion) const;
  // Whether one can walk straight from a to b, without squeezing between two blocked corners.
  bool Sees(vec2 a, vec2 b) const;

private:
  struct Run { // free cells side by side
    int begin, end, region;
  };
  void Count(const RoundBox& shape, int by);
  void Renew() const; // brings runs and regions up to date

  vec2 origin_{0}; // corner of cell 0; the outermost cells are a border that is never free
  int width_ = 1, height_ = 1;
  std::vector<uint16_t> blocks_{1};
  uint32_t version_ = 1;
  mutable std::vector<std::vector<Run>> rows_{std::vector<Run>()};
  mutable std::vector<bool> stale_; // rows that changed
  mutable bool anyStale_ = false;
  mutable std::vector<int> joined_; // scratch: each run's forerunner in its region
};

} // namespace ember
