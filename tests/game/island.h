// A small island for tests: 40 x 40 cells with the lighthouse in the middle and the sea from x = 12 on, a few kinds of
// buildings, no windows, no models. The guide is over. Change tables, templates or the saved game before Begin.
//
//   struct Raid : Island {};
//   TEST_F(Raid, ...) {
//     Begin();
//     BuildingBase& store = Place(Store, {4, 0, 0});
//     Run(2);
//   }
#pragma once
#include "engine/content/content.h"
#include "engine/core/pool.h"
#include "engine/core/save_graph.h"
#include "engine/core/template.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/catche_table.h"
#include "game/buildings/put_building.h"
#include "game/framework/music_mgr.h"
#include "game/map/grid_map_mgr.h"
#include "game/map/map_view_mgr.h"
#include "game/map/wall_outline.h"
#include "game/start/chapter_scene.h"
#include "game/state/player_data_mgr.h"
#include "tests/engine/in_world.h"
#include "tests/game/forget_game.h"
#include "tests/game/own_tables.h"

namespace Orbek {

struct Island : InWorld {
  // Kinds of buildings. The hut is 2 x 2 cells, the store for wood 3 x 3, the jetty 2 x 2 at the shore.
  static constexpr int Hut = 1002, Store = 1003, Jetty = 1004;
  static constexpr int Wood = 3, Stone = 4;

  std::map<std::string, std::string> tables = {
      {"DBuildingInfo", R"([
        {"ID": 1001, "BuildFunction": 3, "Xnum": 3, "Znum": 3, "Construction": 5, "PreName": "none"},
        {"ID": 1023, "BuildFunction": 21, "Xnum": 3, "Znum": 3, "Construction": 5, "PreName": "none"},
        {"ID": 1002, "BuildFunction": 1, "Xnum": 2, "Znum": 2, "Construction": 3, "PreName": "Plain", "CreatOrder": 1,
         "CreatBaseName": "Site", "UpLvBaseName": "Scaffold", "canAttacked": 1,
         "TriggerCenter": [0, 1, 0], "TriggerSize": [2, 2, 2]},
        {"ID": 1003, "BuildFunction": 2, "Xnum": 3, "Znum": 3, "Construction": 3, "PreName": "Goods", "CreatOrder": 2,
         "CreatBaseName": "Site", "UpLvBaseName": "Scaffold", "SavePropID": 3, "canAttacked": 1},
        {"ID": 1004, "BuildFunction": 4, "Xnum": 2, "Znum": 2, "Construction": 3, "PreName": "Plain", "CreatTerrain": 2,
         "CreatBaseName": "Site", "UpLvBaseName": "Scaffold"}])"},
      {"DBuildingLevelInfo", R"([
        {"BuildID": 1001, "Level": 1, "BuildLabor": 10, "BuildHP": 1000, "ViewDistance": 30, "CreatDistance": 30,
         "FirePropID": 3, "FireCost": 10, "SafetyDistance": 40, "LightCloud": 5, "ShotDistance": [9, 9, 9, 9]},
        {"BuildID": 1001, "Level": 2, "BuildLabor": 10, "BuildHP": 1200, "ViewDistance": 36, "CreatDistance": 36,
         "FirePropID": 3, "FireCost": 20, "SafetyDistance": 80, "LightCloud": 9, "ShotDistance": [9, 9, 9, 9]},
        {"BuildID": 1023, "Level": 1, "BuildLabor": 10, "BuildHP": 900, "unlockBuildIdNum": [1002, 2, 1003, 1]},
        {"BuildID": 1002, "Level": 1, "BuildLabor": 20, "BuildHP": 100, "MinorConsume": [3, 10, 4, 5], "PeopleCap": 4},
        {"BuildID": 1002, "Level": 2, "BuildLabor": 30, "BuildHP": 150, "MinorConsume": [3, 20], "MainConsume": [2, 7]},
        {"BuildID": 1003, "Level": 1, "BuildLabor": 20, "BuildHP": 100, "MinorConsume": [3, 5], "WareHouseCap": 50},
        {"BuildID": 1004, "Level": 1, "BuildLabor": 20, "BuildHP": 100, "MinorConsume": [3, 5]}])"},
      {"PZBCharacterID",
       R"([{"ID": 1, "hp": 100, "moveSpeed": 2, "weight": 10, "buildLimit": [1, 7.6], "repairNum": 60}])"},
  };
  OwnTables own{[this](const std::string& asset) {
                  const auto text = tables.find(asset.substr(0, asset.find('_')));
                  return text == tables.end() ? Node() : ParseJson(text->second, asset);
                },
                PlayerDataMgr::CurChapterID};
  // As JSON. Names that aren't here make no object.
  std::map<std::string, std::string> templates = {
      {"BuidlingTemplate", R"({"BuildingBase": {"m_CreatUIPos": "none", "m_BarUIPos": "none", "m_Animator": "none",
        "m_BuildingEffect": "none"}, "layer": 10, "children": [{"name": "m_BuildParent"}]})"},
      {"Plain", R"({"BuildInfoBase": {"buildAnima": "none"}, "children": [{"name": "ObParent"},
        {"name": "m_BuildModelParent", "children": [{"name": "lv1"}, {"name": "lv2"}]}]})"},
      {"Goods", R"({"WareHouseBuildingInfo": {"m_BuildModelParent": "none", "buildAnima": "none"},
        "Stock": {}})"},
      {"Site", R"({"BuildCreatShow": {"m_Animation": ".", "m_ObstracleParent": "none"}, "ClipPlayer": {}})"},
      {"Scaffold", R"({"BuildUpLvShow": {}})"},
      {"MoveBuildContral", R"({"MoveBuildContral": {"m_ShowControlTran": "none"}, "layer": 10})"},
  };
  std::vector<std::string> errors; // that were logged
  LogListener listener{[this](const LogLine& line) {
    if (line.level >= LogLevel::Error) errors.push_back(line.text);
  }};

  Island() {
    Use<Content>(); // gives the pools its templates
    Use<Pool>().source = [this](const std::string& name) -> std::shared_ptr<const Node> {
      const auto text = templates.find(name);
      return text == templates.end() ? nullptr : std::make_shared<Node>(ParseJson(text->second, name));
    };
    PlayerDataMgr::data = std::make_unique<PlayerData>();
    PlayerDataMgr::SetCurGuideRate(GuideStep::guideOver);
    MusicMgr::Ins().Init();
  }
  ~Island() override { ForgetGame(); }

  void AddRows(const std::string& table, const std::string& rows) { // before Begin
    std::string& text = tables[table];
    text = text.empty() ? "[" + rows + "]" : text.substr(0, text.rfind(']')) + "," + rows + "]";
  }

  // The chapter, as its scene sets it up.
  void Begin() {
    island = &Make("Island");
    auto& references = Make("References").Add<SceneReferenceMgr>();
    references.m_GameObjParent = island;
    MakeWall();
    CatcheTable::Init();
    MakeGrid();
    MakeBuilding(PutBuildOnlyID::LightHouse, 1001, {.5f, 0, .5f}, "LightHouseBuild");
    MakeBuilding(PutBuildOnlyID::BaseBuild, 1023, {15.5f, 0, .5f}, "BuildInfoBase");
    BuildingMgr::Ins().Init();
    errors.clear();
  }
  // Saves, leaves the chapter and enters it again from what was saved.
  void Reload() {
    const std::string saved = GraphToBytes(*PlayerDataMgr::data);
    world.LoadScene([this] { return std::make_unique<SceneObject>(world, "Scene"); });
    for (int i = 0; i < 15; ++i) world.Frame(1 / 60.);
    PlayerDataMgr::data = GraphFromBytes<PlayerData>(saved);
    Begin();
  }

  // A building of this kind whose place has been confirmed, or null when it can't stand there.
  BuildingBase* Order(int kind, vec3 at) {
    auto& all = BuildingMgr::Ins();
    all.CreatBuild(kind);
    all.m_CurrOperation->SetCreatPos(at);
    const Ref<BuildingBase> building = all.m_CurrOperation;
    return all.Affirem() ? building.get() : nullptr;
  }
  BuildingBase& Place(int kind, vec3 at) { // and finished
    BuildingBase& building = *Ref<BuildingBase>(Order(kind, at));
    building.QuickCreatComplete();
    return building;
  }
  MapGrid& Cell(int x, int z) { return *GridMapMgr::Ins().GetMapGrid(x, z); } // the lighthouse stands on 20, 20

  Ref<SceneObject> island;

