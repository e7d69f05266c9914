#include "engine/core/format.h"
#include "game/cards/card_data.h"
#include "game/framework/game_event_system.h"
#include "game/state/player_data_mgr.h"
#include "game/ui/cards/hero_words.h"
#include "tests/game/game_test.h"
#include "tests/game/own_tables.h"

namespace Orbek {
namespace {

constexpr int FreePearlsADay = 3 * 38; // crates alone

// All 22 as they are authored: no star makes a hero weaker, and no level costs a month.
TEST_F(GameTest, EveryHeroGrowsWithEachLevelAndStar) {
  for (const auto& hero : PZBSpecialRole_DataGetter::GetArray()) {
    SCOPED_TRACE(hero.ID);
    CardData card;
    card.id = hero.ID;
    EXPECT_GT(card.CurrStarMaxLv(), 1);
    while (card.IsCanUpStarLv() || card.IsCanUpLv()) {
      const int strength = card.GetCapability(), health = card.GetHp(), most = card.GetMaxLevel();
      if (card.IsCanUpLv()) {
        EXPECT_GT(card.GetNeedExpNum(), 0);
        EXPECT_LT(card.GetNeedExpNum(), 30 * FreePearlsADay) << "a month";
        ASSERT_TRUE(card.UpCardLv());
        EXPECT_GT(card.GetCapability(), strength) << "level " << card.lv;
        EXPECT_GE(card.GetHp(), health) << "level " << card.lv;
      } else {
        EXPECT_GT(card.GetNeedDebris(), 0);
        EXPECT_GT(card.NextMaxLv(), most) << "star " << card.StarLv;
        ASSERT_TRUE(card.UpCardStarLv());
      }
    }
    EXPECT_FALSE(card.UpCardLv());
    EXPECT_FALSE(card.UpCardStarLv());
    EXPECT_GE(card.GetEquip().size(), 2u);
    EXPECT_GT(card.GetSkill(), 0);
    const float bonus = card.GetSkill();
    ++card.skill_lv;
    EXPECT_GE(card.GetSkill(), bonus);
  }
}

TEST_F(GameTest, HeroesPromiseNothingThatTheirIslandLacks) {
  EXPECT_TRUE(HelpsHere(HeroOf(int(CardNpcType::Lumberjack))));
  EXPECT_TRUE(HelpsHere(HeroOf(int(CardNpcType::Trader)))) << "needs no building";
  EXPECT_FALSE(HelpsHere(HeroOf(int(CardNpcType::WitchDoctor)))) << "the still stands on the third island";
  const CardData wiseMan{.id = int(CardNpcType::WiseMan)};
  EXPECT_THAT(HelpOf(wiseMan), testing::Not(testing::HasSubstr("water")));
  PlayerDataMgr::data->moduleRequest.curChapterID = 3;
  EXPECT_THAT(HelpOf(wiseMan), testing::HasSubstr("water"));
}

// Each hero has numbers of its own in every table: whoever reads somebody else's is found out.
struct HeroTables : testing::Test {
  static constexpr const char* kinds[] = {
      "Lumberjack",    "Believer", "SharpShooter", "Baker",   "Bushhunter", "VikingWarrior",
      "GoldenWarrior", "Priest",   "WitchDoctor",  "WiseMan", "BigFarmer",  "Architect",
      "Trader",        "Stone",    "Sawmilling",   "Coal",    "Fish",       "Iron",
      "JJZS",          "NVW",      "XMR",          "BJ"};
  OwnTables own{[](const std::string& asset) {
    std::string rows;
    const auto add = [&](const std::string& row) { rows += (rows.empty() ? "[{" : ", {") + row + "}"; };
    for (int hero = 1; hero <= 22; ++hero) {
      if (asset.starts_with("PZBSpecialRole"))
        add(Format(R"("ID": {0}, "Skill": {1}, "Equip": {2})", 1000 + hero, 23 - hero, hero));
      for (int star = 1; star <= 2 && asset.starts_with("DRoleAdvanceLv"); ++star)
        add(Format(R"("ID": {0}, "StarLv": {1}, "MaxLv": {2}, "CardDebris": {3})", 1000 + hero, star, star + 1, hero));
      for (int level = 1; level <= 3 && asset.starts_with(std::string("PZBNpc") + kinds[hero - 1]); ++level)
        add(Format(R"("ID": {0}, "hp": {1}, "atk": {2}, "sp": {3}, "def": {4}, "CardAdd": {5}, "UpLvExpGem": {6})",
                   level, 1000 * hero + level, 100 * hero + level, 10 * hero + level, hero, 0.25 * hero,
                   7 * hero + level));
    }
    const bool abilities = rows.empty();
    for (int level = 1; level <= 3 && abilities; ++level) {
      std::string row = Format(R"("ID": {0})", level);
      for (int k = 1; k <= 24 && asset.starts_with("PZB_SkillLevel"); ++k)
        row += Format(R"(, "effectSkill{0}": {1})", k, k + 0.25 * level);
      for (int k = 1; k <= 24 && asset.starts_with("PZB_EquipLevel"); ++k)
        row += Format(R"(, "effectEQ{0}": [2, 0.5, 4, {1}])", k, 10 * level + k);
      add(row);
    }
    return ParseJson(rows + "]", asset);
  }};
};

TEST_F(HeroTables, LevelStarSkillAndGearOfAll22) {
  for (int hero = 1; hero <= 22; ++hero) {
    SCOPED_TRACE(hero);
    CardData card{.id = 1000 + hero};
    EXPECT_EQ(card.GetMaxLevel(), 2);
    EXPECT_EQ(card.NextMaxLv(), 3);
    EXPECT_EQ(card.GetNeedExpNum(), 7 * hero + 1);
    EXPECT_EQ(card.GetNeedDebris(), hero);
    EXPECT_TRUE(card.UpCardLv());
    EXPECT_FALSE(card.UpCardLv()) << "a star is needed first";
    EXPECT_TRUE(card.UpCardStarLv());
    EXPECT_FALSE(card.UpCardStarLv());
    EXPECT_TRUE(card.UpCardLv());
    card.skill_lv = 2;
    card.equip_lv = 3;
    EXPECT_EQ(card.GetHp(), 1000 * hero + 3);
    EXPECT_EQ(card.GetAtk(), int(1.5f * float(100 * hero + 3))) << "half as much again by its gear";
    EXPECT_EQ(card.GetSp(), 10 * hero + 3);
    EXPECT_EQ(card.GetDef(), hero + 30 + hero) << "an amount by its gear";
    EXPECT_FLOAT_EQ(card.GetSkAdd(), 0.25f * float(hero));
    EXPECT_FLOAT_EQ(card.GetSkill(), float(23 - hero) + 0.5f);
  }
  CardData nobody{.id = 1023};
  EXPECT_EQ(nobody.GetHp(), 1);
  EXPECT_EQ(nobody.GetSkill(), 1);
}

} // namespace
} // namespace Orbek
