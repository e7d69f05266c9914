// Treasure boxes: fair, and everything in them is the player's.
#include "engine/core/random.h"
#include "game/ads/box_reward.h"
#include "game/ads/treasure_box.h"
#include "game/buildings/catche_table.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "tests/game/game_test.h"

namespace Orbek {
namespace {

struct Boxes : GameTest {
  PlayerData& data = *PlayerDataMgr::data;
};

// Each opening is a player's first of this kind: he has every hero, so all that may come comes by its weight alone.
TEST_F(Boxes, WhatComesOutFollowsTheWeights) {
  // A fixed seed gives the same draws in each run, so the tolerances can't fail by chance.
  ruleRandom.Seed(7);
  for (const auto& hero : PZBSpecialRole_DataGetter::GetArray()) GMData::AddCard(hero.ID);
  std::map<int, int> drawn;
  int extras = 0;
  constexpr int Openings = 30'000;
  for (int i = 0; i < Openings; ++i)
    for (const ShowRewardData& reward : OpenBoxReward(BoxRewardType::Normal)) {
      // Rewards are counted one by one, as one opening may give several.
      ++drawn[reward.m_RewardID];
      extras += reward.m_RewardID == 16; // star shards come in 30 of 100
    }
  EXPECT_NEAR(extras, Openings * 0.3, Openings * 0.01);
  // Heroes that need a building are left out, as they can't come here.
  const auto mayCome = [](const auto* row) {
    return PZBSpecialRole_DataGetter::GetDataByID(row->RewardID).needBuildLv.empty();
  };
  std::map<int, float> weights;
  float possible = 0;
  int last = 0;
  for (const auto* row : *CatcheTable::m_CardRewardDic.Find(1)) {
    if (!mayCome(row)) continue;
    // The weight in this box is 0.6 of the table's, rounded down: 10 gives 6, and 7 gives 4. The
    // small addend keeps a product just below a whole number from losing one.
    possible += weights[row->RewardID] = std::floor(0.6f * float(row->weight) + 0.001f);
    if (weights.size() == 1) ++weights[row->RewardID]; // a draw favours the first by one
    last = row->RewardID;
  }
  // The last gives up the one that the first has gained, so the sum stays: 6, 4, 2 become 7, 4, 1,
  // still out of 12.
  --weights[last];
  // Runs over all rows again. Those left out above get a weight of 0 here and so must not turn up.
  for (const auto* row : *CatcheTable::m_CardRewardDic.Find(1))
    EXPECT_NEAR(float(drawn[row->RewardID]) / Openings, weights[row->RewardID] / possible, 0.01f) << row->RewardID;
}

TEST_F(Boxes, EverythingIsPaidBeforeItIsShown) {
  const auto diamonds = [] { return GlobalFunction::GetProp(15); };
  int pearls = diamonds();
  const auto first = OpenBoxReward(BoxRewardType::Normal);
  EXPECT_EQ(first.front(), (ShowRewardData{RewardAddType::New, RewardType::Role, 1004, 1, 1})) << "the first is Nana";
  // The diamonds among the rewards are added to the old amount; the player must already own them,
  // though nothing has been shown yet.
  for (const ShowRewardData& reward : first)
    if (reward.m_RewardID == 15) pearls += reward.m_AddNum;
  EXPECT_EQ(diamonds(), pearls);

  const std::vector<ShowRewardData> twice = {{RewardAddType::Add, RewardType::Role, 1001, 5, 0},
                                             {RewardAddType::New, RewardType::Res, 3, 40, 0},
                                             {RewardAddType::Add, RewardType::Role, 1001, 5, 5}};
  const auto summary = UIBoxReward::Summary(twice);
  ASSERT_EQ(summary.size(), 2u);
  // The two entries for 1001 become one of 5 + 5, behind the resource.
  EXPECT_EQ(summary[1].m_AddNum, 10);
}

TEST_F(Boxes, TheCrateIsFreeOnceInAWhileAndForAVideoInBetween) {
  EXPECT_EQ(NormalBox::Now(), NormalBox::Free);
  NormalBox::Opened(NormalBox::Free);
  EXPECT_EQ(NormalBox::Now(), NormalBox::Video);
  for (int i = 0; i < 5; ++i) { // as often as one likes
    NormalBox::Opened(NormalBox::Video);
    EXPECT_EQ(NormalBox::Now(), NormalBox::Wait);
    EXPECT_EQ(NormalBox::SecondsToVideo(), 30 * 60);
    // Moves the saved time back by the 1800 seconds of the wait instead of letting the clock run.
    data.storeSave.playAdsTime_box = data.storeSave.playAdsTime_box.Plus(-1800);
    EXPECT_EQ(NormalBox::Now(), NormalBox::Video);
  }
  // Eight hours since the last free box make it free again, whatever videos came in between.
  data.storeSave.getBoxTime = data.storeSave.getBoxTime.Plus(-8 * 3600);
  EXPECT_EQ(NormalBox::Now(), NormalBox::Free);
}

} // namespace
} // namespace Orbek
