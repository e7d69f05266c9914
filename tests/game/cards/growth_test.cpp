#include "game/cards/growth.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "tests/game/game_test.h"

namespace Orbek {
namespace {

int Steps(const CardData& card) { return card.lv + card.StarLv + card.skill_lv + card.equip_lv; }

TEST_F(GameTest, AHeroTakesOneStepForItsPriceAndNoneForLess) {
  for (Growth growth : {Growth::Level, Growth::Collected, Growth::Star, Growth::Skill, Growth::Gear}) {
    SCOPED_TRACE(int(growth));
    CardData& card = GMData::AddCard(int(CardNpcType::Lumberjack));
    const GrowthPrice price = PriceOf(card, growth);
    ASSERT_GT(price.num + price.fragments, 0);
    if (card.StarLv < price.star) {
      EXPECT_EQ(OrderGrowth(card, growth), Refusal::First);
      card.StarLv = price.star;
    }
    // One too few ...
    GlobalFunction::UseProp(price.resource, GlobalFunction::GetProp(price.resource), true);
    GlobalFunction::AddProp(price.resource, std::max(0, price.num - 1));
    card.Debris = price.num > 0 ? price.fragments : price.fragments - 1;
    const int before = Steps(card);
    EXPECT_EQ(OrderGrowth(card, growth), Refusal::Goods);
    EXPECT_EQ(Steps(card), before);
    // ... and just enough.
    if (price.num > 0) GlobalFunction::AddProp(price.resource, 1);
    card.Debris = price.fragments;
    EXPECT_EQ(OrderGrowth(card, growth), Refusal::None);
    EXPECT_EQ(Steps(card), before + 1);
    EXPECT_EQ(card.Debris, 0);
    EXPECT_EQ(GlobalFunction::GetProp(price.resource), 0);
  }
}

TEST_F(GameTest, AfterTheLastLevelOfAStarComesTheNextStar) {
  CardData& card = GMData::AddCard(int(CardNpcType::Lumberjack));
  card.lv = card.GetMaxLevel();
  EXPECT_EQ(MayGrow(card, Growth::Level), Refusal::First);
  card.StarLv = card.CurrStarMaxLv();
  card.lv = card.GetMaxLevel();
  card.skill_lv = TopLevelOf(Growth::Skill);
  for (Growth growth : {Growth::Level, Growth::Star, Growth::Skill}) EXPECT_EQ(MayGrow(card, growth), Refusal::Top);
}

} // namespace
} // namespace Orbek
