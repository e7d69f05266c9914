// Where buildings may stand, and what the saved game keeps of them.
#include "engine/input/input.h"
#include "engine/world/camera.h"
#include "engine/world/touch_camera.h"
#include "game/buildings/lighthouse.h"
#include "game/buildings/move_build_contral.h"
#include "game/framework/raycast_mgr.h"
#include "tests/game/island.h"

namespace Orbek {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Positions are in world units and cells are counted from a corner: cell = position + 20 on both
// axes, so the lighthouse in the middle stands on cell 20, 20.
struct BuildingMgrTest : Island {
  BuildingMgr& all() { return BuildingMgr::Ins(); }
  static vec2 At(const BuildingBase& building) {
    const vec3 at = building.Where().Position();
    return {at.x, at.z};
  }
};

TEST_F(BuildingMgrTest, TheLighthouseAndTheBoatStandFromTheStart) {
  Begin();
  EXPECT_EQ(all().m_AllBuilds.size(), 2u);
  const S_Build& lighthouse = *all().m_LightHouseBuild->m_BuildSave;
  EXPECT_TRUE(lighthouse.m_BuildComplete);
  EXPECT_EQ(lighthouse.m_CurrHP, 1000);
  EXPECT_EQ(lighthouse.m_FullMatNumForFire, 10);
  EXPECT_TRUE(Cell(20, 20).g_isOccupy());
  EXPECT_TRUE(Cell(20, 30).m_IsCanCreat);
  EXPECT_TRUE(Cell(35, 20).g_isOccupy()) << "the boat lies in the water";
}

TEST_F(BuildingMgrTest, ANewBuildingGetsTheNearestFreePlace) {
  Begin();
  all().CreatBuild(Hut);
  // Nothing is saved as placed yet: the building is only the current operation until Affirem
  // accepts it or Cancle drops it.
  EXPECT_EQ(At(*all().m_CurrOperation), vec2(-2, 4)) << "a lane away from the lighthouse, the smaller x first";
  EXPECT_TRUE(all().g_IsSelectPattern());
  EXPECT_TRUE(all().Affirem());
  EXPECT_FALSE(all().g_IsSelectPattern());
  // A refused order returns null but leaves its building in hand. That is why Affirem can be asked
  // again, and why Cancle has to follow before the next order.
  EXPECT_FALSE(Order(Hut, {-2, 0, 4})) << "taken";
  EXPECT_FALSE(all().Affirem());
  all().Cancle();
  EXPECT_EQ(all().GetBuildNum(Hut), 1);
  EXPECT_FALSE(Order(Jetty, {15, 0, -6})) << "only water";
  all().Cancle();
  EXPECT_TRUE(Order(Jetty, {13, 0, -6})) << "touches the shore";
  EXPECT_FALSE(all().HaveBuildPos(45, 45, MapGridType::Ground));
}

TEST_F(BuildingMgrTest, TheGuideHasPlacesOfItsOwnWhileTheyAreFree) {
  // Both rows name the same cells, so the second hut finds its place taken by the first.
  tables["DBuildCreatSetting"] = R"([
    {"ID": 1, "BuildID": 1002, "BuildNum": 1, "OccupyGrid": ["10_10", "10_11", "11_10", "11_11"]},
    {"ID": 2, "BuildID": 1002, "BuildNum": 2, "OccupyGrid": ["10_10", "10_11", "11_10", "11_11"]}])";
  Begin();
  all().CreatBuild(Hut);
  // The highest cell, 11_11, less 20 on both axes.
  EXPECT_EQ(At(*all().m_CurrOperation), vec2(-9, -9));
  EXPECT_TRUE(all().Affirem());
  all().CreatBuild(Hut);
  EXPECT_EQ(At(*all().m_CurrOperation), vec2(-2, 4)) << "taken: the player may choose";
}

TEST_F(BuildingMgrTest, FurtherCopiesCostMore) {
  // The factors go by the number of the copy: 1 for the first hut, 1.25 for the second.
  tables["DBuildCreatCost"] = R"([{"ID": 1002, "CreatCost": [1, 1.25]}])";
  Begin();
  Place(Hut, {6, 0, 0});
  BuildingBase& second = *Order(Hut, {-6, 0, 0});
  EXPECT_EQ(second.m_CreatBuildMinorMats().Get(Wood), 13);
  Reload();
  // The order in the list survives the reload, so the second hut is still at index 1.
  EXPECT_EQ(all().OfID(Hut)[1]->m_CreatBuildMinorMats().Get(Wood), 13) << "the price was fixed with the place";
}

