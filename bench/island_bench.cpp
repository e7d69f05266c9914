// A late island: 150 buildings and 1,500 wild nodes on the packed map. How long its set-up takes, and a frame of it.
#include "engine/core/log.h"
#include "engine/core/read_fields.h"
#include "engine/core/template.h"
#include "engine/platform/window.h"
#include "engine/render/world_renderer.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/catche_table.h"
#include "game/framework/music_mgr.h"
#include "game/map/fow_mgr.h"
#include "game/map/grid_map_mgr.h"
#include "game/map/wall_outline.h"
#include "game/map/wm_mgr.h"
#include "game/start/chapter_scene.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/static_value.h"
#include "game/ui/signs/production_signs.h"
#include "game/villagers/ai_fsm_control.h"
#include <benchmark/benchmark.h>

namespace Orbek {
namespace {

// Nodes is an upper limit, not a promise: Save stops sowing there, but may run out of fitting
// cells first.
constexpr int Nodes = 1500, Level = 5;

// So many buildings, of these kinds in turns, each in a square of so many cells.
struct Settlement {
  // The side of a square is also the step between neighbours in x and z, so larger squares need
  // more of the map for the same number of buildings.
  int buildings = 150, cells = 2;
  std::vector<int> kinds = {1003};
};

// The lighthouse's only ID, its kind 1001 and its place (0.5, 0, 0.5) are repeated in the first
// record that Save makes. Change them in both places.
constexpr const char* Scene = R"({"name": "Island", "children": [
  {"name": "Map", "GridMapData": {"m_GridMapName": "island1", "m_WidthNum": 100, "m_HeightNum": 100}, "GridMapMgr": {}},
  {"name": "Lighthouse", "at": [0.5, 0, 0.5],
   "PutBuilding": {"m_PutBuildOnlyID": 1000000001, "m_BuildTableID": 1001, "m_CreatUIPos": "none", "m_BarUIPos": "none",
     "m_Animator": "none", "m_BuildParent": "none", "m_BuildingEffect": "none"},
   "children": [{"LightHouseBuild": {"m_BuildModelParent": "none", "buildAnima": "none", "m_PointLight": "none",
     "m_BigFire": "none", "m_MiniFire": "none"}}]}]})";

struct LateIsland {
  World world;
  // Save asks it which cells lie within the wall, so its corners must be set before that.
  ModelControlManager wall;

  explicit LateIsland(const Settlement& settlement = {}) {
    PrintLogFrom(LogLevel::Exception);
    // A static that all managers share, so just one LateIsland may live at a time. It must exist
    // before the guide's step is set in it.
    PlayerDataMgr::data = std::make_unique<PlayerData>();
    PlayerDataMgr::SetCurGuideRate(GuideStep::guideOver);
    MusicMgr::Ins().Init();
    SceneObject& island = world.Scene().Adopt(Build(world, ParseJson(Scene), LogMistake));
    World::Get().Manager<SceneReferenceMgr>()->m_GameObjParent = &island;
    // The corners go round the rectangle in order, 46 wide and 26 deep. Both lists get the same
    // four objects, and IsStart comes only when they are full.
    for (vec2 at : {vec2(-23, -16), vec2(23, -16), vec2(23, 10), vec2(-23, 10)}) {
      SceneObject& corner = island.AddChild("Corner");
      corner.transform.SetPosition({at.x, 0, at.y});
      wall._QuadrangleBuildObj.push_back(&corner);
      wall._QuadrangleObj.push_back(&corner);
    }
    wall.IsStart();
    CatcheTable::Init();
    GridMapMgr::Ins().Init();
    EditorMapMgr::Ins().Init();
    // Last, because it reads the cells of the grid map and asks the wall what is inside.
    Save(settlement);
  }
  // This body runs before the members are destroyed, so the objects of world end when the player
  // data is already gone.
  ~LateIsland() { PlayerDataMgr::data.reset(); }

  // Apart from the constructor so that SetUpLateIsland can time this step alone. The records that
  // Save has written must be there before it.
  void SetUp() {
    BuildingMgr::Ins().Init();
    FOWMgr::Ins().OnInit();
  }

private:
  void Save(const Settlement& settlement) {
    BuildingMgr::CreatBuildSave(1000000001, 1001, Level, {.5f, 0, .5f});
    int built = 0, wild = 0;
    // The rows of buildings reach at least to z = 55, and further for large squares: with 4 cells
    // last is 61, which adds the row at z = 59.
    const int last = 49 + 3 * settlement.cells;
    // Fills row by row and leaves out the middle around the lighthouse, where both x and z are
    // within 4 cells of 49. With squares of 2 cells a full row has 22 places and one through the
    // middle 18. The five rows up to z = 43 take 110 buildings, the next two 36, and the row at z
    // = 49 the last 4 of 150.
    for (int z = 35; z < std::max(56, last); z += settlement.cells)
      for (int x = 28; x < 72 && built < settlement.buildings; x += settlement.cells)
        if (std::abs(x - 49) > 4 || std::abs(z - 49) > 4) {
          // Kinds follow in turns and levels run 1, 2, 3, so with four kinds the same pair comes
          // back after 12 buildings.
          const int kind = settlement.kinds[size_t(built) % settlement.kinds.size()];
          // Cell 49 lies at 0 in the world: x = 28 becomes -21.
          BuildingMgr::CreatBuildSave(kind, 1 + built % 3, {float(x) - 49, 0, float(z) - 49});
          ++built;
        }
    // Every record is marked as finished. Only the lighthouse counts as put, since the scene's
    // text brings its object along.
    for (auto& [id, record] : BuildingMgr::m_BuildSaveDic()) {
      record.m_IsCreatPos = record.m_IsFillMaterial = record.m_IsFillEndurance = record.m_BuildComplete = true;
      record.m_CurrHP = 100;
      record.m_IsPutBuild = record.m_BuildID == 1001;
    }
    auto& nodes = EditorMapMgr::Ins().m_MapSetData.m_GridSetDataDic;
    const GridMapData& map = GridMapMgr::Ins().g_GridMapData();
    // The range matches the 100 x 100 cells given in the scene's text.
    for (int x = 0; x < 100; ++x)
      for (int z = 0; z < 100; ++z) {
        const MapGrid* cell = map.GetGrid(x, z);
        // The woods reach into the sea: there isn't so much land.
        const bool seen =
            glm::length(cell->m_GridPointPos - vec3(.5f, 0, .5f)) < 33 && wall.IsWallInside(cell->m_GridPointPos);
        // The number rises only when a node is really set, so the kinds run evenly from 1 to 7 and
        // the eighth node is of kind 1 again.
        if (seen && wild < Nodes) nodes.Set({x, z}, {1 + wild++ % 7});
      }
  }
};

