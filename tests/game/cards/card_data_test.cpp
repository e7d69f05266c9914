#include "game/cards/card_data.h"
#include "game/framework/game_event_system.h"
#include "game/state/player_data_mgr.h"
#include "tests/game/game_test.h"

namespace Orbek {
namespace {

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

} // namespace
} // namespace Orbek