TEST_F(BuildingMgrTest, ANewBuildingGetsHandsBeforeAnyUpgrade) {
  Begin();
  BuildingBase& old = Place(Hut, {6, 0, 0});
  old.UpLevelBuild();
  // The choice of who needs hands isn't made at once, so the test lets some time pass before it
  // asks.
  Run(0.6);
  EXPECT_EQ(all().IsHaveNeedBuild().second, &old);
  const auto* site = Order(Store, {-7, 0, 4});
  Run(0.6);
  // The upgrade was there first, yet the new site goes ahead of it.
  EXPECT_EQ(all().IsHaveNeedBuild().second, site);
}

TEST_F(BuildingMgrTest, BuildingsComeBackToTheirCells) {
  Begin();
  Place(Store, {6, 0, 0}); // the first takes no wood
  Order(Store, {-7, 0, 4})->FillMats(Wood, 3);
  // Copied as plain numbers, because Reload replaces the buildings and references to them would
  // dangle.
  const vec2 first = At(*all().OfID(Store)[0]), store = At(*all().OfID(Store)[1]);
  Reload();
  // The lighthouse, the boat and the two stores.
  ASSERT_EQ(all().m_AllBuilds.size(), 4u);
  EXPECT_EQ(At(*all().OfID(Store)[0]), first);
  EXPECT_EQ(At(*all().OfID(Store)[1]), store);
  EXPECT_EQ(all().OfID(Store)[1]->m_CurrFillMats().Get(Wood), 3);
  Run(0.1);
  EXPECT_TRUE(GridMapMgr::Ins().GetMapGrid(vec3(first.x, 0, first.y))->g_isOccupy());
  EXPECT_EQ(all().OfID(Store)[1]->g_AllOccupys().size(), 9u);
}

TEST_F(BuildingMgrTest, ABuildingOfAnUnknownKindStaysInTheSave) {
  Begin();
  // No table has a row for this number. The building can't be raised after the reload, so only the
  // lighthouse and the boat stand, but its entry must outlive that.
  Place(Hut, {6, 0, 0}).m_BuildSave->m_BuildID = 4711;
  Reload();
  EXPECT_EQ(all().m_AllBuilds.size(), 2u);
  EXPECT_EQ(BuildingMgr::m_BuildSaveDic().size(), 3u);
}

TEST_F(BuildingMgrTest, FreedIdsAreUsedAgain) {
  Begin();
  Place(Hut, {6, 0, 0});
  Place(Hut, {6, 0, 4});
  Place(Hut, {6, 0, -4});
  all().OfID(Hut)[1]->DestroyBuild();
  // The new hut gets the number of the middle one, not the next after the last.
  EXPECT_EQ(Place(Hut, {-6, 0, 0}).g_OnlyID(), 1000002);
}

TEST_F(BuildingMgrTest, MovingKeepsTheOldCellsUntilThereAreNewOnes) {
  Begin();
  BuildingBase& hut = Place(Hut, {6, 0, 0});
  Place(Hut, {6, 0, 6});
  hut.MoveBuild();
  all().m_MoveBuildContral->SetMovePos({6, 0, 6});
  // The target belongs to the other hut. The move stays open after the refusal, and only Cancle
  // ends it.
  EXPECT_FALSE(all().Affirem());
  all().Cancle();
  // x 6 and z 0 are cell 26, 20, which the hut has held all along.
  EXPECT_TRUE(Cell(26, 20).g_isOccupy());

  hut.MoveBuild();
  all().m_MoveBuildContral->SetMovePos({-6, 0, 6});
  EXPECT_TRUE(all().Affirem());
  EXPECT_EQ(At(hut), vec2(-6, 6));
  // The saved position has to move along, or the hut would be back in its old place after a
  // reload.
  EXPECT_EQ(hut.m_BuildSave->m_CreatPosX, -6);
  EXPECT_FALSE(Cell(26, 20).g_isOccupy());
  EXPECT_TRUE(Cell(14, 26).g_isOccupy());
}