void SetUpLateIsland(benchmark::State& state) {
  for (auto _ : state) {
    state.PauseTiming();
    // On the heap, so that it can be ended by reset while the clock stands. A local variable would
    // end after ResumeTiming and its teardown would be measured.
    auto island = std::make_unique<LateIsland>();
    state.ResumeTiming();
    island->SetUp();
    state.PauseTiming();
    // Read before reset, while the island still lives. Each pass overwrites the counters, so the
    // last one is reported.
    state.counters["nodes"] = double(EditorMapMgr::Ins().m_EnableRes.size());
    state.counters["buildings"] = double(BuildingMgr::Ins().m_AllBuilds.size());
    island.reset();
    state.ResumeTiming();
  }
}
BENCHMARK(SetUpLateIsland)->Unit(benchmark::kMillisecond);

void FrameOfLateIsland(benchmark::State& state) {
  LateIsland island;
  island.SetUp();
  // One second of game time, so that work left over from the set-up isn't measured.
  for (int i = 0; i < 60; ++i) island.world.Frame(1 / 60.);
  for (auto _ : state) island.world.Frame(1 / 60.);
}
BENCHMARK(FrameOfLateIsland)->Unit(benchmark::kMicrosecond);

// Forty working buildings, with so many villagers at work in them.
void FrameOfWork(benchmark::State& state) {
  LateIsland island({.buildings = 40, .cells = 4, .kinds = {1019, 1020, 1018, 1010}});
  island.SetUp();
  GlobalFunction::AddProp(StaticValue::RouPropID, 1000000);
  const auto& buildings = BuildingMgr::Ins().m_AllBuilds;
  for (const auto& building : buildings) {
    building->m_BuildInfoBase->OnAiInitComplete();
    if (auto* signs = building->Get<ProductionSigns>()) signs->SetEnabled(false); // there is no interface here
  }
  for (int i = 0; i < state.range(); ++i) {
    // Skips entry 0 and goes round the others. With 41 buildings, villagers 0 to 39 get entries 1
    // to 40 and villager 40 gets entry 1 again. It needs at least two buildings, or the remainder
    // would be by zero.
    BuildingBase& building = *buildings[1 + size_t(i) % (buildings.size() - 1)];
    auto& villager = island.world.Scene().AddChild("Villager").Add<AIFSMControl>();
    // The villager's own control is off. The next two calls tell the building directly that he
    // belongs to it and has entered, so no walking is needed.
    villager.SetEnabled(false);
    building.AddGarrAI(villager);
    building.m_BuildInfoBase->MsgAIBuildEnter(villager);
  }
  // Ten seconds of game time, to get the work going before it is measured.
  for (int i = 0; i < 600; ++i) island.world.Frame(1 / 60.);
  for (auto _ : state) island.world.Frame(1 / 60.);
  state.counters["buildings"] = double(buildings.size());
}
// The run without villagers is the base: the difference between the two is what 60 of them at work
// cost.
BENCHMARK(FrameOfWork)->Arg(0)->Arg(60)->Unit(benchmark::kMicrosecond);

// The same, drawn by software as a phone would see it. It is a hard case: the island has room for about 800 nodes, so
// woods fill the screen where beach and sea would be.
void DrawLateIsland(benchmark::State& state) {
  // Declared before the island, so it is destroyed after it.
  Window window({"", {720, 1280}, true});
  LateIsland island;
  Use<WorldRenderer>();
  island.world.Scene().Adopt(Build(island.world, ParseJson(R"({"name": "View", "children": [
    {"at": [0.5, 35, 33], "turn": [49, 180, 0], "Camera": {"nearest": 10, "farthest": 110}},
    {"MainLight": {}}, {"Ground": {"island": "island1"}, "Sea": {}}]})"),
                                   LogMistake));
  island.SetUp();
  for (int i = 0; i < 60; ++i) island.world.Frame(1 / 60.);
  size_t triangles = 0;
  for (auto _ : state) {
    island.world.Frame(1 / 60.);
    // Summed over all frames and divided by their number below, which gives the mean for a frame.
    triangles += Use<WorldRenderer>().Triangles();
    window.Drawn();
    window.Show();
  }
  state.counters["triangles"] = double(triangles) / double(state.iterations());
  // kIsRate divides by the measured seconds: 100 frames in 4 seconds show as 25.
  state.counters["frames/s"] = benchmark::Counter(double(state.iterations()), benchmark::Counter::kIsRate);
  state.counters["buildings"] = double(BuildingMgr::Ins().m_AllBuilds.size());
  state.counters["nodes"] = double(EditorMapMgr::Ins().m_EnableRes.size());
}
BENCHMARK(DrawLateIsland)->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime();

} // namespace
} // namespace Orbek
