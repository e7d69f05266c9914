#include "engine/core/format.h"
#include "game/framework/game_event_system.h"
#include "game/production/build_efficiency.h"
#include "game/state/global_function.h"
#include "game/tables/static_value.h"
#include "tests/game/island.h"

namespace Orbek {

struct EfficiencyTest : Island {
  ~EfficiencyTest() override {
    for (auto* steps : {&CatcheTable::m_BuildMainEfficiencyDataDic, &CatcheTable::m_BuildMinorEfficiencyDataDic})
      steps->clear(); // they point into this test's tables
  }
};

TEST_F(EfficiencyTest, ATrackGrowsStepByStep) {
  AddRows("DMainWoodEfficientLv", R"({"Level": 0}, {"Level": 1, "LevelStage": 1, "AddATT": 5},
    {"Level": 2, "LevelStage": 1, "MulATT": 1.5, "AddStation": 1}, {"Level": 2, "AddATT": 100},
    {"Level": 3, "LevelStage": 2, "AddATT": 2})");
  Begin();
  CatcheTable::WareHouseCatcheInit();
  EXPECT_THAT(errors, testing::Contains("仓库：1003的主效率配置有问题")); // step 2 is there twice
  BuildingBase& store = Place(Store, {6, 0, 0});
  int places = 0, steps = 0;
  store.m_OnMonkeyNumChanange.Listen(store, [&] { ++places; });
  GameEventSystem::m_OnBuildMianefficiencyChanage.Listen(store, [&](BuildingBase&, BuildEfficiency&) { ++steps; });

  BuildEfficiency track(store, BuildEfficiency::Main);
  EXPECT_EQ(track.Current().value, 5);
  EXPECT_EQ(track.Next().value, 7.5f);
  EXPECT_EQ(track.g_TargetMainCommonData().Level, 2); // the end of its stage
  track.UpEffLv();
  EXPECT_EQ(places, 1);
  EXPECT_EQ(track.Current().count, 1);
  EXPECT_EQ(track.g_TargetMainCommonData().Level, 3);
  EXPECT_EQ(track.g_StageEndLv(), 2);
  EXPECT_EQ(track.g_StageStartLv(), 0);
  EXPECT_FALSE(track.TargetExtra());
  track.UpEffLv();
  EXPECT_EQ(track.Current().value, 9.5f);
  EXPECT_EQ(track.Next().value, 9.5f);
  errors.clear();
  track.UpEffLv();
  EXPECT_THAT(errors, testing::ElementsAre("1003主效率已是最高等級不能再升級"));
  EXPECT_EQ(store.m_BuildSave->m_MainEfficientLv, 3);
  EXPECT_EQ(steps, 2);
}

// Stages of five steps, of which the building allows eight.
TEST_F(EfficiencyTest, TheBarShowsHowMuchOfItsStageIsDone) {
  for (int level = 0; level <= 10; ++level)
    AddRows("DMainWoodEfficientLv", "{" +
                                        Format(R"("Level": {0}, "LevelStage": {1}, "AddStation": {2})", level,
                                               (level + 4) / 5, level == 10 ? 2 : 0) +
                                        "}");
  std::string& levels = tables["DBuildingLevelInfo"];
  levels.replace(levels.find(R"("WareHouseCap": 50)"), 0, R"("MainMaxLv": 8, )");
  Begin();
  BuildEfficiency track(Place(Store, {6, 0, 0}), BuildEfficiency::Main);
  EXPECT_EQ(track.g_BefireEffMaxLv(), 0);
  for (const float done : {0.f, 0.25f, 0.5f, 0.75f, 0.f, 0.2f, 0.4f, 1.f}) {
    EXPECT_FLOAT_EQ(track.StageDone(), done) << track.g_EfficientLv();
    track.UpEffLv();
  }
  EXPECT_EQ(track.TargetExtra().count, 2);
}

TEST_F(EfficiencyTest, AStepIsPaidUnlessTheBuildingIsTooLow) {
  AddRows("DMainWoodEfficientLv", R"({"Level": 0}, {"Level": 1, "UpLvMatID": 13, "UpLvMatNum": 5}, {"Level": 2},
    {"Level": 3})");
  std::string& levels = tables["DBuildingLevelInfo"];
  levels.replace(levels.find(R"("WareHouseCap": 50)"), 0, R"("MainMaxLv": 2, )");
  Begin();
  BuildingBase& store = Place(Store, {6, 0, 0});
  BuildEfficiency track(store, BuildEfficiency::Main);
  EXPECT_EQ(OrderUpgrade(track), Refusal::Goods);
  GlobalFunction::AddProp(StaticValue::GlobPropID, 7);
  EXPECT_EQ(OrderUpgrade(track), Refusal::None);
  EXPECT_EQ(GlobalFunction::GetProp(StaticValue::GlobPropID), 2);
  EXPECT_EQ(track.g_EfficientLv(), 2);
  EXPECT_EQ(OrderUpgrade(track), Refusal::First);
  store.m_BuildSave->m_MainEfficientLv = 3;
  EXPECT_EQ(OrderUpgrade(track), Refusal::Top);
}

} // namespace Orbek
