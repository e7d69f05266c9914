// Wild nodes: what the lighthouse reveals, what strokes earn, and what grows back.
#include "engine/core/pool.h"
#include "game/map/grid_map_mgr.h"
#include "game/map/map_view_mgr.h"
#include "game/map/wall_outline.h"
#include "game/map/wm_mgr.h"
#include "game/state/cd_mgr.h"
#include "game/state/day_clock.h"
#include "game/state/player_data_mgr.h"
#include "game/villagers/ai_mgr.h"
#include "tests/engine/in_world.h"
#include "tests/game/forget_game.h"
#include "tests/game/own_tables.h"
#include "tools/pack/map/map_text.h"

namespace Orbek {
namespace {

// Tests wild nodes from being revealed to being worn down, claimed and grown back. The tables
// describe one kind of tree with 10 of resource 3, a durability of 10 and 2 more on completion;
// unnamed tables are empty. Reveal builds the land, enters the trees and opens the view, after
// which the node manager hands out the revealed ones. Saved state and cooldowns are kept by cell,
// so a test that wants a tree already cut down writes them before Reveal.
Node Tables(const std::string& asset) {
  if (asset == "PZBScenRes_1")
    return ParseJson(R"([{"ID":1,"type":1,"resId":[3,10],"sumDur":10,"resIdComplete":[3,2],"Prefabs":"Tree","CD":40,
                          "MinSize":1,"MaxSize":1}])");
  if (asset == "PZBResRecover") return ParseJson(R"([{"ID":1,"canWoodNum":2}])");
  if (asset.starts_with("PZBCharacterID")) return ParseJson(R"([{"ID":1,"Collect":[1,3]}])");
  if (asset.starts_with("PZBDayNight")) return ParseJson(R"([{"ID":1},{"ID":2},{"ID":3},{"ID":4}])");
  return ParseJson("[]");
}

struct WildTest : InWorld {
  OwnTables own{Tables};
  WildTest() {
    PlayerDataMgr::data = std::make_unique<PlayerData>();
    // The pool gets its prefabs from text: the tree with three stages to show, and a bare cell for
    // any other name.
    Use<Pool>().source = [](const std::string& name) {
      return std::make_shared<Node>(ParseJson(
          name == "Tree"
              ? R"({"name":"Tree","WildMine":{"showObj":["a","b","c"],"isRepetition":false},"children":[{"name":"m_ModelParent",
                               "children":[{"name":"a"},{"name":"b"},{"name":"c"}]}]})"
              : R"({"name":"Cell","MapRes":{},"children":[{"name":"m_ModelParent"},
                               {"name":"m_ObstacleObj"}]})"));
    };
  }
  // This body runs before the members go, so the game is forgotten while its tables are still
  // there.
  ~WildTest() override { ForgetGame(); }

  // All meadow, 41 cells across, with these trees. The lighthouse stands in the middle and sees this many cells.
  void Reveal(const std::vector<GridIndexData>& trees, int view) {
    // Cell 20 is the middle of 41 and lies at the origin, so cell (22, 20) is the point (2, 0, 0).
    // Land and trees must be in place before the view opens.
    GridMapDataSave land;
    land.m_BaseMapGridData.resize(41);
    for (int x = 0; x < 41; ++x)
      for (int z = 0; z < 41; ++z) land.m_BaseMapGridData[size_t(x)].push_back({x, z, {}, {}});
    GridMapData& map = GridMapMgr::Ins().g_GridMapData();
    map.m_WidthNum = map.m_HeightNum = 41;
    map.Build(land);
    for (GridIndexData tree : trees) EditorMapMgr::Ins().m_MapSetData.m_GridSetDataDic.Set(tree, {1});
    MapViewMgr::Ins().Init(vec3(0));
    MapViewMgr::Ins().SetViewDistance(view, 10, 4);
  }
  WildMine& Tree() { return *WMMgr::Ins().Of(WildMinesType::_wood).at(0); }
  // The key is x=z: "24=20" is the cell at x 24 and z 20.
  static MapResoData& Saved(const char* cell) { return GMData::Data().mapResData[cell]; }
};

