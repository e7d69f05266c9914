// Goods, wild nodes, the constants, chapters, the day and languages.
#include "game/tables/building_tables.h"
#include "game/tables/check/check.h"
#include "game/tables/constants.h"
#include "game/tables/resource_tables.h"
#include "game/tables/world_tables.h"

namespace ember::check {
namespace {

// Checks the rows of goods, wild nodes, constants, chapters, times of day, languages, guide and
// sounds. Goods runs Resources once for each chapter from 1 to 3, then Constants, then the tables
// with a single copy, which go by chapter -1; Sounds is called on its own. Rows hands each row and
// its Subject to a lambda, and what shows only for the table as a whole, such as a missing number,
// is asked outside that lambda. Counters and sets captured by reference carry over from row to
// row, so several rules depend on the order of the table. A broken rule only adds to the Report;
// checking goes on.
void Resources(Report& report, int chapter) {
  Rows<PZBMainRes_DataGetter>(report, chapter, [&](const PZBMainRes_PropertyBase& row, const Subject& subject) {
    subject.Text("name", row.name);
    subject.Text("des", row.des);
    // One icon name serves three archives, so a picture has to be there under the same name in
    // each of them.
    for (const char* archive : {"props", "props_mainicon", "props_bigicon"}) subject.Sprite(archive, row.Iocn);
    subject.Template("a flying resource", row.Prefabs);
    // An empty HamalShow is allowed and asks for no model. Otherwise the address is only noted
    // here, and Report::Finish tells later whether it is missing.
    if (!row.HamalShow.empty()) subject.Asset("model", "models/" + row.HamalShow + ".mesh");
    // Goods of type 0 may have any weight; the rule binds all other types.
    subject.Rule(row.type == 0 || row.weight > 0, "weight should be above 0, or porters carry it forever");
    // Only a list of three or more calls for advBoxMinNum; with two numbers or none, advBoxMinNum
    // may have any length.
    const auto chest = row.advBoxNum2.size();
    subject.Rule(chest < 3 || row.advBoxMinNum.size() == 3, "advBoxMinNum should be three numbers, as advBoxNum2 is");
    subject.Rule((row.ID != 1 && row.ID != 15 && row.ID != 16) || row.IsUniversal == 1,
                 "IsUniversal should be 1: heroes and the store are the same in all chapters");
    // Compares the good with each building of the same chapter; 2 and 12 are exempt. Together with
    // the rule before, this means that 1, 15 and 16 can't be any building's SavePropID: they need
    // IsUniversal 1, which is a mistake for stored goods.
    for (auto& building : DBuildingInfo_DataGetter::GetArray(chapter))
      subject.Rule(building.SavePropID != row.ID || row.IsUniversal == 0 || row.ID == 2 || row.ID == 12,
                   "IsUniversal should be 0 for what stands in storehouses; they stay behind");
  });
  // Each chapter has its own copy and needs all of these. 9, 10 and 11 are not asked for.
  for (int fixed : {1, 2, 3, 4, 5, 6, 7, 8, 12, 13, 14, 15, 16, 17})
    if (!Has<PZBMainRes_DataGetter>(fixed, chapter))
      report.Say("PZBMainRes", chapter,
                 "resource " + std::to_string(fixed) + " is missing; the game knows it by this number");
  Rows<PZBScenRes_DataGetter>(report, chapter, [&](const PZBScenRes_PropertyBase& row, const Subject& subject) {
    subject.Rule(row.type >= 1 && row.type <= 6, "type should be 1 to 6");
    subject.Rule(row.sumDur > 0, "sumDur should be above 0");
    subject.Rule(row.CD >= 20, "CD should be at least 20 seconds");
    // MinSize above 0 and not above MaxSize also keeps MaxSize above 0. Equal sizes pass.
    subject.Rule(row.MinSize > 0 && row.MinSize <= row.MaxSize, "MinSize should be above 0 and not above MaxSize");
    subject.Price("resId", row.resId, chapter);
    subject.Price("resIdComplete", row.resIdComplete, chapter);
    subject.Template("a wild node", row.Prefabs);
  });
}

// AppConst is one record and not a list of rows, so there is no pass with Rows. The Subject is
// made by hand, and its place has no row number.
void Constants(Report& report) {
  const AppConst_Property& all = Const_DataGetter::Data();
  const Subject subject(report, "content/tables/AppConst.table", "AppConst");
  // The length must match exactly; a list that is too long is a mistake as well.
  const auto size = [&](const char* name, size_t is, size_t wanted) {
    subject.Rule(is == wanted, std::string(name) + " should be " + std::to_string(wanted) + " numbers");
  };
  size("FoodStandard", all.FoodStandard.size(), 2);
  size("VegetableStandard", all.VegetableStandard.size(), 2);
  size("HospitalStandard", all.HospitalStandard.size(), 2);
  size("GoldSoldierSpeed", all.GoldSoldierSpeed.size(), 2);
  size("GoldSoldierRecBlood", all.GoldSoldierRecBlood.size(), 2);
  size("FinishNowCost", all.FinishNowCost.size(), 2);
  size("UnlockInvade", all.UnlockInvade.size(), 2);
  size("HuntingCreatCOE", all.HuntingCreatCOE.size(), 3);
  size("FarmlandCreatCOE", all.FarmlandCreatCOE.size(), 3);
  size("FishBuildCreatCOE", all.FishBuildCreatCOE.size(), 3);
  size("CroplandCreatCOE", all.CroplandCreatCOE.size(), 3);
  // Equal times are a mistake, too.
  subject.Rule(all.EnterOffLineMgrTime < all.OffLineTimeHeigh, "EnterOffLineMgrTime should be below OffLineTimeHeigh");
  subject.Rule(all.boxFreeTime <= 24, "boxFreeTime should be at most 24, or a new game has no free crate");
  subject.Rule(all.NightExceFactor > 0, "NightExceFactor should be above 0");
  subject.Price("FinishNowCost", all.FinishNowCost, -1);
  // A list of the wrong length was reported above. The test is needed all the same, as reading the
  // second number of a shorter list would go past its end. Building and level are looked up in
  // chapter 1.
  if (all.UnlockInvade.size() == 2) subject.Building("UnlockInvade", all.UnlockInvade[0], all.UnlockInvade[1], 1);
  subject.Building("tyBuild", all.tyBuild, all.tyBuildLevel, 1);
}

} // namespace

void Goods(Report& report) {
  for (int chapter = 1; chapter <= 3; ++chapter) Resources(report, chapter);
  Constants(report);

  // Counts the rows while it checks their numbers. It does not catch up after a gap: with 1, 2, 4,
  // 5 the third row is held against 3 and the fourth against 4, so both are reported.
  int next = 0;
  Rows<PZBResRecover_DataGetter>(report, -1, [&](const PZBResRecover_PropertyBase& row, const Subject& subject) {
    subject.Rule(row.ID == ++next, "the levels of the lighthouse should follow each other from 1");
  });
  const auto& levels = DBuildingLevelInfo_DataGetter::GetArray(1);
  // Counts the level rows of building 1001 in chapter 1. By now next is the number of lighthouse
  // rows, and having more rows than levels is fine.
  const auto top = std::ranges::count(levels, 1001, &DBuildingLevelInfo_PropertyBase::BuildID);
  if (next < top)
    report.Say("PZBResRecover", -1, "should have a row for each level of the lighthouse, " + std::to_string(top));

  Rows<Map_DataGetter>(report, -1, [&](const Map_PropertyBase& row, const Subject& subject) {
    subject.Text("Name", row.Name);
    // The length comes first in the condition, so an empty list is reported and never read.
    subject.Rule(row.needGold.size() == 2 && row.needGold[0] == 14,
                 "needGold should be 14 and the number of map pieces");
  });
  for (int chapter = 1; chapter <= 3; ++chapter)
    if (!Has<Map_DataGetter>(chapter)) report.Say("Map", -1, "chapter " + std::to_string(chapter) + " is missing");

  // The counter is shared with the lighthouse above and has to start again, or the first row here
  // would be held against a number that is too high.
  next = 0;
  Rows<PZBDayNight_DataGetter>(report, -1, [&](const PZBDayNight_PropertyBase& row, const Subject& subject) {
    subject.Rule(row.ID == ++next, "day, dusk, night and dawn should stand in this order, 1 to 4");
    subject.Rule(row.Proportion > 0, "Proportion should be the seconds that it lasts");
    subject.Rule(row.efficiency < 1, "efficiency should be below 1, or all work stands still");
    // Seven characters with # in front, then hex digits in either case: #12AB9f passes, #12345G
    // does not. The search starts at 1 to skip the #.
    subject.Rule(row.Color.size() == 7 && row.Color[0] == '#' &&
                     row.Color.find_first_not_of("0123456789abcdefABCDEF", 1) == std::string::npos,
                 "Color should be #RRGGBB");
  });
  if (next != 4) report.Say("PZBDayNight", -1, "should have four rows");

  std::set<int> orders;
  Rows<LanguageConfig_DataGetter>(report, -1, [&](const LanguageConfig_PropertyBase& row, const Subject& subject) {
    // An Order of 0 or below is never put into the set, so any number of languages may share it.
    subject.Rule(row.Order <= 0 || orders.insert(row.Order).second, "another language has this Order, too");
    subject.Rule(!row.LoadName.empty(), "LoadName should name its texts");
  });
  if (!Has<LanguageConfig_DataGetter>(1))
    report.Say("LanguageConfig", -1, "language 1 is missing; a new game speaks it");

  // Rows of the guide go by place up to 15.
  int place = 0;
  Rows<GuideMsg_DataGetter>(report, -1, [&](const GuideMsg_PropertyBase& row, const Subject& subject) {
    // From a row's place to its number of lines. Places that are not listed, such as 2 or 5, may
    // have any number.
    static const std::map<int, size_t> lines = {{1, 4}, {3, 3}, {4, 3},  {6, 2}, {7, 3},
                                                {8, 3}, {9, 3}, {10, 3}, {15, 3}};
    ++place;
    subject.Rule(place > 15 || row.ID == place,
                 "the first 15 rows go by their place; number " + std::to_string(place) + " should stand here");
    // Each line takes two numbers in Dec and one in role, so place 1 with its 4 lines needs 8 and
    // 4.
    if (auto found = lines.find(place); found != lines.end())
      subject.Rule(row.Dec.size() == 2 * found->second && row.role.size() == found->second,
                   "this part has " + std::to_string(found->second) +
                       " lines, each with a text (Dec) and a speaker (role)");
    // Texts are pairs. The bound i + 1 leaves out a single number at the end instead of reading
    // past the list.
    for (size_t i = 0; i + 1 < row.Dec.size(); i += 2) subject.Text("Dec", {row.Dec[i], row.Dec[i + 1]});
    // Empty is allowed. Rule returns its verdict, so the two numbers are read only if both are
    // there.
    if (!row.NeedSomeID.empty() &&
        subject.Rule(row.NeedSomeID.size() == 2, "NeedSomeID should be a building and its level"))
      subject.Building("NeedSomeID", row.NeedSomeID[0], row.NeedSomeID[1], 1);
  });
  // These rows may not leave NeedSomeID empty, though the rule above lets other rows do so.
  for (int needed : {int(GuideRow::FirstCrate), 1012, 1014})
    if (GuideMsg_DataGetter::GetDataByID(needed).NeedSomeID.size() != 2)
      report.Say("GuideMsg", -1, "row " + std::to_string(needed) + " should say in NeedSomeID what starts this part");
}

void Sounds(Report& report) {
  Rows<PZBMusic_DataGetter>(report, -1, [&](const PZBMusic_PropertyBase& row, const Subject& subject) {
    subject.Rule(row.ID > 0, "ID should be above 0");
    subject.Rule(row.volume > 0 && row.volume <= 1, "volume should be above 0 and at most 1");
    // A name of one character or none asks for no file.
    if (row.soundName.size() > 1) report.Want("sound", "sounds/" + row.soundName + ".ogg", subject.Place());
  });
  // Both ends of a range belong to it. Numbers between the ranges, such as 8 to 20 or 23, may be
  // missing.
  static const std::pair<int, int> fixed[] = {{1, 7}, {21, 22}, {24, 52}, {56, 63}, {66, 70}, {72, 75}};
  for (auto [first, last] : fixed)
    for (int id = first; id <= last; ++id)
      if (!Has<PZBMusic_DataGetter>(id))
        report.Say("PZBMusic", -1, "sound " + std::to_string(id) + " is missing; the game plays it by its number");
}

} // namespace ember::check
