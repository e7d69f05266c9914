// Treasure boxes: fair, and everything in them is the player's.
#include "engine/core/random.h"
#include "game/rewards/treasure_box.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/static_value.h"
#include "game/ui/store/box_reward.h"
#include "game/ui/store/box_windows.h"
#include "tests/game/game_test.h"

namespace Orbek {
namespace {

// Opens boxes directly and through their windows, and compares what the player gets with what he
// was told. Odds are checked by counting many openings, payments by the stock before and after.
// Waiting times are tested by moving saved moments into the past, not by letting the game run.
// data is the player's live save, so what a test writes there takes effect at once.
struct Boxes : GameTest {
  PlayerData& data = *PlayerDataMgr::data;
};

// He has every hero, so that nothing changes from one opening to the next.
TEST_F(Boxes, WhatComesOutIsWhatTheWindowTells) {
  // A fixed seed draws the same rewards on each run, so the test can't fail by chance now and
  // then.
  ruleRandom.Seed(7);
  for (const auto& hero : PZBSpecialRole_DataGetter::GetArray()) GMData::AddCard(hero.ID);
  struct Case {
    BoxRewardType box;
    int pool, draws; // of heroes
  };
  for (const Case& one :
       {Case{BoxRewardType::Normal, 1, 1}, {BoxRewardType::Advanced, 6, 3}, {BoxRewardType::Rare, 9, 8}}) {
    // About 100,000 draws for each box, however many one opening holds: 12,500 openings of 8 for
    // the rare one. Chance then moves a share by less than 0.002 as a rule, well within the 0.01
    // allowed below.
    const int openings = 100'000 / one.draws;
    std::map<int, int> drawn;
    for (int i = 0; i < openings; ++i)
      for (const ShowRewardData& reward : OpenBoxReward(one.box)) ++drawn[reward.m_RewardID];
    // A reward that never came counts as 0, because operator[] adds it to the map, and so fails
    // against its promised share.
    for (const BoxChance& chance : BoxOdds(one.box, one.pool))
      EXPECT_NEAR(double(drawn[chance.goods.id]) / (openings * one.draws), chance.part, 0.01) << chance.goods.id;
    // The 0.3 is written out here and not taken from BoxOdds, so a change to the odds is noticed
    // even if box and window agree.
    if (one.box == BoxRewardType::Normal) { EXPECT_NEAR(double(drawn[16]) / openings, 0.3, 0.01) << "star shards"; }
  }
}

TEST_F(Boxes, EverythingIsPaidBeforeItIsShown) {
  const auto diamonds = [] { return GlobalFunction::GetProp(15); };
  int pearls = diamonds();
  const auto first = OpenBoxReward(BoxRewardType::Normal);
  EXPECT_EQ(first.front(), (ShowRewardData{RewardAddType::New, RewardType::Role, 1004, 1, 1}))
      << "the first is the baker";
  // The box may hold diamonds itself, so they are added to what he had. No window has been opened,
  // and yet the stock must already match.
  for (const ShowRewardData& reward : first)
    if (reward.m_RewardID == 15) pearls += reward.m_AddNum;
  EXPECT_EQ(diamonds(), pearls);

  const std::vector<ShowRewardData> twice = {{RewardAddType::Add, RewardType::Role, 1001, 5, 0},
                                             {RewardAddType::New, RewardType::Res, 3, 40, 0},
                                             {RewardAddType::Add, RewardType::Role, 1001, 5, 5}};
  // The two entries for hero 1001 become one of 5 + 5 = 10, which stands behind the resource.
  const auto summary = UIBoxReward::Summary(twice);
  ASSERT_EQ(summary.size(), 2u);
  EXPECT_EQ(summary[1].m_AddNum, 10);
}

TEST_F(Boxes, AChestCostsTheDiamondsThatItsWindowNames) {
  const auto diamonds = [] { return GlobalFunction::GetProp(StaticValue::DiamPropID); };
  for (const auto& [box, price] : {std::pair(BoxRewardType::Advanced, 75), {BoxRewardType::Rare, 400}}) {
    SCOPED_TRACE(price);
    UIBoxSpecialTips& window = *game.Show<UIBoxSpecialTips>({.m_BoxRewardType = box});
    EXPECT_EQ(window.m_CostNum->Get(), std::to_string(price));
    // Without any cards, a single one afterwards proves that the chest was opened.
    GMData::GetAllCard().clear();
    // Brings the stock to one below the price, whatever is there: for 400, with 2 left over from
    // the first chest, 397 are added.
    GlobalFunction::AddProp(StaticValue::DiamPropID, price - 1 - diamonds());
    window.m_OpenBtn->clicked();
    EXPECT_EQ(diamonds(), price - 1);
    EXPECT_TRUE(GMData::GetAllCard().empty()) << "one diamond short";

    // Two more than the price, 77 for 75, so that the rest of 2 shows the exact cost and not just
    // an emptied purse.
    GlobalFunction::AddProp(StaticValue::DiamPropID, 3);
    window.m_OpenBtn->clicked();
    EXPECT_EQ(diamonds(), 2);
    EXPECT_FALSE(GMData::GetAllCard().empty());
    game.Restart();
  }
}

TEST_F(Boxes, TheCrateIsFreeOnceInAWhileAndForAVideoInBetween) {
  EXPECT_EQ(NormalBox::Now(), NormalBox::Free);
  NormalBox::Opened(NormalBox::Free);
  EXPECT_EQ(NormalBox::Now(), NormalBox::Video);
  for (int i = 0; i < 5; ++i) { // as often as one likes
    NormalBox::Opened(NormalBox::Video);
    EXPECT_EQ(NormalBox::Now(), NormalBox::Wait);
    EXPECT_EQ(NormalBox::SecondsToVideo(), 30 * 60);
    // Half an hour passes by moving the saved time back 1800 seconds.
    data.storeSave.playAdsTime_box = data.storeSave.playAdsTime_box.Plus(-1800);
    EXPECT_EQ(NormalBox::Now(), NormalBox::Video);
  }
  // Eight hours after the free opening it is free again, and that goes before the video, which is
  // on offer too.
  data.storeSave.getBoxTime = data.storeSave.getBoxTime.Plus(-8 * 3600);
  EXPECT_EQ(NormalBox::Now(), NormalBox::Free);
}

} // namespace
} // namespace Orbek
