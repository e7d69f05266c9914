// Maps of the chapters, drawn as text. The far side of the island is at the top, the sea with the gate at the bottom.
//
//   node t 1                       a sign, and the row of PZBScenRes that grows in its cells
//   | ~~~~....t.t                  a row of cells, each 1 unit wide: ~ water, . land, x land that stays free, i iron
//   mark Gate .5 10                a place for the scene: x, z from the middle of the map, degrees; `ships/1` nests
//   area build/1 -8 -4 8 -4 8 9 -8 9    several places in one: its corners, or the points of a way
//
// Water that touches land is shore. Where `i` fills a square, that is an iron deposit. The size of the map is that of
// the picture. Scenes get the grid, the deposits and all places by `use: maps/island1`.
#pragma once
#include "engine/core/node.h"
#include "game/map/map_file.h"
#include "tools/pack/lines.h"

namespace ember::pack {

struct MapText {
  struct Spot {
    std::string name; // a path
    std::vector<vec2> points;
    float turn = 0;
    bool area = false;
  };
  struct Deposit {
    vec2 middle;
    int size; // cells
  };
  std::string name; // of its files
  int width = 0, height = 0;
  Orbek::GridMapDataSave cells;
  Orbek::MapSetData nodes;
  std::vector<Spot> spots;
  std::vector<Deposit> deposits;

  bool Land(int x, int z) const; // water outside
  // Units from the shore, above 0 on land.
  std::vector<float> Shore() const; // row by row
};

MapText ParseMap(std::string_view text, std::string_view file, const std::string& name, const Complain& complain);

// The objects that scenes take from it.
Node MapObjects(const MapText& map, std::string_view file);

} // namespace ember::pack
