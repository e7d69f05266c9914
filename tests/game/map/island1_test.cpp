// The first island as it is authored: room for what the chapter puts there.
#include "engine/core/files.h"
#include "game/tables/building_tables.h"
#include "game/tables/resource_tables.h"
#include "tests/game/own_tables.h"
#include "tools/pack/map/map_text.h"
#include "tools/pack/tables/authored.h"
#include <gtest/gtest.h>

namespace Orbek {
namespace {

// Checks the authored map of the first island against the authored tables of its chapter. The map
// is parsed once, with a failure for each mistake reported, and the tables stay installed for as
// long as own lives. Building cells, node kinds and the raiders' landing points are then looked up
// in one or the other. Map areas are in units round the centre while the tables count cells from a
// corner, so the test converts both ways.
TEST(Island1Map, HasRoomForWhatTheChapterPutsThere) {
  const auto map = pack::ParseMap(ReadFile("content/maps/island1.map").value(), "island1.map", "island1",
                                  [](pack::Place at, const std::string& what) { ADD_FAILURE() << at.line << what; });
  const OwnTables own(pack::AuthoredTables("content", [](const Node&, const std::string&) {}));
  const auto area = [&](const std::string& name) {
    for (const auto& spot : map.spots)
      if (spot.name == name) return spot.points;
    ADD_FAILURE() << "there is no " << name;
    // Four points keep ground[2] below valid when the area is missing.
    return std::vector<vec2>(4);
  };
  // On a map 40 wide, -19.5 becomes .5 and so cell 0. Rounding down sends a point just beyond the
  // near edge to cell -1 instead of 0.
  const auto cellAt = [&](vec2 at) { return ivec2(glm::floor(at + vec2(map.width, map.height) / 2.f)); };

  const auto ground = area("build/1"); // its corners go round from the far left
  for (const auto& row : DBuildCreatSetting_DataGetter::GetArray(1))
    for (const std::string& text : row.OccupyGrid) {
      int x = 0, z = 0;
      ASSERT_EQ(std::sscanf(text.c_str(), "%d_%d", &x, &z), 2);
      const vec2 at = vec2(x, z) + .5f - vec2(map.width, map.height) / 2.f;
      // The middle of the cell is compared, strictly between opposite corners of the area.
      EXPECT_TRUE(map.Land(x, z) && !map.nodes.m_GridSetDataDic.Contains({x, z}) && at.x > ground[0].x &&
                  at.y > ground[0].y && at.x < ground[2].x && at.y < ground[2].y)
          << "building " << row.BuildID << " can't stand on cell " << text;
      EXPECT_EQ(map.cells.m_BaseMapGridData[size_t(x)][size_t(z)].m_MapGridState, MapGridState::Default) << text;
    }
  for (auto& [cell, node] : map.nodes.m_GridSetDataDic)
    ASSERT_TRUE(PZBScenRes_DataGetter::GetData(1).Has(node.m_TableID)) << node.m_TableID;
  for (int level = 1; level <= 5; ++level)
    for (vec2 raider : area("createPos/" + std::to_string(level)))
      EXPECT_TRUE(map.Land(cellAt(raider).x, cellAt(raider).y)) << "raiders land in the sea at " << raider.x;
}

} // namespace
} // namespace Orbek
