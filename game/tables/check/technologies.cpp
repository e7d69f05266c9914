#include "game/tables/building_tables.h"
#include "game/tables/check/check.h"
#include "game/tables/technology_tables.h"

namespace ember::check {

void Technologies(Report& report) {
  std::map<int, std::set<int>> levels;
  Rows<PZBTeyLevel_DataGetter>(report, -1, [&](const PZBTeyLevel_PropertyBase& row, const Subject& subject) {
    subject.Rule(Has<PZBTey_DataGetter>(row.tyId), "tyId names no technology");
    subject.Rule(levels[row.tyId].insert(row.tyMinLv).second, "this technology has the level already");
    subject.Rule(row.addEff >= 0 && row.addEff <= 29, "addEff should be an effect, 0 to 29");
    subject.Price("EXP", row.EXP, -1);
    subject.Price("goldExp", row.goldExp, -1);
    subject.Rule(row.goldExp.size() == 2, "goldExp should be one resource and its amount");
    for (size_t i = 0; i < row.EXP.size() && !row.goldExp.empty(); i += 2)
      subject.Rule(row.EXP[i] != row.goldExp[0], "goldExp names a resource of EXP; only one of them would be paid");
  });
  Rows<PZBTey_DataGetter>(report, -1, [&](const PZBTey_PropertyBase& row, const Subject& subject) {
    subject.Text("Name", row.Name);
    subject.Text("des", row.des);
    subject.Text("des2", row.des2);
    const auto& own = levels[row.ID];
    subject.Rule(!own.empty() && *own.begin() == 1 && *own.rbegin() == int(own.size()),
                 "PZBTeyLevel should have its levels from 1 on without a gap");
    subject.Rule(row.Exp.size() == 2, "Exp should be one resource and its amount");
    subject.Price("Exp", row.Exp, -1);
    if (row.tyLV.size() >= 2)
      subject.Rule(levels[row.tyLV[0]].contains(row.tyLV[1]),
                   "tyLV asks for a technology at a level that doesn't exist");
    subject.Sprite("ty_iocn", row.imgNotUnlock);
    subject.Sprite("ty_iocn", row.imgUnlock);
  });
  for (int chapter = 1; chapter <= 3; ++chapter) {
    int place = 0;
    std::map<int, int> reached; // by building
    std::set<std::tuple<int, int, int>> seen;
    Rows<PZBTechnologyMode_DataGetter>(
        report, chapter, [&](const PZBTechnologyMode_PropertyBase& row, const Subject& subject) {
          subject.Rule(row.ID == place, "ID should be the row's place, " + std::to_string(place));
          ++place;
          subject.Rule(levels[row.tyId].contains(row.tyMinLv), "there is no such technology and level");
          subject.Rule(Has<DBuildingInfo_DataGetter>(row.build, chapter), "build names no building");
          subject.Rule(seen.emplace(row.tyId, row.tyMinLv, row.build).second, "another row says the same");
          subject.Rule(row.tyMinLv >= reached[row.build], "the levels of a building should ascend");
          reached[row.build] = row.tyMinLv;
          subject.Rule(row.body > 0 && row.weapon > 0, "body and weapon count from 1");
        });
  }
}

} // namespace ember::check
