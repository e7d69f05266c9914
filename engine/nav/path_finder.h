// The shortest way through a raster.
#pragma once
#include "engine/nav/raster.h"

namespace ember {

class PathFinder {
public:
  // From one free point to another of the same region: adds the corners in between, and `to`, to `corners`.
  // Answers how many cells it looked at.
  int Find(const Raster& raster, vec2 from, vec2 to, std::vector<vec2>& corners);

private:
  bool Search(const Raster& raster, int from, int to);
  void Straighten(const Raster& raster, vec2 from, vec2 to, std::vector<vec2>& corners);

  struct Node {
    uint32_t cost;
    uint16_t search; // in which it was met
    uint8_t way;     // by which it was reached
    bool done;
  };
  std::vector<Node> nodes_;
  uint16_t search_ = 0;
  int looked_ = 0;
  std::vector<int> open_[16], cells_;
};

} // namespace ember