TEST_F(WildTest, RevealsACircleAndWhatGrowsInIt) {
  Saved("24=20") = {.isComplete = true}; // gone for good
  Reveal({{22, 20}, {24, 20}, {28, 20}, {27, 27}, {30, 20}}, 6);
  const auto seen = [](int x, int z) { return EditorMapMgr::Ins().GridIsEnable(x, z); };
  EXPECT_TRUE(seen(27, 20));
  EXPECT_FALSE(seen(28, 20)) << "7 cells to each side";
  EXPECT_FALSE(seen(27, 27)) << "a circle, not a square";
  EXPECT_TRUE(seen(24, 20));
  // Only the tree at 22 is left: 24 is used up for good, and the other three are out of view.
  EXPECT_EQ(WMMgr::Ins().Of(WildMinesType::_wood).size(), 1);
  EXPECT_TRUE(EditorMapMgr::Ins().GetMapRes({2, 0, 0}));

  MapViewMgr::Ins().SetViewDistance(12, 12, 4);
  // The wider view takes in 28, 30 and (27, 27), which is 9.9 cells away. The one at 24 stays
  // gone.
  EXPECT_EQ(WMMgr::Ins().Of(WildMinesType::_wood).size(), 4);
}

TEST_F(WildTest, StrokesEarnByWhatTheyWearOff) {
  Reveal({{21, 20}}, 6);
  WildMine& tree = Tree();
  // Durability goes from 10 to 6 here, to 3 with the next stroke and then to 0. Each point worn
  // off is worth one of resource 3.
  EXPECT_EQ(tree.ToWorkNum(4, 8, nullptr, 0), 0) << "it has no such resource, and wears all the same";
  EXPECT_EQ(tree.ToWorkNum(0, 3, nullptr, 0), 3) << "the strength of those who have none of their own";
  EXPECT_EQ(tree.ToWorkNum(4, 3, nullptr, 0), 5) << "3 that were left, and 2 for the last stroke";
  EXPECT_EQ(tree.ToWorkNum(4, 3, nullptr, 0), 0);
  EXPECT_EQ(Saved("21=20").collectNum, 3);
  EXPECT_FALSE(WMMgr::Ins().IsCollection(WildMinesType::_wood));
  EXPECT_EQ(GridMapMgr::Ins().GetMapGrid(21, 20)->g_MapGridState(), MapGridState::Default);
}

TEST_F(WildTest, FractionsAddUp) {
  Reveal({{21, 20}}, 6);
  std::vector<int> paid;
  for (int i = 0; i < 5; ++i) paid.push_back(Tree().GetNum(3, .4f));
  // The sum runs .4, .8, 1.2, and one is paid; the .2 left over grows to .6 and then 1, and
  // another is paid.
  EXPECT_EQ(paid, (std::vector{0, 0, 1, 0, 1}));
}

TEST_F(WildTest, VillagersClaimTheNearest) {
  Reveal({{22, 20}, {25, 20}, {15, 20}}, 6);
  const auto nearest = [] { return WMMgr::Ins().GetWildMine(WildMinesType::_wood, {1, 0, 0}); };
  ASSERT_TRUE(nearest());
  // From x 1 the trees are 1, 4 and 6 away.
  EXPECT_EQ(nearest()->_index_x, 22);
  auto& villager = Make("Villager").Add<AIFSMControl>();
  villager.SetEnabled(false);
  AIMgr::Ins()._AllAI = {&villager};
  villager.wildMine = nearest();
  villager.Wish(FSMStateType::Collection);
  EXPECT_EQ(nearest()->_index_x, 25);
  // Giving up collecting is enough to free the tree; the test doesn't clear wildMine itself.
  villager.Wish(FSMStateType::Rest);
  EXPECT_EQ(nearest()->_index_x, 22) << "he is no longer on his way there";
  EXPECT_EQ(WMMgr::Ins().GetWildMine(WildMinesType::_stone, {1, 0, 0}), nullptr);
}

