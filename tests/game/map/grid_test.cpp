// Cells, footprints, and what may stand where.
#include "engine/core/save_graph.h"
#include "game/map/footprint.h"
#include "game/spare/grid_path.h"
#include "tests/engine/in_world.h"
#include "tools/pack/map/map_text.h"
#include <gmock/gmock.h>

namespace Orbek {
namespace {
using testing::ElementsAre;

// Tests the grid from single cells up to whole buildings and ways across the map. Draw turns rows
// of text into cells of the shared map, and the tests then ask it for cells by point, lay
// footprints on it, occupy it and search it. The first row of text is z 0, and the map is centred
// on its object, so a point's cell depends on the map's size as well as its position. A map must
// be drawn before anything is selected on it.
struct GridTest : InWorld {
  GridMapData& map = Make("Map").Add<GridMapData>();

  // The map of a text; everything in it may be built on.
  void Draw(const std::string& rows) {
    const auto drawn = pack::ParseMap(rows, "test", "test", [](pack::Place at, const std::string& what) {
      ADD_FAILURE() << at.line << ": " << what;
    });
    map.m_WidthNum = drawn.width;
    map.m_HeightNum = drawn.height;
    map.Build(drawn.cells);
    for (int x = 0; x < drawn.width; ++x)
      for (int z = 0; z < drawn.height; ++z) map.GetGrid(x, z)->m_IsCanCreat = true;
  }
  void DrawMeadow() {
    std::string rows;
    // An even count puts the origin on the border between cells 9 and 10, which the footprint test
    // below relies on.
    for (int i = 0; i < 20; ++i) rows += "| ....................\n";
    Draw(rows);
  }
  static std::vector<std::pair<int, int>> Places(const MapGridList& cells) {
    std::vector<std::pair<int, int>> places;
    for (const MapGrid* cell : cells) places.emplace_back(cell->g_ArryX(), cell->m_ArryZ());
    return places;
  }
};

TEST_F(GridTest, FindsTheCellUnderAPointWhereverTheMapLies) {
  map.Where().SetPosition({100, 0, -7});
  Draw("| ...\n| ...\n");
  // Three by two cells round (100, -7) reach from 98.5 to 101.5 and from -8 to -6. The near edge
  // belongs to cell 0, and height plays no part.
  EXPECT_EQ(map.GetGrid(vec3(98.5f, 5, -8)), map.GetGrid(0, 0));
  EXPECT_EQ(map.GetGrid(vec3(101.4f, 0, -6.1f)), map.GetGrid(2, 1));
  EXPECT_EQ(map.GetGrid(vec3(101.5f, 0, -7)), nullptr) << "the far edge belongs to no cell";
  EXPECT_EQ(map.GetGrid(vec3(100, 0, -9)), nullptr);
  EXPECT_EQ(map.GetGrid(vec3(NAN, 0, -7)), nullptr);
}

TEST_F(GridTest, AFootprintLeansTowardsThePoint) {
  DrawMeadow();
  SelectGridBase select(map);
  const auto columns = [&](float x, int size) {
    // One cell deep, so the first and last cells of the list are the outermost columns.
    const auto places = Places(select.GetSelectGrid({x, 0, .5f}, size, 1));
    return std::pair(places.front().first, places.back().first);
  };
  EXPECT_EQ(columns(.4f, 2), std::pair(9, 10)); // cell 10 reaches from 0 to 1
  // With an even size no cell is the middle, so the half of the cell that the point lies in
  // decides which side gets the extra column. Exactly .5 counts as the upper half.
  EXPECT_EQ(columns(.5f, 2), std::pair(10, 11));
  // An odd size is centred on the point's cell, wherever in the cell the point lies.
  EXPECT_EQ(columns(.4f, 3), std::pair(9, 11));
  EXPECT_EQ(columns(.6f, 4), std::pair(9, 12));
  EXPECT_EQ(columns(.4f, 4), std::pair(8, 11));
}

TEST_F(GridTest, ListsTheRimInItsOrder) {
  Draw("| ...\n| ...\n| ...\n");
  SelectGridBase select(map);
  select.GetSelectGrid(vec3(0), 3, 3);
  // Column by column come the cells at the high and the low z, then what is left of the two sides.
  // The middle cell (1, 1) is not part of the rim.
  EXPECT_THAT(Places(select.GetOuterGrid()),
              ElementsAre(std::pair(0, 2), std::pair(0, 0), std::pair(1, 2), std::pair(1, 0), std::pair(2, 2),
                          std::pair(2, 0), std::pair(0, 1), std::pair(2, 1)));
}

TEST_F(GridTest, EachKindOfBuildingNeedsItsGround) {
  Draw("| ...iii~~~~~~\n"
       "| ...iii~~~~~~\n"
       "| ..xiii~~~~~~\n");
  for (int x = 3; x < 6; ++x)
    for (int z = 0; z < 3; ++z) map.GetGrid(x, z)->SetTerrainType(MapGridType::IronRes);
  struct Case {
    float x;
    int size;
    MapGridType terrain;
    bool fits;
  };
  // Twelve columns put x at column x + 6: -1.5 falls in column 4, and size 3 covers columns 3 to
  // 5, all iron. At -.5 it covers 4 to 6 and takes in water; at 1.5 it covers 6 to 8, right beside
  // the land.
  for (const Case& c : {Case{-5, 2, MapGridType::Ground, true}, Case{-4.5f, 3, MapGridType::Ground, false}, // blocked
                        Case{-1.5f, 3, MapGridType::Ground, false}, Case{-1.5f, 3, MapGridType::IronRes, true},
                        Case{-.5f, 3, MapGridType::IronRes, false}, Case{1.5f, 3, MapGridType::Water, true},
                        Case{3.5f, 3, MapGridType::Water, false}, // away from the shore
                        Case{5.5f, 3, MapGridType::Water, false}, // over the edge
                        Case{.5f, 3, MapGridType::Water, false}}) {
    BuildGridSelectControl building(map);
    building.SetSelectType(c.terrain, false);
    // Size 2 at z -.6 leans to rows 0 and 1; size 3 at z 0 covers all three rows, the blocked cell
    // in row 2 included.
    building.UpdateSelect({c.x, 0, c.size == 2 ? -.6f : 0}, c.size, c.size);
    EXPECT_EQ(building.IsCanOccupy(), c.fits) << "at " << c.x << " on terrain " << int(c.terrain);
  }
  map.GetGrid(0, 0)->m_IsCanCreat = false;
  BuildGridSelectControl building(map);
  building.UpdateSelect(map.GetGrid(0, 0)->m_GridPointPos, 1, 1);
  EXPECT_FALSE(building.IsCanOccupy()) << "outside the settlement";
  building.SetSelectType(MapGridType::Ground, true);
  EXPECT_TRUE(building.IsCanOccupy()) << "what belongs to the island may stand anywhere";
}

TEST_F(GridTest, TheFirstHolderDecidesHowACellIsTaken) {
  DrawMeadow();
  MapGrid& cell = *map.GetGrid(3, 3);
  IOccupyGridable tree, house;
  cell.SetSelect();
  // In spite of its name this call leaves the cell in OccupyCanMove. The house comes second and
  // changes nothing about that.
  cell.SetOccupyCantMove(&tree);
  cell.SetOccupyNotMove(&house);
  EXPECT_EQ(cell.g_MapGridState(), MapGridState::OccupyCanMove);
  // The tree lets go, but the house still holds the cell, and the state set by the first holder
  // stays until the last one leaves.
  cell.SetDefault(&tree);
  EXPECT_EQ(cell.g_MapGridState(), MapGridState::OccupyCanMove);
  cell.SetDefault(&tree); // holds it no more
  EXPECT_TRUE(cell.g_isOccupy());
  cell.SetDefault(&house);
  EXPECT_EQ(cell.g_MapGridState(), MapGridState::Default);
}

TEST_F(GridTest, ABuildingBlocksItsInsideAndGivesAllBack) {
  DrawMeadow();
  const vec3 middle = map.GetGrid(5, 5)->m_GridPointPos;
  auto house = std::make_unique<BuildGridSelectControl>(map);
  house->UpdateSelect(middle, 3, 3);
  EXPECT_EQ(map.GetGrid(4, 4)->g_MapGridState(), MapGridState::Select);
  ASSERT_TRUE(house->OccupyCurrGrid());
  EXPECT_EQ(map.GetGrid(5, 5)->g_MapGridState(), MapGridState::OccupyNotMove);
  EXPECT_EQ(map.GetGrid(4, 4)->g_MapGridState(), MapGridState::OccupyCanMove);
  {
    BuildGridSelectControl other(map);
    other.UpdateSelect(map.GetGrid(7, 5)->m_GridPointPos, 3, 3);
    // The two footprints share column 6, so the attempt fails as a whole: column 8, which was
    // free, must not stay marked.
    EXPECT_FALSE(other.OccupyCurrGrid());
    EXPECT_EQ(map.GetGrid(8, 5)->g_MapGridState(), MapGridState::Default);
    EXPECT_EQ(map.GetGrid(6, 5)->g_MapGridState(), MapGridState::OccupyCanMove) << "still the house's";
  }
  // Destroying the control is what frees its cells; no other call is needed.
  house = nullptr;
  EXPECT_EQ(map.GetGrid(5, 5)->g_MapGridState(), MapGridState::Default);
}

TEST_F(GridTest, AMapWithMistakesSaysWhere) {
  std::vector<int> lines;
  pack::ParseMap("node t 1\n| ..t\n| .q.\n| ...\n| .ii\n", "test", "test",
                 [&](pack::Place at, const std::string&) { lines.push_back(at.line); });
  // Lines count from 1 and include the node line. The q has no declaration, and the two i are
  // refused, though the 3 by 3 field of them further up is accepted.
  EXPECT_THAT(lines, ElementsAre(3, 5));
  lines.clear();
  const auto uneven = pack::ParseMap("| ...\n| .\n| ....\narea\n", "test", "test",
                                     [&](pack::Place at, const std::string&) { lines.push_back(at.line); });
  EXPECT_THAT(lines, testing::UnorderedElementsAre(2, 3, 4));
  EXPECT_EQ(uneven.Shore().size(), 9u) << "islands are made of it all the same";
}

// ~ is water. The long way round must be found; both ways of searching agree where corners don't matter.
TEST_F(GridTest, WaysLeadRoundWhatIsInTheWay) {
  Draw("| .......\n| .~~~~~.\n| .~...~.\n| .~.~.~.\n| .~.~...\n| .~.~~~~\n| ...~...\n");
  // Water gets m_IsUse as well, so only the terrain is left to bar the way.
  for (int x = 0; x < 7; ++x)
    for (int z = 0; z < 7; ++z) map.GetGrid(x, z)->m_IsUse = true;
  const auto at = [&](int x, int z) { return map.GetGrid(x, z)->m_GridPointPos; };
  AStarPath walk(map);
  MapGridList way;
  ASSERT_TRUE(walk.FindPath(at(0, 0), at(4, 4), way));
  EXPECT_EQ(Places(way).front(), std::pair(0, 0));
  EXPECT_EQ(Places(way).back(), std::pair(4, 4));
  // Six cells along row 0, a slant to (6, 1), two more down, a slant to (5, 4), then the goal. The
  // way round by the left side would take 13.
  EXPECT_EQ(way.size(), 11u) << "through the upper right corner, slantwise where it can";
  EXPECT_FALSE(walk.CanMove(*map.GetGrid(0, 0), *map.GetGrid(5, 6))) << "an island";
  const MapGridList leaps = JPSPath(map).FindPath(at(0, 0), at(4, 4));
  // Jump points leave out the cells between them, so the length can't be compared with the walk
  // above; only a turn on the way and the goal are checked.
  ASSERT_GE(leaps.size(), 3u);
  EXPECT_EQ(Places(leaps).back(), std::pair(4, 4));
}

} // namespace
} // namespace Orbek
