// The first island, played with the real content.
#include "engine/input/input.h"
#include "engine/nav/nav.h"
#include "engine/ui/canvas.h"
#include "engine/world/camera.h"
#include "engine/world/model.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/lighthouse.h"
#include "game/buildings/move_build_contral.h"
#include "game/buildings/put_building.h"
#include "game/combat/monster_controller.h"
#include "game/framework/raycast_mgr.h"
#include "game/map/fow_mgr.h"
#include "game/map/grid_map_mgr.h"
#include "game/map/map_res.h"
#include "game/map/map_view_mgr.h"
#include "game/map/wm_mgr.h"
#include "game/scene/gm_wall.h"
#include "game/scene/map_cw_mgr.h"
#include "game/state/cd_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/constants.h"
#include "game/ui/signs/building_signs.h"
#include "game/villagers/ai_mgr.h"
#include "tests/game/commands.h"

namespace Orbek {
namespace {

struct FirstIsland : GameTest {
  FirstIsland() {
    PlayerDataMgr::SetCurGuideRate(GuideStep::guideOver);
    game.Run(2s); // the first home stands
  }
  // The widget of this kind that floats somewhere, or null.
  template <class T> T* Floating() { return game.Showing<WorldUIPanel>()->template GetBelow<T>(); }
  BuildingBase& Order(int kind, vec3 at) {
    auto& all = BuildingMgr::Ins();
    all.CreatBuild(kind);
    all.m_CurrOperation->SetCreatPos(at);
    game.Run(0.1s);
    return *all.m_CurrOperation;
  }
  static constexpr int Hut = 1002, Food = 2;
};

TEST_F(FirstIsland, ABuildingIsPlacedByItsButtonsAndSaysWhatItLacks) {
  AIMgr::Ins().Object().SetActive(false); // and with it everybody who could help
  BuildingBase& hut = Order(Hut, {0.5f, 0, 0.5f});
  auto* buttons = Floating<WBuildCreatUI>();
  ASSERT_TRUE(buttons);
  EXPECT_FALSE(buttons->GetBuildBtn().interactable) << "the lighthouse stands there";
  game.Tap(buttons->GetBuildBtn().Object());
  EXPECT_FALSE(hut.m_BuildSave);

  hut.SetCreatPos({3, 0, 5});
  game.Run(0.1s);
  game.Tap(buttons->GetBuildBtn().Object());
  ASSERT_TRUE(hut.m_BuildSave) << "the press on the button gave the place up";
  game.Run(0.1s);
  EXPECT_FALSE(Floating<WBuildCreatUI>());
  const int wood = hut.m_CreatBuildMinorMats().begin()->second;
  EXPECT_EQ(Floating<WUI_CreatMatBar>()->m_Des->Get(), std::to_string(wood));
  game.Run(2.5s);
  EXPECT_FALSE(Floating<WUI_CreatMatBar>());
  EXPECT_TRUE(Floating<WUI_NotHaveBuildTip>()) << "nobody builds";

  hut.QuickCreatComplete();
  game.Run(0.1s);
  EXPECT_FALSE(Floating<WorldUIBase>());
  hut.m_BuildInfoBase->LeesenHP(100);
  EXPECT_EQ(Floating<WUI_BuildHPBar>()->m_BarDes->Get(), "300/400");
  hut.DestroyBuild();
  game.Run(0.1s);
  EXPECT_FALSE(Floating<WorldUIBase>()) << "a demolished building left something behind";
}

TEST_F(FirstIsland, EverythingStandsWhereItStood) {
  Order(Hut, {3, 0, 5});
  ASSERT_TRUE(BuildingMgr::Ins().Affirem());
  const auto places = [] {
    std::vector<std::tuple<int, float, float>> all;
    for (const auto& building : BuildingMgr::Ins().m_AllBuilds)
      all.push_back({building->g_BuildID(), building->Where().Position().x, building->Where().Position().z});
    return all;
  };
  const auto before = places();
  EXPECT_EQ(before.size(), 4u) << "lighthouse, boat, the first home and the new one";
  game.Restart();
  game.Run(2s);
  EXPECT_EQ(places(), before);
}

TEST_F(FirstIsland, AMovedBuildingStaysThere) {
  Commands(game, "lighthouse 3\nbuild LumberCamp -6,-5\ncomplete");
  const auto where = [] { return BuildingMgr::Ins().OfID(1003).at(0)->Where().Position(); };
  const vec3 before = where();
  Commands(game, "move -8,3\nwait 1");
  const vec3 moved = where();
  EXPECT_NE(moved, before);
  game.Restart();
  EXPECT_EQ(where(), moved);
}

TEST_F(FirstIsland, ATappedBasketPaysWhenItsLastFruitLands) {
  auto& finds = MapCWMgr::Ins();
  const int before = GlobalFunction::GetProp(Food);
  CDMgr::Set_CDReplace("guolanShowCD", 60);
  finds.SetGuoLan({3, 0, 6});
  const auto camera = Camera::Main();
  game.Tap(ScreenToCanvas(camera->ToScreen({3, .5f, 6})));
  EXPECT_FALSE(finds.guolan->Object().Active());
  EXPECT_EQ(GlobalFunction::GetProp(Food), before);
  game.Run(2s);
  const int paid = Const_DataGetter::Data().guolanMinNum;
  EXPECT_EQ(GlobalFunction::GetProp(Food), before + paid);
  finds.AddGuoLan();
  game.Restart(); // while they fly
  EXPECT_EQ(GlobalFunction::GetProp(Food), before + 2 * paid);
}

TEST_F(FirstIsland, OneFingerTapsOneThing) {
  Span listener;
  std::vector<std::string> taps;
  RaycastMgr::tapped.Listen(listener, [&](SceneObject& tapped) { taps.emplace_back(tapped.tag); });
  const BuildingBase& home = *BuildingMgr::Ins().OfID(Hut).front();
  const vec2 seen = Camera::Main()->ToScreen(home.Where().Position() + vec3(0, .8f, 0));
  CDMgr::Set_CDReplace("guolanShowCD", 60);
  MapCWMgr::Ins().SetGuoLan(home.Where().Position() + vec3(0, 0, 1.2f));
  Input& input = Use<Input>();
  input.Report(0, TouchPhase::Began, seen);
  game.Run(0.05s);
  input.Report(1, TouchPhase::Began, seen + vec2(80, 0)); // and the view is pinched
  game.Run(0.05s);
  input.Report(1, TouchPhase::Ended, seen + vec2(80, 0));
  game.Run(0.05s);
  input.Report(0, TouchPhase::Ended, seen);
  game.Run(0.05s);
  EXPECT_TRUE(taps.empty()) << "a finger that rests while another pinches taps nothing";

  game.Tap(ScreenToCanvas(Camera::Main()->ToScreen(MapCWMgr::Ins().guolan->Where().Position() + vec3(0, .4f, 0))));
  EXPECT_EQ(taps, std::vector<std::string>{"guolan"}) << "the hut behind the basket heard it, too";
}

TEST_F(FirstIsland, WhoeverWorksThereMovesWithTheBuilding) {
  constexpr int Canteen = 1019;
  BuildingBase& canteen = Order(Canteen, {3, 0, 6});
  auto& all = BuildingMgr::Ins();
  ASSERT_TRUE(all.Affirem());
  canteen.QuickCreatComplete();
  AIMgr::Ins().Settle();
  ASSERT_TRUE(AIMgr::Ins().GetMonkey(canteen));
  const AIFSMControl& cook = *canteen._MonkeyGarr.front();
  ASSERT_TRUE(game.RunUntil([&] { return !cook.aiMode_Obj->ActiveSelf(); })) << "he never went in";
  canteen.MoveBuild();
  all.m_MoveBuildContral->SetMovePos({-5, 0, 0});
  ASSERT_TRUE(all.Affirem());
  EXPECT_LT(glm::distance(cook.Where().Position(), canteen.Where().Position()), 4);
}

TEST_F(FirstIsland, AChestHoldsWhatThePlayerHasLeastOf) {
  AyDataInfo& saved = GMData::Data();
  auto& finds = MapCWMgr::Ins();
  saved.mRes_Id = {};
  finds.SetAdvBox({3, 0, 6});
  EXPECT_FALSE(finds.AdvBox_->Object().Active()) << "nothing can be in it";
  saved.mRes_Id = {Food};
  saved.mBasicItems_total.Set(Food, 11);
  finds.SetAdvBox({3, 0, 6});
  EXPECT_FALSE(finds.AdvBox_->Object().Active()) << "enough food";
  saved.mBasicItems_total.Set(Food, 10);
  finds.SetAdvBox({3, 0, 6});
  EXPECT_TRUE(finds.AdvBox_->Object().Active());
  EXPECT_EQ(saved.advBoxData.res_id, Food);
  EXPECT_GE(saved.advBoxData.res_Num, 30);
}

TEST_F(FirstIsland, AChestLiesBeforeTheRockThatWasStruck) {
  WildMine* rock = WMMgr::Ins().GetWildMine(WildMinesType::_stone, vec3(0));
  ASSERT_TRUE(rock);
  CDMgr::Set_CDReplace("guolanCd", 100);
  GlobalFunction::AddProp(StaticValue::WoodPropID, 10);
  WMMgr::OnStroke(*rock);
  const vec3 chest = MapCWMgr::Ins().AdvBox_->Where().Position();
  EXPECT_TRUE(MapCWMgr::Ins().AdvBox_->Object().Active());
  EXPECT_GT(chest.z, rock->Where().Position().z + 0.7f);
  EXPECT_FALSE(EditorMapMgr::Ins().GetMapRes(chest));
}

TEST_F(FirstIsland, AChestNeverLiesInABuildingOrUnderClouds) {
  Commands(game, "lighthouse 3\nwait 1");
  CDMgr::Set_CDReplace("guolanCd", 1000);
  GlobalFunction::AddProp(StaticValue::WoodPropID, 10);
  SceneObject& chest = MapCWMgr::Ins().AdvBox_->Object();
  const auto strike = [&](WildMine& tree) {
    for (const char* pause : {"adv_eff_1_other", "adv_Burial_1_other"}) CDMgr::Set_CDReplace(pause, 0);
    chest.SetActive(false);
    WMMgr::OnStroke(tree);
    if (!chest.Active()) return false; // there is no place for one
    const vec3 place = chest.transform.Position();
    EXPECT_TRUE(MapViewMgr::Ins().IsClear(place));
    EXPECT_FALSE(GridMapMgr::Ins().GetMapGrid(place)->g_isOccupy());
    return true;
  };
  int huts = 0;
  for (const auto& tree : std::vector(WMMgr::Ins().Of(WildMinesType::_wood))) {
    if (!strike(*tree)) continue;
    BuildingMgr::Ins().CreatBuild(Hut);
    BuildingMgr::Ins().m_CurrOperation->SetCreatPos(chest.transform.Position());
    if (!BuildingMgr::Ins().Affirem()) continue;
    ++huts;
    strike(*tree);
  }
  EXPECT_GT(huts, 0);
}

TEST_F(FirstIsland, ABasketNeverLiesUnderClouds) {
  SceneObject& basket = MapCWMgr::Ins().guolan->Object();
  int baskets = 0;
  for (const auto& tree : std::vector(WMMgr::Ins().Of(WildMinesType::_wood))) {
    for (const char* pause : {"guolanCd", "guolanShowCD"}) CDMgr::Set_CDReplace(pause, 0);
    basket.SetActive(false);
    WMMgr::OnUsedUp(*tree);
    if (!basket.Active()) continue;
    ++baskets;
    EXPECT_TRUE(MapViewMgr::Ins().IsClear(basket.transform.Position()));
  }
  EXPECT_GT(baskets, 0);
}

TEST_F(FirstIsland, TheGateBreaksWithItsLastHitPointAndIsMendedAfterTheRaid) {
  GMWall& wall = GMWall::Ins();
  wall.InvasionIsStart();
  EXPECT_FALSE(wall.OpenCloseFoors.Get());
  EXPECT_FALSE(wall.Injured(wall.allHp - 1));
  EXPECT_EQ(wall.gateHp, 1);
  EXPECT_TRUE(wall.Injured(1));
  EXPECT_TRUE(wall.Injured(5)) << "it is broken already";
  EXPECT_EQ(wall.gateHp, 0);
  EXPECT_TRUE(wall.OpenCloseFoors.Get());
  EXPECT_FALSE(MonsterController::Ins().doorIsHaveHp);
  wall.InvasionIsComplete();
  EXPECT_EQ(wall.gateHp, wall.allHp);
}

TEST_F(FirstIsland, TheWallGrowsWithTheLighthouse) {
  GMWall& wall = GMWall::Ins();
  // Degrees by which the doors of the shown gate stand open.
  const auto opening = [&] {
    const Model& gate = *wall.Wall[size_t(wall.dataId()) - 1]->GetBelow<Model>();
    return glm::degrees(std::acos(gate.PartMatrix(gate.FindPart("door.L"))[0].x));
  };
  EXPECT_GT(opening(), 45) << "it is day";
  const MapGrid& beyond = *GridMapMgr::Ins().GetMapGrid(vec3(-11.5f, 0, -2.5f));
  EXPECT_FALSE(beyond.m_IsCanCreat);
  const int hp = wall.allHp;
  wall.Injured(10);
  wall.SetShowWall(Hut, 5);
  EXPECT_EQ(wall.gateHp, hp - 10) << "a hut is nothing to the wall";
  wall.SetShowWall(1001, 2);
  EXPECT_EQ(wall.dataId(), 2);
  EXPECT_GT(wall.gateHp, hp);
  EXPECT_TRUE(wall.Wall[1]->Active());
  EXPECT_FALSE(wall.Wall[0]->Active());
  EXPECT_TRUE(beyond.m_IsCanCreat);
  game.Run(2s);
  EXPECT_GT(opening(), 45) << "the new gate knows the time, too";
}

TEST_F(FirstIsland, NobodyLosesItUnderTheClouds) {
  const auto camera = Camera::Main();
  const vec2 middle = Use<Input>().ScreenSize() / 2.f;
  for (vec2 way : {vec2(0, 400), vec2(300, 0), vec2(0, -400), vec2(-300, 0)}) {
    for (int swipe = 0; swipe < 5; ++swipe) {
      Use<Input>().Report(0, TouchPhase::Began, middle - way);
      for (float step : {-.5f, 0.f, .5f, 1.f}) {
        game.Run(0.02s);
        Use<Input>().Report(0, TouchPhase::Moved, middle + way * step);
      }
      game.Run(0.02s);
      Use<Input>().Report(0, TouchPhase::Ended, middle + way);
      game.Run(0.5s);
    }
    const vec3 seen = camera->ToGround(middle).value();
    EXPECT_LT(std::max(std::abs(seen.x), std::abs(seen.z)), 13) << "after swipes by " << way.x << ", " << way.y;
  }
}

TEST_F(FirstIsland, TheFirstHomeLiesInTheLightByNight) {
  const auto light = FOWMgr::Ins().Get<Darkness>()->OwnMaterial().GetPicture("_MainTex");
  const vec3 home = BuildingMgr::Ins().m_TableIDToBuild[Hut].front()->Where().Position();
  EXPECT_GT(light->At(ivec2(home.x * 8, home.z * 8) + FOWMgr::textureSize / 2).r, 0.99f);
}

TEST_F(FirstIsland, TheFireWantsMoreWoodTheDarkerItIs) {
  const auto wood = [](bool day, float left) {
    GMData::Data().mDayData = {day, left, 1};
    return BuildingMgr::Ins().m_LightHouseBuildInfo->g_NeedMaxMatNum();
  };
  const int day = wood(true, 100), dusk = wood(true, 30), night = wood(false, 100), dawn = wood(false, 10);
  EXPECT_LT(day, dusk);
  EXPECT_LT(dusk, night);
  EXPECT_LT(dawn, night);
}

TEST_F(FirstIsland, TheFireBurnsSmallWhileItLacksWoodAndFlaresUpWithTheLastLoad) {
  LightHouseBuild& fire = *BuildingMgr::Ins().m_LightHouseBuildInfo;
  int flares = 0;
  fire.m_OnFlare.Listen(fire, [&] { ++flares; });
  EXPECT_EQ(fire.g_FireStateType(), FireStateType::BigFire);
  GMData::Data().mDayData = {false, 90, 1};
  game.Run(1s);
  EXPECT_GT(fire.g_NeedMatNum(), 0);
  EXPECT_EQ(fire.g_FireStateType(), FireStateType::BigFire) << "what is in it burns on for a while";
  game.Run(60s);
  EXPECT_EQ(fire.g_FireStateType(), FireStateType::MinFire);
  EXPECT_TRUE(Floating<WUI_FireTip>());
  EXPECT_TRUE(LightHouseBuild::WantsWorkers(fire.g_BuildingBase()));
  const int lacks = fire.g_NeedMatNum();
  EXPECT_FLOAT_EQ(GlobalFunction::GetPropTotalCost(fire.g_NeedMatID()), float(lacks));
  fire.AddMat(lacks - 1);
  EXPECT_EQ(flares, 0);
  fire.AddMat(3);
  EXPECT_EQ(flares, 1);
  game.Run(0.1s);
  EXPECT_EQ(fire.g_FireStateType(), FireStateType::BigFire);
  EXPECT_FALSE(Floating<WUI_FireTip>());
  EXPECT_FALSE(LightHouseBuild::WantsWorkers(fire.g_BuildingBase()));
  EXPECT_FLOAT_EQ(GlobalFunction::GetPropTotalCost(fire.g_NeedMatID()), 0) << "it takes no more than it wants";

  BuildingMgr::Ins().m_LightHouseBuild->UpLevelBuild();
  BuildingMgr::Ins().m_LightHouseBuild->QuickCreatComplete();
  EXPECT_EQ(fire.g_FireStateType(), FireStateType::MinFire) << "a new bowl wants to be filled";
}

TEST_F(FirstIsland, AnimalsRoamOutsideTheWallAndComeBack) {
  auto& roaming = AIMgr::Ins()._animals[AnimalType::Ship];
  game.Run(60s);
  ASSERT_GE(roaming.size(), 2u);
  EXPECT_TRUE(game.RunUntil([&] { // now and then one takes the way through the village
    return std::ranges::all_of(
        roaming, [](auto& animal) { return GMWall::Ins().cur_Quadrangle.IsWallInside(animal->Where().Position()); });
  }));
  Animal* first = GlobalFunction::GetAnimals(vec3(0));
  AIFSMControl& hunter = *AIMgr::Ins()._AllAI.at(0);
  hunter.LockAnimal = first;
  hunter.Wish(FSMStateType::GoHunting);
  EXPECT_NE(GlobalFunction::GetAnimals(vec3(0)), first) << "two hunters, one prey";
  GMWall::Ins().CreateAnimal(vec3(0, 0, -12)); // a villager: he won't come back
  const size_t counted = roaming.size() - 2;
  first->Death();
  game.Restart();
  game.Run(8s);
  EXPECT_EQ(AIMgr::Ins()._animals[AnimalType::Ship].size(), counted);
}

TEST(GameHelpers, TimesAsText) {
  const auto all = [](int seconds) {
    return std::array{GameHelpers::GetTimeStr(seconds), GameHelpers::GetTimeStr_00_00_00(seconds),
                      GameHelpers::TimeToString(seconds)};
  };
  const auto texts = [](const char* a, const char* b, const char* c) { return std::array<std::string, 3>{a, b, c}; };
  EXPECT_EQ(all(59), texts("00:59", "00:59", "00:59"));
  EXPECT_EQ(all(3599), texts("59:59", "59:59", "59:59"));
  EXPECT_EQ(all(3659), texts("60:59", "01:00:59", "60:59"));
  EXPECT_EQ(all(3725), texts("62:05", "01:02:05", "01:02:05"));
}

} // namespace
} // namespace Orbek
