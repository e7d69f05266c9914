// Hero cards, their levels, skills and gear; crates; the cave.
#include "game/tables/box_tables.h"
#include "game/tables/building_tables.h"
#include "game/tables/card_tables.h"
#include "game/tables/check/check.h"
#include "game/tables/stage_tables.h"

namespace ember::check {
namespace {

// Checks hero cards, their stars and levels, skills, gear, crates and the stages of the cave.
// Heroes runs Catalogue for chapters 1 and 2, each with its own copy, then Growth, Crates and Cave
// once. These parts share nothing but the Report, so their order matters little; within a part it
// does matter, since counters and sets filled by one pass are used by later rows or by the next
// pass. Most lists of numbers are read as pairs.
void Catalogue(Report& report, int chapter) {
  std::set<int> there;
  Rows<PZBSpecialRole_DataGetter>(report, chapter, [&](const PZBSpecialRole_PropertyBase& row, const Subject& subject) {
    there.insert(row.ID);
    subject.Rule(row.ID >= 1001 && row.ID <= 1022, "heroes have the numbers 1001 to 1022");
    // The table alone is not enough: a skill 23 would be a mistake even if it had a row.
    subject.Rule(row.Skill >= 1 && row.Skill <= 22 && Has<PZB_Skill_DataGetter>(row.Skill),
                 "Skill should be one of PZB_Skill, 1 to 22");
    subject.Rule(row.Equip >= 1 && row.Equip <= 22 && Has<PZB_Equip_DataGetter>(row.Equip),
                 "Equip should be one of PZB_Equip, 1 to 22");
    subject.Rule(Has<PZB_PlayJob_DataGetter>(row.jop), "jop should be one of PZB_PlayJob");
    subject.Rule(row.rarity >= 1 && row.rarity <= 3, "rarity should be 1, 2 or 3");
    subject.Text("name", row.name);
    subject.Text("des", row.des);
    subject.Text("desBulid", row.desBulid);
    subject.Text("CurrDes", row.CurrDes);
    // AddDes is optional, but with it SkillDes is needed as well. The comma keeps both calls under
    // the one if.
    if (!row.AddDes.empty()) subject.Text("AddDes", row.AddDes), subject.Text("SkillDes", row.SkillDes);
    subject.Pairs("needBuildLv", row.needBuildLv);
    // Pairs of a building and its level. Buildings that this chapter doesn't have are passed over,
    // so a card may name them without a complaint; only the level of those that exist is checked.
    for (size_t i = 0; i + 1 < row.needBuildLv.size(); i += 2)
      if (Has<DBuildingInfo_DataGetter>(row.needBuildLv[i], chapter))
        subject.Building("needBuildLv", row.needBuildLv[i], row.needBuildLv[i + 1], chapter);
    subject.Sprite("specialroleicon", row.img);
    subject.Sprite("specialroleminicon", row.Minimg);
    subject.Sprite("specialrolebigicon", row.Bigimg);
    subject.Sprite("specialroleskillicon", row.SkillImg);
    subject.Sprite("sp_head_icon", row.head);
    subject.Sound("musicId", row.musicId);
  });
  for (int first : {1001, 1004}) // what a player's first crate gives
    if (!there.contains(first))
      report.Say("PZBSpecialRole", chapter, "hero " + std::to_string(first) + " is missing; the first crates give it");
}

void Growth(Report& report) {
  // For each hero, how many star rows were seen and the highest MaxLv among them. A hero that was
  // never seen reads as 0 in both.
  std::map<int, int> stars, top;
  // A hero has one row for each star, so this pass uses the levels mode of Rows, where a number
  // may repeat as long as its rows stand together.
  Rows<DRoleAdvanceLv_DataGetter>(
      report, -1,
      [&](const DRoleAdvanceLv_PropertyBase& row, const Subject& subject) {
        // Each hero has a counter of its own. Stars 1, 2, 4 are reported at the third row, which
        // should be 3.
        subject.Rule(row.StarLv == ++stars[row.ID], "the stars of a hero should follow each other from 1");
        top[row.ID] = std::max(top[row.ID], row.MaxLv);
      },
      true);
  // A hero without star rows is reported once; its top is 0, so the loop over levels doesn't run
  // for it.
  for (int hero = 1001; hero <= 1022; ++hero) {
    const std::string name = "hero " + std::to_string(hero);
    if (stars[hero] == 0) report.Say("DRoleAdvanceLv", -1, name + " is missing");
    // Asks for each level up to the highest that a star allows. If the row found has another ID
    // than the level asked for, that level counts as missing.
    for (int level = 1; level <= top[hero]; ++level)
      if (FindCardLevel(hero, level)->ID != level) {
        report.Say("content/tables/heroes.table",
                   name + " has no level " + std::to_string(level) + ", but a star that allows it");
        // One line for each hero is enough; without this, a short table would fill the report with
        // all the levels that follow.
        break;
      }
  }
  int level = 0;
  // Shared by the skill and gear levels, whose row types differ, hence auto. It counts in level,
  // which must be set back to 0 between the two passes.
  const auto price = [&](const auto& row, const Subject& subject) {
    subject.Rule(row.ID == ++level, "the levels should follow each other from 1");
    subject.Rule(row.expIdNum.size() == 2, "expIdNum should be a resource and an amount");
    subject.Price("expIdNum", row.expIdNum, -1);
  };
  Rows<PZB_SkillLevel_DataGetter>(report, -1, price);
  level = 0;
  Rows<PZB_EquipLevel_DataGetter>(report, -1, [&](const PZB_EquipLevel_PropertyBase& row, const Subject& subject) {
    price(row, subject);
    // The same numbers 1 to 22 that Equip may have in Catalogue.
    for (int piece = 1; piece <= 22; ++piece) {
      const auto& bonus = row.Effect(piece);
      subject.Rule(bonus.size() % 2 == 0, "effectEQ" + std::to_string(piece) + " should hold pairs");
      // Looks at whole pairs only; a leftover number was reported just above. {2, 10} passes,
      // while {2, 9} and {5, 10} do not.
      for (size_t i = 0; i + 1 < bonus.size(); i += 2)
        subject.Rule(bonus[i] >= 1 && bonus[i] <= 4 && bonus[i + 1] != 9,
                     "effectEQ" + std::to_string(piece) +
                         ": the first of a pair is 1 to 4, the second never exactly 9");
    }
  });
  Rows<PZB_Skill_DataGetter>(report, -1, [&](const PZB_Skill_PropertyBase& row, const Subject& subject) {
    subject.Text("name", row.name);
    subject.Text("desc", row.desc);
    subject.Sprite("cardicon", row.cardicon);
    subject.Sound("musicId", row.musicId);
    subject.Rule(row.skillCd > 0, "skillCd should be above 0");
  });
  Rows<PZB_Equip_DataGetter>(report, -1, [&](const PZB_Equip_PropertyBase& row, const Subject& subject) {
    subject.Text("name", row.name);
    subject.Sprite("cardicon", row.equipicon);
  });
  Rows<PZB_PlayJob_DataGetter>(report, -1, [&](const PZB_PlayJob_PropertyBase& row, const Subject& subject) {
    subject.Sprite("sp_job", row.icon);
  });
}

void Crates(Report& report) {
  // Pools that have at least one reward. The rewards must be read before the crates, or each pool
  // that a crate names would seem empty.
  std::set<int> filled;
  Rows<PZBCardReward_DataGetter>(report, -1, [&](const PZBCardReward_PropertyBase& row, const Subject& subject) {
    filled.insert(row.resId);
    subject.Rule(Has<PZBCardPool_DataGetter>(row.resId), "resId names no pool");
    subject.Rule(row.weight > 0, "weight should be above 0");
    subject.Rule(row.RewardType >= 1 && row.RewardType <= 3, "RewardType should be 1, 2 or 3");
    // A reward of type 1 is a hero, looked up in chapter 1. Any other type, even one outside 1 to
    // 3, is checked as a resource.
    if (row.RewardType == 1) subject.Rule(Has<PZBSpecialRole_DataGetter>(row.RewardID, 1), "RewardID names no hero");
    else subject.Resource("RewardID", row.RewardID, -1);
    subject.Rule(row.RewardID != 14, "map pieces (14) can't be won like this");
  });
  Rows<PZBBox_DataGetter>(report, -1, [&](const PZBBox_PropertyBase& row, const Subject& subject) {
    subject.Text("name", row.name);
    subject.Text("des", row.des);
    // Both lists go through the same test, and 0 or below stands for no pool. A pool needs a row
    // of its own and at least one reward; either alone is still a mistake.
    for (auto* pools : {&row.MustId, &row.ProbabilityID})
      for (int pool : *pools)
        if (pool > 0)
          subject.Rule(filled.contains(pool) && Has<PZBCardPool_DataGetter>(pool),
                       "pool " + std::to_string(pool) + " is missing or empty");
  });
  for (int kind : {1, 2, 3})
    if (!Has<PZBBox_DataGetter>(kind)) report.Say("PZBBox", -1, "crate " + std::to_string(kind) + " is missing");
  Rows<PZBCardPool_DataGetter>(report, -1, [&](const PZBCardPool_PropertyBase& row, const Subject& subject) {
    subject.Text("name", row.name);
    subject.Text("des", row.des);
    subject.Text("addResId", row.addResId);
    // The row itself names the archive here, unlike the other sprites in these rules.
    subject.Sprite(row.IconFloder, row.IconName);
    subject.Rule(row.CardPoolNum > 0, "CardPoolNum should be at least 1");
  });
}

void Cave(Report& report) {
  // The number of the last stage, and the highest unlockMap so far.
  int stage = 0, pieces = 0;
  Rows<PZB_PlayLevel_DataGetter>(report, -1, [&](const PZB_PlayLevel_PropertyBase& row, const Subject& subject) {
    subject.Rule(row.ID == ++stage, "the stages should follow each other from 1");
    // With 1, 2, 0, 2, 1 only the last is reported. The 0 passes and doesn't lower the highest
    // value, which stays 2.
    subject.Rule(row.unlockMap == 0 || row.unlockMap >= pieces, "unlockMap should never fall, unless to 0");
    pieces = std::max(pieces, row.unlockMap);
    subject.Rule(row.time.size() == 2, "time should be two numbers");
    subject.Asset("boss", "skeletons/" + row.bossSkeleton + ".figure");
    subject.Rule(row.hp > 0 && row.sp > 0, "hp and sp should be above 0");
    subject.Price("awardId", row.awardId, -1);
  });
  // The counter grows with each row whatever its ID, so this is the number of rows. More than 200
  // are fine.
  if (stage < 200) report.Say("PZB_PlayLevel", -1, "should have 200 stages");
  for (int row : {1, 2, 3}) {
    // Asks with Has first, so that time is read only from a row that is really there.
    if (!Has<PZB_PlayOnHook_DataGetter>(row))
      report.Say("PZB_PlayOnHook", -1, "row " + std::to_string(row) + " is missing");
    else if (PZB_PlayOnHook_DataGetter::GetDataByID(row).time.size() != 2)
      report.Say("PZB_PlayOnHook", -1, "row " + std::to_string(row) + ": time should be two numbers");
    if (!Has<PZB_PlayUnlock_DataGetter>(row))
      report.Say("PZB_PlayUnlock", -1, "chapter " + std::to_string(row) + " is missing");
  }
  Rows<PZB_PlayUnlock_DataGetter>(report, -1, [&](const PZB_PlayUnlock_PropertyBase& row, const Subject& subject) {
    // The row's ID is the chapter in which the building is looked up. A BuildId of 0 or below asks
    // for no building.
    if (row.BuildId > 0) subject.Building("BuildId", row.BuildId, row.BuildLV, row.ID);
  });
}

} // namespace

void Heroes(Report& report) {
  Catalogue(report, 1);
  Catalogue(report, 2);
  Growth(report);
  Crates(report);
  Cave(report);
}

} // namespace ember::check
