// Villagers: what they can do, need and look like.
#include "game/tables/check/check.h"
#include "game/tables/villager_tables.h"

namespace ember::check {

// Checks what villagers can do, what they need, how they look and which part-time jobs there are.
// Needs are checked for each chapter from 1 to 3, the other tables once. Rules on single rows
// combine with a count after the pass, and together they pin down exactly which rows a table
// holds.
void People(Report& report) {
  Rows<PZBCharacterID_DataGetter>(report, -1, [&](const PZBCharacterID_PropertyBase& row, const Subject& subject) {
    subject.Rule(row.buildLimit.size() >= 2 && row.Collect.size() >= 2 && row.Attack.size() >= 2,
                 "buildLimit, Collect and Attack should be two numbers each");
    subject.Rule(row.moveSpeed > 0, "moveSpeed should be above 0");
    // A list that is too short passes here, since it was reported just above; this also keeps the
    // two reads within the list.
    subject.Rule(row.Collect.size() < 2 || (row.Collect[0] > 0 && row.Collect[1] >= 1),
                 "Collect should be seconds above 0 and a strength of at least 1, or trees never fall");
  });
  // It isn't enough that row 1 exists: the first row is what the game reads when it misses
  // another.
  if (PZBCharacterID_DataGetter::GetDataByIndex(0).ID != 1)
    report.Say("PZBCharacterID", -1, "row 1 should stand first");

  for (int chapter = 1; chapter <= 3; ++chapter) {
    Rows<PZBPlayerLiveID_DataGetter>(
        report, chapter, [&](const PZBPlayerLiveID_PropertyBase& row, const Subject& subject) {
          subject.Rule(row.ID >= 1 && row.ID <= 4, "there are the needs 1 to 4");
          // Binds only the needs 1 and 2; for 3 and 4 Deduct may be anything.
          subject.Rule(row.ID > 2 || (row.Deduct.size() == 2 && row.Deduct[0] > 0),
                       "Deduct should be seconds above 0 and how much is lost");
          subject.Rule(row.DeathTimeMin <= row.DeathTime, "DeathTimeMin should not be above DeathTime");
          subject.Rule(row.ID != 3 || row.shProbability > 0,
                       "shProbability should be above 0, or all the sick turn into animals");
          for (auto* line : {&row.tips1, &row.tips2, &row.tips3}) subject.Text("each of tips1 to 3", *line);
          for (auto* line : {&row.DeathTips1, &row.DeathTips2, &row.DeathTips3})
            subject.Text("each of DeathTips1 to 3", *line);
          // Only need 2 has texts for fleeing, so the others may leave them out.
          if (row.ID == 2)
            for (auto* line : {&row.fleeTips1, &row.fleeTips2, &row.fleeTips3})
              subject.Text("each of fleeTips1 to 3", *line);
          for (auto* icon : {&row.icon1, &row.icon2, &row.icon3, &row.icon4}) subject.Sprite("ai_icon", *icon);
        });
    // Rows reports doubles and the rule above allows 1 to 4, so four rows without a mistake are
    // exactly these needs.
    if (PZBPlayerLiveID_DataGetter::GetArrayLenth(chapter) != 4)
      report.Say("PZBPlayerLiveID", chapter, "should have four rows");
  }
  int look = 0;
  Rows<PZBPlayerMode_DataGetter>(report, -1, [&](const PZBPlayerMode_PropertyBase& row, const Subject& subject) {
    subject.Rule(row.ID == ++look, "the looks should follow each other from 1");
    subject.Rule(row.head >= 0, "head counts from 0");
    for (auto* material : {&row.hair, &row.skin}) subject.Asset("material", "Material/" + *material + ".material");
  });
  // The counter is the number of rows. With the rule on their order, a table that passes holds
  // exactly the looks 1 to 5.
  if (look != 5) report.Say("PZBPlayerMode", -1, "should have five rows; villagers draw a look from 1 to 5");

  Rows<PZB_PartTimeJob_DataGetter>(report, -1, [&](const PZB_PartTimeJob_PropertyBase& row, const Subject& subject) {
    // 3599 seconds, or 59:59, is the longest that passes.
    subject.Rule(row.cdTime > 0 && row.cdTime < 3600, "cdTime should be below an hour; its clock shows no hours");
    // Exactly one pair, so a job can't pay two kinds of goods.
    subject.Rule(row.idNum.size() == 2, "idNum should be a resource and an amount");
    subject.Price("idNum", row.idNum, -1);
  });
}

} // namespace ember::check
