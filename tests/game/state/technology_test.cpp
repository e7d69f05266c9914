#include "game/framework/game_event_system.h"
#include "game/state/game_mgr.h"
#include "game/state/global_function.h"
#include "game/state/idea_order.h"
#include "tests/game/state/state_test.h"

namespace Orbek {
namespace {

struct Technology : StateTest {
  Ref<GameMgr> manager;
  Technology() {
    tables["PZBTey"] = R"([{"ID": 1, "Exp": [5, 10]}, {"ID": 2, "tyLV": [1, 2], "Exp": [5, 1]},
      {"ID": 3}])"; // the third has no levels
    tables["PZBTeyLevel"] =
        R"([{"ID": 1, "tyId": 1, "tyMinLv": 1, "addEff": 15, "effNum": 10, "EXP": [5, 20], "goldExp": [5, 3]},
      {"ID": 2, "tyId": 1, "tyMinLv": 2, "addEff": 15, "effNum": 20},
      {"ID": 3, "tyId": 2, "tyMinLv": 1, "addEff": 15, "effNum": 5},
      {"ID": 4, "tyId": 2, "tyMinLv": 2, "addEff": 1, "effNum": 12}])";
    tables["PZBTechnologyMode_1"] = R"([{"ID": 0, "tyId": 1, "tyMinLv": 1, "build": 1003},
      {"ID": 1, "tyId": 1, "tyMinLv": 2, "build": 1008}, {"ID": 2, "tyId": 2, "tyMinLv": 1, "build": 1013}])";
    manager = &Make("GameMgr").Add<GameMgr>();
  }
};

TEST_F(Technology, EffectsOfAKindAddUpBeforeAnybodyHears) {
  std::vector<float> heard;
  GameEventSystem::OnKeJiChanage.Listen(*manager, [&](TyType type) {
    if (type == TyType::FellingWH) heard.push_back(GameMgr::GetTyBuff(type));
  });
  GameMgr::mUpTyData.Set(1, 1);
  GameMgr::mUpTyData.Set(2, 1);
  GameMgr::mUpTyData.Set(1, 9); // counts as the highest there is
  GameMgr::mUpTyData.Set(3, 1);
  EXPECT_THAT(heard, testing::ElementsAre(10, 15, 25, 25));
  GameMgr::mUpTyData.Set(2, 2);
  EXPECT_EQ(GameMgr::GetTyBuff(TyType::FellingWH), 20);
  EXPECT_FLOAT_EQ(GameMgr::GetTyBuff(TyType::SpeedUP), 0.12f);
  EXPECT_EQ(GameMgr::GetTyBuff(TyType::Hunting), 0);
}

TEST_F(Technology, LooksComeFromTheHighestLevelThatIsReached) {
  EXPECT_EQ(GameMgr::GetMode(1003), -1);
  GameMgr::mUpTyData.Set(1, 1);
  EXPECT_EQ(GameMgr::GetMode(1003), 0);
  GameMgr::mUpTyData.Set(1, 2);
  EXPECT_EQ(GameMgr::GetMode(1003), 0) << "a higher level that doesn't name the building leaves it as it is";
  GameMgr::mUpTyData.Set(2, 1);
  EXPECT_EQ(GameMgr::GetMode(1013), 2) << "other buildings' levels don't matter";
}

TEST_F(Technology, AnIdeaIsPaidOnceWhatItNeedsIsKnown) {
  constexpr int Coin = 5;
  EXPECT_EQ(OrderIdea(1), Refusal::Goods);
  GlobalFunction::AddProp(Coin, 32);
  EXPECT_EQ(OrderIdea(2), Refusal::First);
  EXPECT_EQ(OrderIdea(1), Refusal::None);
  EXPECT_EQ(GlobalFunction::GetProp(Coin), 22);
  EXPECT_EQ(OrderIdea(1), Refusal::Goods) << "the next level takes 23";
  GlobalFunction::AddProp(Coin, 1);
  EXPECT_TRUE(SomethingToLearn());
  EXPECT_EQ(OrderIdea(1), Refusal::None);
  EXPECT_EQ(OrderIdea(1), Refusal::Top);
  EXPECT_EQ(GameMgr::mUpTyData.Get(1), 2);
  EXPECT_EQ(GlobalFunction::GetProp(Coin), 0);
  EXPECT_FALSE(SomethingToLearn());
  EXPECT_EQ(OrderIdea(2), Refusal::Goods) << "open now";
}

} // namespace
} // namespace Orbek
