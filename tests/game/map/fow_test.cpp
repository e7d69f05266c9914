// How far lights drive the darkness back.
#include "game/buildings/move_build_contral.h"
#include "game/map/fow_mgr.h"
#include "game/state/day_clock.h"
#include "tests/game/island.h"

namespace Orbek {
namespace {

// Tests the darkness over the island by reading the texture that its material draws with. Clear
// turns a point on the ground into a texel, and a red value above a half counts as lit. One test
// places, moves and destroys a tower and looks again after each step; the other turns the day over
// and follows the opacity.
struct FowTest : Island {
  bool Clear(vec2 at) {
    const auto picture = FOWMgr::Ins().Get<Darkness>()->OwnMaterial().GetPicture("_MainTex");
    // Eight texels go to one unit, counted from the middle of the texture, so {9, 9} reads 72
    // texels off centre both ways.
    return picture->At(ivec2(at * 8.f) + FOWMgr::textureSize / 2).r > 0.5f;
  }
};

TEST_F(FowTest, TheDarknessFollowsTheTowers) {
  AddRows("DBuildingInfo", R"({"ID": 1012, "BuildFunction": 12, "Xnum": 1, "Znum": 1, "PreName": "Plain"})");
  AddRows("DBuildingLevelInfo", R"({"BuildID": 1012, "Level": 1, "BuildLabor": 5, "BuildHP": 9})");
  tables["DefenseTower"] = R"([{"id": 1012, "Level": 1, "illuminateRange": 16}])";
  Begin();
  FOWMgr::Ins().OnInit();
  EXPECT_TRUE(Clear({0, 0})) << "the lighthouse";
  EXPECT_FALSE(Clear({9, 9}));

  BuildingBase& tower = Place(1012, {9, 0, 9});
  EXPECT_TRUE(Clear({9, 9}));
  tower.MoveBuild();
  BuildingMgr::Ins().m_MoveBuildContral->SetMovePos({-9, 0, 9});
  ASSERT_TRUE(BuildingMgr::Ins().Affirem());
  EXPECT_FALSE(Clear({9, 9}));
  EXPECT_TRUE(Clear({-9, 9}));
  tower.DestroyBuild();
  EXPECT_FALSE(Clear({-9, 9}));
}

TEST_F(FowTest, ItComesAtNightfallAndGoesAtDawn) {
  tables["AppConst"] = R"({"NightFactor": 0.85})";
  Begin();
  FOWMgr& darkness = FOWMgr::Ins();
  GMData::Data().mDayData.isDayOrNight = true;
  darkness.OnInit();
  Run(1);
  EXPECT_EQ(darkness.UnexploredAlpha(), 0);
  DayClock::turned(false);
  Run(6);
  EXPECT_FLOAT_EQ(darkness.UnexploredAlpha(), .85f);
  DayClock::turned(true);
  Run(2);
  EXPECT_EQ(darkness.UnexploredAlpha(), 0);
}

} // namespace
} // namespace Orbek