// Adds a camera and real touches to the island. The tests call Look after Begin and then touch
// places given in world units; the buildings opened by a tap are gathered in the list.
struct FingerTest : BuildingMgrTest {
  std::vector<BuildingBase*> opened;
  void Look() { // straight down on the island
    SceneObject& eye = Make("Eye");
    eye.transform.SetPosition({0, 40, 0});
    eye.transform.SetEuler({90, 180, 0});
    eye.Add<Camera>();
    eye.Add<RaycastMgr>();
    BuildingMgr::OnBuildOpen.Listen(*island, [this](BuildingBase& building) { opened.push_back(&building); });
  }
  // Turns the place into a screen point through the current camera, then shifts it by "beside",
  // which is in pixels. One frame runs for each touch. The camera must stand still during a
  // gesture, or equal places would give different points.
  void Touch(TouchPhase phase, vec3 at, vec2 beside = vec2(0)) {
    Use<Input>().Report(1, phase, vec2(Camera::Main()->ToScreen(at)) + beside);
    world.Frame(1 / 60.);
  }
};

TEST_F(FingerTest, ATapOpensABuildingAndADragDoesNot) {
  Begin();
  BuildingBase& hut = Place(Hut, {6, 0, 0});
  Look();
  Touch(TouchPhase::Began, {6, 0, 0});
  // 9 pixels off on each axis is still a tap; the 30 below make a drag.
  Touch(TouchPhase::Ended, {6, 0, 0}, {9, 9});
  EXPECT_THAT(opened, ElementsAre(&hut));
  Run(1); // the camera glides there
  Touch(TouchPhase::Began, {6, 0, 0});
  Touch(TouchPhase::Ended, {6, 0, 0}, {30, 0});
  EXPECT_EQ(opened.size(), 1u);
}

TEST_F(FingerTest, ANewBuildingFollowsTheFinger) {
  Begin();
  all().CreatBuild(Hut);
  Run(1); // the camera that there will be shall stand still
  Look();
  const Ref<BuildingBase> hut = all().m_CurrOperation;
  // Puts the hut where the finger will come down, as only a press on the building itself takes
  // hold of it.
  hut->SetCreatPos({3, 0, 3});
  Touch(TouchPhase::Began, {3, 0, 3});
  Touch(TouchPhase::Moved, {5, 0, 3});
  EXPECT_EQ(At(*hut), vec2(5, 3));
  Touch(TouchPhase::Moved, {14, 0, 3}); // the boat's water is building ground, too
  // The hut follows onto the water so that the player sees it there, but a hut needs ground and
  // the place is refused.
  EXPECT_EQ(At(*hut), vec2(14, 3));
  EXPECT_FALSE(all().Affirem());
  Touch(TouchPhase::Moved, {18, 0, 3}); // here nobody may build
  // Off the building cells the hut stays at its last place instead of following.
  EXPECT_EQ(At(*hut), vec2(14, 3));
  Touch(TouchPhase::Moved, {4, 0, 5});
  Touch(TouchPhase::Ended, {4, 0, 5});
  Touch(TouchPhase::Began, {-5, 0, 5}); // beside it
  Touch(TouchPhase::Moved, {-4, 0, 5});
  // The press missed the hut, so the move after it must not carry it along.
  EXPECT_EQ(At(*hut), vec2(4, 5));
  EXPECT_TRUE(all().Affirem());
  // While a building is being placed, touching it must not open it.
  EXPECT_THAT(opened, IsEmpty());
}

TEST_F(FingerTest, ADemolishedBuildingLetsGoOfTheCamera) {
  Begin();
  BuildingBase& hut = Place(Hut, {6, 0, 0});
  Run(1); // the camera that there will be shall stand still
  Look();
  auto& touch = Camera::Main()->Object().Add<TouchCamera>();
  touch.SetEnabled(false); // it only tells whether it may move
  hut.MoveBuild();
  Touch(TouchPhase::Began, {6, 0, 0});
  Touch(TouchPhase::Moved, {5, 0, 0});
  // Holding the hut keeps the camera from moving with the finger.
  ASSERT_TRUE(touch.Dragging());
  // Destroyed in the middle of the drag, so no Ended will reach it. It must clear the flag itself,
  // or the camera would stay locked, and the operation must end with it.
  hut.DestroyBuild();
  Run(0.1);
  EXPECT_FALSE(touch.Dragging());
  EXPECT_FALSE(all().g_IsSelectPattern());
}

TEST_F(BuildingMgrTest, AChapterBeginsWithItsBuildingsOnce) {
  tables["DBuildCreatSetting"] =
      R"([{"ID": 1, "BuildID": 1002, "BuildNum": 1, "IsCreat": 1, "OccupyGrid": ["12_12", "12_13", "13_12", "13_13"]}])";
  Begin();
  all().OnAIInitComplete();
  ASSERT_EQ(all().GetBuildNum(Hut), 1);
  EXPECT_TRUE(all().OfID(Hut)[0]->m_BuildComplete());
  EXPECT_TRUE(Cell(13, 13).g_isOccupy());
  Reload();
  // Called again as at each start. The hut is already in the save, so a second one must not
  // appear.
  all().OnAIInitComplete();
  EXPECT_EQ(all().GetBuildNum(Hut), 1);
}