private:
  void MakeWall() {
    const auto square = [&](float half) {
      std::vector<Ref<SceneObject>> corners;
      for (vec2 at : {vec2(-half, -half), vec2(half, -half), vec2(half, half), vec2(-half, half)}) {
        SceneObject& corner = island->AddChild("Corner");
        corner.transform.SetPosition({at.x, 0, at.y});
        corners.push_back(&corner);
      }
      return corners;
    };
    wall_ = std::make_unique<ModelControlManager>();
    wall_->_QuadrangleBuildObj = square(16);
    wall_->_QuadrangleObj = square(17);
    wall_->lisTrans = square(20);
    wall_->IsStart();
  }
  void MakeGrid() {
    SceneObject& object = Make("Grid");
    auto& map = object.Add<GridMapData>();
    map.m_WidthNum = map.m_HeightNum = 40;
    object.Add<GridMapMgr>().Init();
    GridMapDataSave cells;
    for (int x = 0; x < 40; ++x) {
      auto& column = cells.m_BaseMapGridData.emplace_back();
      for (int z = 0; z < 40; ++z)
        column.push_back({x,
                          z,
                          {},
                          x < 32    ? MapGridType::Ground
                          : x == 32 ? MapGridType::WaterAndGround
                                    : MapGridType::Water});
    }
    map.Build(cells);
  }
  void MakeBuilding(PutBuildOnlyID id, int kind, vec3 at, const std::string& behaviour) {
    const Node pattern = ParseJson(
        R"({"PutBuilding": {"m_CreatUIPos": "none", "m_BarUIPos": "none", "m_Animator": "none", "m_BuildParent": "none",
            "m_BuildingEffect": "none", "ai_move_pos": "none"}, "children": [{")" +
        behaviour + R"(": {"m_BuildModelParent": "none", "buildAnima": "none")" +
        (behaviour == "LightHouseBuild" ? R"(, "m_PointLight": "none", "m_BigFire": "none", "m_MiniFire": "none")"
                                        : "") +
        "}}]}");
    auto object = Build(world, pattern, [](const Node&, const std::string& what) { ADD_FAILURE() << what; });
    object->Get<PutBuilding>()->m_PutBuildOnlyID = int(id);
    object->Get<PutBuilding>()->m_BuildTableID = kind;
    object->transform.SetLocalPosition(at);
    island->Adopt(std::move(object));
  }
  std::unique_ptr<ModelControlManager> wall_;
};

} // namespace Orbek
