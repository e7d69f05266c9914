// Buildings, their levels, places and prices; towers, the wall and the power station.
#include "game/tables/building_kind.h"
#include "game/tables/card_tables.h"
#include "game/tables/check/check.h"
#include "game/tables/defence_tables.h"
#include "game/tables/efficiency_tables.h"

namespace ember::check {
namespace {

using Type = BuildFunType;
constexpr int Lighthouse = 1001, Boat = 1023;

bool IsStore(int type) { return Orbek::KindOf(Type(type)).store; }

int TopLevel(int building, int chapter) {
  int top = 0;
  for (auto& row : DBuildingLevelInfo_DataGetter::GetArray(chapter))
    if (row.BuildID == building) top = std::max(top, row.Level);
  return top;
}

void Kinds(Report& report, int chapter) {
  std::set<int> orders, allowed;
  for (auto& level : DBuildingLevelInfo_DataGetter::GetArray(chapter))
    for (size_t i = 0; i + 1 < level.unlockBuildIdNum.size(); i += 2)
      if (level.unlockBuildIdNum[i + 1] > 0) allowed.insert(level.unlockBuildIdNum[i]);
  Rows<DBuildingInfo_DataGetter>(report, chapter, [&](const DBuildingInfo_PropertyBase& row, const Subject& subject) {
    subject.Text("Name", row.Name);
    subject.Text("Des", row.Des);
    subject.Text("WorkName", row.WorkName);
    subject.Sound("MusicID", row.MusicID);
    subject.Rule(row.CreatOrder <= 0 || orders.insert(row.CreatOrder).second,
                 "another building has this CreatOrder, too; give each its place in the menu");
    subject.Rule(Orbek::BuildingKinds().Contains(Type(row.BuildFunction)),
                 "BuildFunction should be one of BuildFunType");
    subject.Rule(row.Xnum > 0 && row.Znum > 0, "Xnum and Znum should be its size in cells");
    subject.Rule(row.TriggerCenter.size() == 3 && row.TriggerSize.size() == 3,
                 "TriggerCenter and TriggerSize should be three numbers each");
    subject.Rule(row.ThawEfficiency.size() == 2, "ThawEfficiency should be two numbers");
    subject.Rule(row.Construction > 0, "Construction should be at least 1, or nobody can build it");
    subject.Rule(row.FrozenTime <= 0 || chapter == 2, "FrozenTime: only buildings of chapter 2 freeze");
    subject.Rule(row.CreatTerrain >= 0 && row.CreatTerrain <= 3, "CreatTerrain should be 0 to 3");
    subject.Rule(row.spNpc == 0 || Has<PZBSpecialRole_DataGetter>(row.spNpc, 1), "spNpc names no hero");
    subject.Price("NeedIDNum", row.NeedIDNum, chapter);
    subject.Rule(row.CreatOrder <= 0 || allowed.contains(row.ID),
                 "the boat never allows it; add it to unlockBuildIdNum in DBuildingLevelInfo");
    if (IsStore(row.BuildFunction) && subject.Rule(row.SavePropID > 0, "SavePropID should say what it stores"))
      subject.Resource("SavePropID", row.SavePropID, chapter);
    if (row.NeedPropID > 0) subject.Resource("NeedPropID", row.NeedPropID, chapter);
    const bool converts = Orbek::KindOf(Type(row.BuildFunction)).converts;
    subject.Rule(!converts || row.NeedPropID > 0, "NeedPropID should say what it uses up");
    subject.Rule(!converts || row.ConvertRota > 0, "ConvertRota should say how much it uses up for one piece");
    subject.Sprite(row.IconFolder, row.Icon);
    subject.Sprite(row.PMgrIconFD, row.PMgrIcon);
    subject.Template("a building", row.PreName);
    subject.Template("a worker", row.WrokerPreName);
    subject.Template("a building site", row.CreatBaseName);
    subject.Template("a scaffold", row.UpLvBaseName);
    subject.Rule(TopLevel(row.ID, chapter) > 0, "DBuildingLevelInfo has no level for it; it needs level 1 at least");
  });
  for (int fixed : {Lighthouse, 1002, 1003, 1004, 1005, 1008, 1009, 1010, 1011, 1012, 1013,
                    1014,       1015, 1018, 1019, 1020, 1021, 1022, Boat, 1024, 1031})
    if (!Has<DBuildingInfo_DataGetter>(fixed, chapter))
      report.Say("DBuildingInfo", chapter,
                 "building " + std::to_string(fixed) + " is missing; the game knows it by this number");
}

// What one of its workers brings: gatherers and hunters by the load, others by the time.
float OfOne(const DBuildingLevelInfo_PropertyBase& level) {
  return level.CostTime > 0 ? float(level.CreatNum) / level.CostTime : float(level.WorkerBagNum);
}

// A level that one pays for brings more, and the same crew never less. Only those who tend a field together make the
// crop larger and ripe sooner: its new level may want another farmer.
void Gains(const DBuildingLevelInfo_PropertyBase& before, const DBuildingLevelInfo_PropertyBase& now, bool field,
           const Subject& subject) {
  const auto ofAll = [&](const auto& level) { return OfOne(level) * std::pow(float(level.WorkerNum), field ? 2 : 1); };
  subject.Rule(ofAll(now) >= ofAll(before) * 1.05f, "a full crew should bring at least 5% more than a level before");
  subject.Rule(field || (OfOne(now) >= OfOne(before) && now.WorkerArrack >= before.WorkerArrack),
               "the same crew shouldn't bring less than a level before");
}

void Levels(Report& report, int chapter) {
  int building = 0, level = 0;
  const DBuildingLevelInfo_PropertyBase* before = nullptr;
  std::map<int, int> unlocked;
  Rows<DBuildingLevelInfo_DataGetter>(
      report, chapter,
      [&](const DBuildingLevelInfo_PropertyBase& row, const Subject& subject) {
        if (row.BuildID != building) building = row.BuildID, level = 0, before = nullptr;
        ++level;
        subject.Rule(row.Level == level,
                     "level " + std::to_string(level) + " should come here, not " + std::to_string(row.Level));
        level = row.Level; // one gap is one mistake
        if (!subject.Rule(Has<DBuildingInfo_DataGetter>(building, chapter), "DBuildingInfo has no such building"))
          return;
        subject.Price("MainConsume", row.MainConsume, chapter);
        subject.Price("MinorConsume", row.MinorConsume, chapter);
        subject.Rule(
            !row.MainConsume.empty() && !row.MinorConsume.empty(),
            "MainConsume and MinorConsume shouldn't be empty; a first price of [2, -1] costs nothing and hides");
        subject.Rule(row.BuildLabor > 0, "BuildLabor should be at least 1, or it is never finished");
        subject.Rule(row.BuildHP > 0, "BuildHP should be above 0");
        subject.Sprite(row.IconABName, row.Icon);
        const int type = DBuildingInfo_DataGetter::GetDataByID(building, chapter).BuildFunction;
        if (before) Gains(*before, row, type == int(Type::Cropland), subject);
        before = &row;
        if (type == int(Type::LightHouse)) {
          subject.Rule(row.ShotDistance.size() == 4, "ShotDistance should be left, right, top and bottom");
          subject.Rule(row.ViewDistance > 0 && row.CreatDistance >= row.ViewDistance,
                       "CreatDistance should reach as far as ViewDistance, which should be above 0");
        }
        if (type == int(Type::LightHouse) || type == int(Type::Bonfire)) {
          subject.Resource("FirePropID", row.FirePropID, chapter);
          subject.Rule(row.FireCost > 0, "FireCost should say how much fuel fills the fire");
        }
        if (IsStore(type)) subject.Rule(row.WareHouseCap > 0, "WareHouseCap should say how much fits in");
        if (type == int(Type::Barracks) || type == int(Type::BarracksSmall))
          subject.Rule(row.RecoveryBlood.size() == 2, "RecoveryBlood should be two numbers");
        if (building != Boat) return;
        subject.Pairs("unlockBuildIdNum", row.unlockBuildIdNum);
        std::map<int, int> now;
        for (size_t i = 0; i + 1 < row.unlockBuildIdNum.size(); i += 2) {
          now[row.unlockBuildIdNum[i]] = row.unlockBuildIdNum[i + 1];
          subject.Rule(Has<DBuildingInfo_DataGetter>(row.unlockBuildIdNum[i], chapter),
                       "unlockBuildIdNum names building " + std::to_string(row.unlockBuildIdNum[i]) +
                           ", which this chapter lacks");
        }
        for (auto& [kind, count] : unlocked)
          subject.Rule(now[kind] >= count, "building " + std::to_string(kind) +
                                               " was allowed at the level before; repeat it, or it is locked again");
        unlocked = now;
      },
      true);
}

void Places(Report& report, int chapter) {
  std::set<std::string> taken;
  std::set<std::pair<int, int>> copies;
  bool home = false;
  Rows<DBuildCreatSetting_DataGetter>(
      report, chapter, [&](const DBuildCreatSetting_PropertyBase& row, const Subject& subject) {
        if (!subject.Rule(Has<DBuildingInfo_DataGetter>(row.BuildID, chapter), "BuildID names no building")) return;
        const auto& building = DBuildingInfo_DataGetter::GetDataByID(row.BuildID, chapter);
        subject.Rule(copies.emplace(row.BuildID, row.BuildNum).second, "this copy (BuildNum) has a place already");
        subject.Rule(int(row.OccupyGrid.size()) == building.Xnum * building.Znum,
                     "OccupyGrid should be " + std::to_string(building.Xnum * building.Znum) + " cells");
        for (auto& cell : row.OccupyGrid) {
          int x = 0, z = 0, length = 0;
          subject.Rule(std::sscanf(cell.c_str(), "%d_%d%n", &x, &z, &length) == 2 && size_t(length) == cell.size(),
                       "\"" + cell + "\" should be a cell, such as 12_7");
          subject.Rule(taken.insert(cell).second, "cell " + cell + " belongs to another building already");
        }
        home |= row.IsCreat > 0 && building.BuildFunction == int(Type::HomeBuild);
      });
  if (!home)
    report.Say("DBuildCreatSetting", chapter,
               "no home stands at the start (IsCreat 1); the first villagers come with one");
}

void Towers(Report& report, int chapter) {
  std::map<int, int> levels;
  Rows<DefenseTower_DataGetter>(
      report, chapter,
      [&](const DefenseTower_PropertyBase& row, const Subject& subject) {
        subject.Rule(row.Level == ++levels[row.id], "the levels of a tower should follow each other from 1");
        subject.Rule(row.AtkCD > 0 && row.radius > 0 && row.arrowSpeed > 0,
                     "AtkCD, radius and arrowSpeed should be above 0");
        subject.Rule(row.arrowType != 2 || row.slowDown.size() == 2, "slowDown should be two numbers");
        subject.Rule(row.arrowType != 3 || row.burn.size() == 3, "burn should be three numbers");
        subject.Template("a missile", row.bulletName);
        if (row.bullerTrail != "null") subject.Template("a trail", row.bullerTrail);
      },
      true);
  for (int tower : {1012, 1015, 1022, 1024})
    if (levels[tower] != TopLevel(tower, chapter))
      report.Say("DefenseTower", chapter,
                 "tower " + std::to_string(tower) + " should have as many levels as the building, " +
                     std::to_string(TopLevel(tower, chapter)));
}

} // namespace

void Buildings(Report& report) {
  for (int chapter = 1; chapter <= 3; ++chapter) {
    Kinds(report, chapter);
    Levels(report, chapter);
    Places(report, chapter);
    Towers(report, chapter);
    Rows<DBuildCreatCost_DataGetter>(report, chapter, [&](const auto& row, const Subject& subject) {
      subject.Rule(Has<DBuildingInfo_DataGetter>(row.ID, chapter), "there is no such building");
    });
  }
  int level = 0;
  Rows<PZBWall_DataGetter>(report, -1, [&](const PZBWall_PropertyBase& row, const Subject& subject) {
    subject.Rule(row.ID == ++level, "the levels of the wall should follow each other from 1");
    subject.Rule(row.Gate > 0, "Gate should be above 0");
    if (row.build.size() >= 2) subject.Building("build", row.build[0], row.build[1], 1);
  });
  if (level < TopLevel(Lighthouse, 1))
    report.Say("PZBWall", -1,
               "should have a row for each level of the lighthouse, " + std::to_string(TopLevel(Lighthouse, 1)));
  level = 0;
  Rows<PowerStation_DataGetter>(report, -1, [&](const PowerStation_PropertyBase& row, const Subject& subject) {
    subject.Rule(row.ID == ++level, "the levels should follow each other from 1");
    subject.Resource("NeedMaterialID", row.NeedMaterialID, -1);
  });
  if (DMainHomeEfficientLv_DataGetter::GetDataByIndex(0).AddStation <= 0)
    report.Say("DMainHomeEfficientLv", -1, "should say in its first row, as AddStation, how many villagers come first");
  for (const EfficiencyTracks& tracks : EfficiencyTracks::All())
    for (const auto& table : {tracks.main, tracks.minor}) {
      const auto& steps = table(-1);
      for (int i = 0; i < steps.ArrayLenth; ++i) {
        const BuildEfficiencyCommonData& step = steps.DataArray[size_t(i)];
        const Subject subject(report, steps.Place(i), "step " + std::to_string(step.Level));
        subject.Rule(step.Level == i, "the steps should follow each other from 0");
        subject.Rule(i == 0 || step.LevelStage > 0, "LevelStage should be at least 1");
        subject.Text("Name", step.Name);
      }
    }
}

} // namespace ember::check