TEST_F(WildTest, SomeGrowBackADay) {
  for (const char* cell : {"20=27", "27=20", "13=20"}) {
    Saved(cell) = {.isComplete = true, .isRepetition = true, .durableNum = 12};
    CDMgr::Set_CDReplace(cell, 5);
  }
  Reveal({{20, 27}, {27, 20}, {13, 20}}, 6);
  Run(.5);
  // Their cooldowns are still running, so none has grown back.
  EXPECT_FALSE(WMMgr::Ins().IsCollection(WildMinesType::_wood));
  for (const char* cell : {"20=27", "27=20", "13=20"}) CDMgr::Set_CDReplace(cell, 0);
  Run(.5);
  // The table allows two a day. The third stays cut down and is given a new cooldown instead.
  EXPECT_EQ(GMData::Data()._ResRecoverNum[1], 2);
  EXPECT_TRUE(Saved("27=20").isComplete) << "two are enough for today";
  EXPECT_GE(CDMgr::Get_AllCD("27=20"), 10);
  // Nightfall starts the count afresh, so the third may grow once its cooldown is over.
  DayClock::Ins().DaySetting(0); // night falls
  CDMgr::Set_CDReplace("27=20", 0);
  Run(.5);
  EXPECT_FALSE(Saved("27=20").isComplete);
  EXPECT_EQ(Saved("20=27").durableNum, 0);
}

TEST_F(WildTest, OnTheEdgeWhatIsCutDownGrowsBackInTime) {
  Reveal({{20, 22}, {20, 27}}, 6); // one near the lighthouse, one on the edge
  WildMine* edge = WMMgr::Ins().GetWildMine(WildMinesType::_wood, {.5f, 0, 7});
  ASSERT_EQ(edge->index, "20=27");
  WildMine& inner = *WMMgr::Ins().GetWildMine(WildMinesType::_wood, vec3(.5f, 0, 2));
  // Ten strokes' worth in one go brings the 10 it holds and the 2 on completion.
  for (WildMine* tree : {edge, &inner}) EXPECT_EQ(tree->ToWorkNum(10, 3, nullptr, 0), 12);
  EXPECT_FALSE(EditorMapMgr::Ins().GetMapRes({0, 0, 7})) << "a stump";
  for (const char* cell : {"20=22", "20=27"}) CDMgr::Set_CDReplace(cell, 0);
  Run(.5);
  EXPECT_TRUE(EditorMapMgr::Ins().GetMapRes({0, 0, 7}));
  // It is the same object as before, grown back with its full yield.
  EXPECT_EQ(edge->ToWorkNum(10, 3, nullptr, 0), 12);
  EXPECT_FALSE(EditorMapMgr::Ins().GetMapRes({0, 0, 2})) << "what stood farther in stays cleared";
}

TEST_F(WildTest, TheWallPushesTheWoodsBack) {
  Reveal({{22, 20}, {26, 20}}, 6);
  ModelControlManager wall;
  for (vec2 corner : {vec2(-3, -3), vec2(3, -3), vec2(3, 3), vec2(-3, 3)}) {
    wall._QuadrangleObj.push_back(&Make("corner"));
    wall._QuadrangleObj.back()->transform.SetPosition({corner.x, 0, corner.y});
  }
  wall.IsStart();
  // The tree 2 units out lies inside the wall and loses its node and its cell; the one 6 units out
  // stays. The wall has to be started first.
  WMMgr::Ins().SetAllResShow();
  ASSERT_EQ(WMMgr::Ins().Of(WildMinesType::_wood).size(), 1);
  EXPECT_EQ(Tree()._index_x, 26);
  EXPECT_FALSE(GridMapMgr::Ins().GetMapGrid(22, 20)->g_isOccupy());
}

} // namespace
} // namespace Orbek