TEST_F(BuildingMgrTest, FarFromABonfireBuildingsFreeze) {
  AddRows("DBuildingInfo", R"({"ID": 1033, "BuildFunction": 33, "Xnum": 1, "Znum": 1, "PreName": "Plain"},
      {"ID": 1030, "BuildFunction": 6, "Xnum": 1, "Znum": 1, "PreName": "Plain", "FrozenTime": 1})");
  AddRows("DBuildingLevelInfo", R"({"BuildID": 1033, "Level": 1, "SafetyDistance": 5, "BuildHP": 9},
      {"BuildID": 1030, "Level": 1, "BuildHP": 9})");
  // The chapter and the end of the guide are set before Begin, so that the island starts with
  // them.
  PlayerDataMgr::data->moduleRequest.curChapterID = 2;
  PlayerDataMgr::SetCurGuideRate(GuideStep::guideOver);
  Begin();
  const auto& hall = *Place(1030, {6, 0, 0}).m_BuildInfoBase;
  Run(0.1);
  EXPECT_FALSE(hall.g_isFrozen()) << "no bonfire, no frost";
  // 3 units from the hall and so within the safety distance of 5, but not lit yet. A bonfire that
  // doesn't burn is enough to bring the frost.
  BuildingBase& fire = Place(1033, {9, 0, 0});
  Run(0.1);
  EXPECT_TRUE(hall.g_isFrozen());
  // Lights the fire: the coal data is created first and then marked.
  fire.m_BuildSave->m_CoalData.emplace().m_IsCreat = true;
  Run(0.1);
  EXPECT_FALSE(hall.g_isFrozen());
  fire.DestroyBuild();
  Run(0.1);
  // Unlike at the beginning, having no bonfire now means frost.
  EXPECT_TRUE(hall.g_isFrozen()) << "the last fire is gone";
}

TEST_F(BuildingMgrTest, TheTablesAreIndexed) {
  // The lists are flat pairs of id and number. An id that comes twice is added up, so 5, 10, 5, 3
  // gives 13 of 5. Zeros are padding: 5, 0, 10 still gives 10 of 5.
  tables["DBuildingLevelInfo"] = R"([
    {"BuildID": 1023, "Level": 1, "unlockBuildIdNum": [1002, 1]},
    {"BuildID": 1023, "Level": 2, "unlockBuildIdNum": [1002, 2, 1003, 1]},
    {"BuildID": 1002, "Level": 1, "MainConsume": [5, 10, 0, 0], "MinorConsume": [5, 10, 5, 3]},
    {"BuildID": 1002, "Level": 2, "MainConsume": [5, 0, 10], "MinorConsume": [1, 1]}])";
  tables["DBuildCreatSetting"] = R"([{"ID": 9, "BuildID": 1002, "BuildNum": 1, "OccupyGrid": ["12_30", "0", "7"]}])";
  // Called directly, as the index needs only the tables and no island.
  CatcheTable::Init();
  EXPECT_EQ(CatcheTable::GetBuildMainMats(1002, 1).Get(5), 10);
  EXPECT_EQ(CatcheTable::GetBuildMinorMats(1002, 1).Get(5), 13);
  EXPECT_EQ(CatcheTable::GetBuildMainMats(1002, 2).Get(5), 10);
  EXPECT_EQ(CatcheTable::BuildMaxLv(1002), 2);
  // The first level that unlocks 1002, although level 2 names it again.
  EXPECT_EQ(CatcheTable::m_UnlockBuildLvData.Get(1002), 1);
  // Level 2 replaces the number of level 1 and isn't added to it, which would make 3.
  EXPECT_EQ(CatcheTable::GetUnlockBuild(2).Get(1002), 2);
  // The lone "0" is dropped, and "7" without a second part gets 0 for it.
  EXPECT_THAT(CatcheTable::m_BuildCreatSetData[1002][1], ElementsAre(GridIndexData{12, 30}, GridIndexData{7, 0}));
  EXPECT_THAT(Stores::keptInStores, ElementsAre(Wood));
}

} // namespace
} // namespace Orbek
