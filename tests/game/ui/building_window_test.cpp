// What a player does in the window of a building, in the real game.
#include "engine/core/format.h"
#include "engine/ui/canvas.h"
#include "engine/world/camera.h"
#include "game/buildings/building_mgr.h"
#include "game/combat/defense_tower.h"
#include "game/framework/camera_moves.h"
#include "game/map/grid_map_mgr.h"
#include "game/map/wm_mgr.h"
#include "game/production/canteen.h"
#include "game/rewards/adv_control.h"
#include "game/state/game_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/static_value.h"
#include "game/tables/technology_tables.h"
#include "game/ui/buildings/building_value.h"
#include "game/ui/buildings/building_window.h"
#include "game/ui/buildings/demolish.h"
#include "game/ui/buildings/finish_now.h"
#include "game/ui/buildings/next_level.h"
#include "game/ui/price.h"
#include "game/ui/raid/range_ring.h"
#include "game/ui/signs/ware_house_select.h"
#include "game/villagers/ai_mgr.h"
#include "tests/game/commands.h"
#include "tests/game/game_test.h"

namespace Orbek {
namespace {

// Buildings are made by the manager's own calls and opened by a tap. What the player sees is then
// read from the elements of the window, each under an address such as "HomeBuild/m_BuildName".
struct BuildingWindowTest : GameTest {
  // Goes the whole way of a new building: CreatBuild makes the site and leaves it in
  // m_CurrOperation, Affirem settles its place, and QuickCreatComplete ends the work without
  // waiting. The site is taken before Affirem, so that it doesn't matter what that leaves in
  // m_CurrOperation. The reference holds as long as the building stands.
  BuildingBase& Build(int kind) {
    auto& all = BuildingMgr::Ins();
    all.CreatBuild(kind);
    const Ref<BuildingBase> building = all.m_CurrOperation;
    EXPECT_TRUE(all.Affirem());
    building->QuickCreatComplete();
    game.Run(0.1s);
    return *building;
  }
  // The second that runs here gives the window time to come in, so that places and texts can be
  // read right after the call.
  void Open(BuildingBase& building) {
    building.OnPlayerLickBuild();
    game.Run(1s);
  }
  SceneObject* Seen(const std::string& address) { return UIMgr::Ins().Element(address); }
  // An element that is missing or has no text gives "not there", so a check fails with a readable
  // message and doesn't follow a null pointer.
  std::string Text(const std::string& address) {
    SceneObject* element = Seen(address);
    auto* text = element ? element->Get<ember::Text>() : nullptr;
    return text ? text->Get() : "not there";
  }
};

TEST_F(BuildingWindowTest, AnotherTappedBuildingTakesThePlaceOfTheFirst) {
  // The two kinds have different windows, HomeBuild and UIWareHouse, so that one can be seen to go
  // as the other comes.
  BuildingBase &hut = Build(StaticValue::m_HomeBuildID), &camp = Build(StaticValue::m_WoodBuildID);
  Open(hut);
  EXPECT_TRUE(UIMgr::Ins().IsOpen("HomeBuild"));
  Open(camp);
  EXPECT_FALSE(UIMgr::Ins().IsOpen("HomeBuild"));
  EXPECT_THAT(Text("UIWareHouse/m_BuildName"), testing::StartsWith("Lumber camp"));
  camp.m_BuildInfoBase->SetCurrHP(0); // it burns: nothing can be done there
  game.Run(0.1s);
  EXPECT_FALSE(UIMgr::Ins().IsOpen("UIWareHouse"));
}

TEST_F(BuildingWindowTest, ItClosesAtOnePlaceForAllBuildings) {
  // In pixels of the screen, since the windows are laid out differently and only the place under
  // the finger has to agree.
  const auto place = [&](const std::string& window) {
    const SceneObject* close = Seen(window + "/m_CloseBtn");
    return close ? ToScreen(*Rect::Of(*close), close->transform.Position()) : vec2(-1);
  };
  Open(Build(StaticValue::m_HomeBuildID));
  const vec2 first = place("HomeBuild");
  Open(Build(StaticValue::m_WoodBuildID));
  EXPECT_NEAR(glm::distance(place("UIWareHouse"), first), 0, 0.5f);
  // This one is confirmed but not completed: a site that is still being built has a third window,
  // UICreatAndMats, and its cross has to be at the same place.
  BuildingMgr::Ins().CreatBuild(StaticValue::m_StoneBuildID);
  const Ref<BuildingBase> site = BuildingMgr::Ins().m_CurrOperation;
  ASSERT_TRUE(BuildingMgr::Ins().Affirem());
  Open(*site);
  EXPECT_NEAR(glm::distance(place("UICreatAndMats"), first), 0, 0.5f);
}

// Ten seconds before the first raid the guide stops the game and asks for a guard.
TEST_F(BuildingWindowTest, ItOpensWhileTimeStandsStill) {
  BuildingBase& tower = Build(1012);
  const Owner guide;
  // The world's clock stands from here on, while Open still runs the game for a second. A window
  // that slid in by the world's clock would stay where it starts.
  World::Get().clock.Pause(guide);
  Open(tower);
  const SceneObject* add = Seen("DefebseTowerPanel/m_AddPeopleBtn");
  ASSERT_TRUE(add);
  // On the screen y grows upwards from the lower edge, so a button above 0 has come in.
  EXPECT_GT(ToScreen(*Rect::Of(*add), add->transform.Position()).y, 0);
}

TEST_F(BuildingWindowTest, AnUpgradeIsPaidOnceAndDiamondsEndIt) {
  BuildingBase& hut = Build(StaticValue::m_HomeBuildID);
  Build(StaticValue::m_WoodBuildID);
  Build(StaticValue::m_StoneBuildID);
  GMData::Data()._UIMainData.prosperity = 100000;
  // A copy, to which the minor materials are added. A good in both lists counts with its sum: 10
  // and 5 make 15, and the payment below is checked against that.
  OrderedMap<int, int> needed = hut.m_MainMats();
  for (auto& [id, number] : hut.m_CreatBuildMinorMats()) needed[id] += number;
  ASSERT_FALSE(needed.empty());
  Open(hut);
  SceneObject* upgrade = Seen("HomeBuild/m_UpBuildBtn");
  ASSERT_TRUE(upgrade);

  const int first = needed.begin()->first;
  // One missing good is enough to bar the upgrade, so just the first is taken away, and all of it.
  GlobalFunction::UseProp(first, GlobalFunction::GetProp(first), true);
  // The button turns grey as the game runs, not within UseProp, hence the wait after each change
  // of the goods.
  game.Run(0.6s);
  EXPECT_TRUE(upgrade->Get<Button>()->grey);
  game.Tap(*upgrade); // says why
  // m_IsFillEndurance tells whether work is going on: it stays true after the tap on the grey
  // button, and turns false once the upgrade has been paid for.
  EXPECT_TRUE(hut.m_IsFillEndurance());

  std::map<int, int> had;
  for (auto& [id, number] : needed) {
    GlobalFunction::AddProp(id, number + 5, true);
    // Read back and not worked out, as a store may hold something already or not take everything.
    // Where 20 are needed and 25 are there, 5 have to be left.
    had[id] = GlobalFunction::GetProp(id);
  }
  game.Run(0.6s);
  GMData::Data()._UIMainData.prosperity = 100000;
  game.Tap(*upgrade);
  EXPECT_FALSE(hut.m_IsFillEndurance());
  // Calls the handler itself, with no step of the game since the first tap, so nothing had time to
  // grey or hide the button. The upgrade must refuse by its own state; paying twice would take 2 *
  // number below.
  upgrade->Get<Button>()->clicked(); // a second tap in the same moment
  for (auto& [id, number] : needed) EXPECT_EQ(GlobalFunction::GetProp(id), had[id] - number);

  GlobalFunction::AddProp(StaticValue::DiamPropID, 1000, true);
  // Both are read before Buy, which spends the diamonds and ends the work that the price is for.
  const int diamonds = GlobalFunction::GetProp(StaticValue::DiamPropID), price = FinishNow::Price(hut);
  EXPECT_GT(price, 0);
  EXPECT_TRUE(FinishNow::Buy(hut));
  EXPECT_EQ(GlobalFunction::GetProp(StaticValue::DiamPropID), diamonds - price);
  EXPECT_EQ(hut.g_BuildLevel(), 2);
  game.Run(0.1s);
  EXPECT_THAT(Text("HomeBuild/m_BuildName"), testing::HasSubstr("Lv. 2"));
}

TEST_F(BuildingWindowTest, ItIsOnlyTakenDownWhenThePlayerSaysSoTwice) {
  // A Ref turns empty when its building is destroyed, which the checks below ask for; a plain
  // reference would dangle after the second round.
  const Ref<BuildingBase> hut = &Build(StaticValue::m_HomeBuildID);
  for (auto& [step, done] : PlayerDataMgr::GetGuideRateDic()) done = true;
  Open(*hut);
  game.Tap(*Seen("HomeBuild/m_DestoryBtn"));
  game.Run(1s);
  // The first round ends with the other answer: the question goes, while the building and its
  // window stay. So the second round can begin from the same window.
  game.Tap(*Seen("UIDestoryBuild/m_CancleBtn"));
  game.Run(1s);
  EXPECT_TRUE(hut);
  EXPECT_TRUE(UIMgr::Ins().IsOpen("HomeBuild"));
  game.Tap(*Seen("HomeBuild/m_DestoryBtn"));
  game.Run(1s);
  game.Tap(*Seen("UIDestoryBuild/m_AffirmBtn"));
  game.Run(1s);
  EXPECT_FALSE(hut);
  EXPECT_FALSE(UIMgr::Ins().IsOpen("HomeBuild"));
}

TEST_F(BuildingWindowTest, YesAndNoAnswerAQuestionAlsoWhereSomebodyLives) {
  game.Run(8s); // villagers come
  // The test builds no home itself: it relies on the one that stands at the start, where villagers
  // have moved in by now.
  BuildingBase& home = *BuildingMgr::Ins().OfID(StaticValue::m_HomeBuildID).front();
  // The question is shown without the building's window, as it needs nothing but the building.
  game.Show<UIDestoryBuild>({.m_BuildingBase = &home});
  // The buttons answer a question, so the warning about what is lost has to end as one.
  EXPECT_THAT(Text("UIDestoryBuild/m_DestoryDes"), testing::AllOf(testing::HasSubstr("lost"), testing::EndsWith("?")));
}

TEST_F(BuildingWindowTest, TheQuestionSaysWhatIsLostWithAStore) {
  BuildingBase& camp = Build(StaticValue::m_WoodBuildID);
  GlobalFunction::AddProp(StaticValue::WoodPropID, 70, true);
  game.Show<UIDestoryBuild>({.m_BuildingBase = &camp});
  // The question is about this camp's own store, which needn't hold all 70, so the number is read
  // from the camp.
  const int lies = camp.m_BuildInfoBase->GetCurrSaveRes();
  EXPECT_THAT(Text("UIDestoryBuild/m_DestoryDes"), testing::StartsWith(Format("Wood in its store: {0}.", lies)));
  // Empties the store while the question is open: the text has to follow, and mustn't go on naming
  // a loss that no longer exists.
  GlobalFunction::UseProp(StaticValue::WoodPropID, lies, true);
  game.Run(1s);
  EXPECT_THAT(Text("UIDestoryBuild/m_DestoryDes"), testing::Not(testing::HasSubstr("Wood")));
}

// From their first level on, in a number that one sees in the building's window.
TEST_F(BuildingWindowTest, AHeroIsFeltWhereHeWorks) {
  // Adds up whatever the building is good for. The units don't fit together, but the sum is
  // compared only with an earlier one of the same building, so it is enough that a hero raises one
  // part of it. Parts that a kind doesn't have are left out.
  const auto worth = [](const BuildingBase& building) {
    const BuildInfoBase& behaviour = *building.m_BuildInfoBase;
    float sum = float(behaviour.g_MonskeyAttAdd());
    if (auto* maker = dynamic_cast<const ProductionBuildInfo*>(&behaviour)) sum += maker->PerMinute(1);
    if (auto* canteen = dynamic_cast<const CanteenInfo*>(&behaviour)) sum += canteen->g_CurrRecoverHungerNum();
    // Damage per second, so that both a harder and a faster shot count: 30 with a pause of 1.5 s
    // gives 20.
    if (auto* tower = behaviour.Get<DefenseTower>()) sum += float(tower->Atk()) / tower->cd();
    return sum;
  };
  for (int kind : {1003, 1008, 1011, 1012, 1018, 1019, 1020}) {
    const BuildingBase& building = Build(kind);
    const float before = worth(building);
    // spNpc names the hero who belongs to this kind. His level is left as AddCard gives it.
    GMData::AddCard(building.m_DataInfo().spNpc);
    // More than four percent: 50 has to become more than 52. A smaller gain could vanish when the
    // window rounds it.
    EXPECT_GT(worth(building), before * 1.04f) << kind;
  }
}

TEST_F(BuildingWindowTest, TheHeroSaysWhatGetsBetter) {
  // The first words of the hero's line for each kind; behind them a plus and the gain have to
  // follow.
  const std::map<int, std::string> better = {
      {1003, "Strength"}, {1011, "Aim"}, {1012, "Shots in 10 s"}, {1018, "Output"}, {1019, "Fills"}};
  AdvControl::Ins().OnClickBtnCom(1, AdvType::regular); // a song isn't his
  for (const auto& [kind, what] : better) {
    BuildingBase& building = Build(kind);
    GMData::AddCard(building.m_DataInfo().spNpc);
    Open(building);
    // Each building names its own window, so the address is put together from it.
    EXPECT_THAT(Text(building.m_BuildInfoBase->window + "/desAdd_text"), testing::StartsWith(what + " +"));
  }
}

// Of the best soup, too, nothing is wasted.
TEST_F(BuildingWindowTest, SoupThatFillsMoreLastsLonger) {
  Commands(game, "settle 4\nbuild Canteen\ncomplete\nwait 6");
  BuildingBase& building = *BuildingMgr::Ins().OfKind(BuildFunType::Canteen).at(0);
  // Ideas and a hero of level 60 together lift a meal to more than three times the number in the
  // table, far enough to run into a limit on how full a villager can be.
  for (const auto& idea : PZBTey_DataGetter::GetArray()) GameMgr::mUpTyData.Set(idea.ID, 5);
  GMData::AddCard(building.m_DataInfo().spNpc).lv = 60;
  auto& canteen = dynamic_cast<CanteenInfo&>(*building.m_BuildInfoBase);
  const float meal = canteen.g_CurrRecoverHungerNum();
  EXPECT_GT(meal, 3 * canteen.m_DataLvInfo()->RecoverHungerNum);
  canteen.SetCurrSaveVegetable(5);
  AIFSMControl& guest = *AIMgr::Ins()._AllAI.at(0);
  // He starts with nothing, so that what he has afterwards comes from this meal.
  guest._eatValue = 0;
  // Waits until he has eaten and has left the state Rest as well, since he may still be gaining
  // while he sits.
  ASSERT_TRUE(game.RunUntil([&] { return guest._eatValue > 0 && guest.mFSMStateType() != FSMStateType::Rest; }));
  // He may have grown hungry by 2 in the meantime. A meal of 150 has to leave 148 or more, so a
  // limit of 100 would be noticed.
  EXPECT_GE(guest._eatValue, meal - 2);
}

TEST_F(BuildingWindowTest, HelpersAreOfferedWhenNobodyIsFreeToBuild) {
  Commands(game, "settle 1\nwait 8");
  BuildingBase &first = Build(StaticValue::m_HomeBuildID), &second = Build(StaticValue::m_WoodBuildID);
  first.UpLevelBuild();
  // The second upgrade must not begin before the first has taken the last idle villager, or it
  // would find a builder.
  ASSERT_TRUE(game.RunUntil([] { return AIMgr::Ins().GetTypeAINum(AIBuild_Type::idle) == 0; }));
  second.UpLevelBuild();
  game.Run(3s);
  // The building itself has to have noticed that it lacks people before its window can offer help.
  ASSERT_TRUE(second.isPopNum);
  Open(second);
  const SceneObject* frame = Seen("UIWareHouse/Objbg");
  ASSERT_TRUE(frame);
  EXPECT_TRUE(frame->Active());
}

TEST_F(BuildingWindowTest, TheNextLevelKeepsItsPromiseAlsoWithIdeasAndAHero) {
  // Ideas and a hero add to the plain numbers of the table, so a promise made from the table's
  // difference alone would be wrong here.
  for (const auto& idea : PZBTey_DataGetter::GetArray()) GameMgr::mUpTyData.Set(idea.ID, 2);
  for (int kind : {1003, 1008, 1011}) {
    BuildingBase& building = Build(kind);
    GMData::AddCard(building.m_DataInfo().spNpc).lv = 5;
    // Taken before the upgrade, like the two numbers below, and compared with what the upgrade
    // really brings.
    const auto promises = NextLvPropertyShowItemBase::GainsOf(building);
    // A lambda, because both the row of the current level and the hero's share have to be read
    // anew after the upgrade.
    const auto load = [&] { return Load(building.m_DataInfo(), building.m_BuildInfoBase->g_CurrBagCapicityAdd()); };
    const int strength = building.m_BuildInfoBase->g_MonskeyAttAdd(), carried = load();
    building.UpLevelBuild();
    building.QuickCreatComplete();
    // The first promise is strength, the second the load. From 12 to 15 has to have been announced
    // as "+3".
    EXPECT_EQ(promises.at(0).change, "+" + std::to_string(building.m_BuildInfoBase->g_MonskeyAttAdd() - strength));
    EXPECT_EQ(promises.at(1).change, "+" + std::to_string(load() - carried)) << kind;
  }
}

TEST_F(BuildingWindowTest, TheViewStepsBackToShowHowFarATowerReaches) {
  BuildingBase& tower = Build(1012);
  game.Run(1s); // it has been looked at
  const auto camera = Camera::Main();
  // Where the view has to return to when the window closes.
  const vec3 before = camera->Where().Position();
  Open(tower);
  // The window's upper edge as a part of the screen's height: 512 of 1280 gives 0.4, and what is
  // to be seen must lie above that.
  const float top = CanvasArea(*Rect::Of(*Seen("DefebseTowerPanel/m_WindowTran"))).max.y / CanvasSize().y;
  // The four outermost points of the ring on the ground. If they are on the screen and above the
  // window, the player can judge the whole reach.
  for (vec3 side : {vec3(1, 0, 0), vec3(-1, 0, 0), vec3(0, 0, 1), vec3(0, 0, -1)}) {
    const vec2 at = GetScreenPos(tower.Where().Position() + side * ReachOf(tower)) / CanvasSize();
    EXPECT_GE(at.x, 0);
    EXPECT_LE(at.x, 1);
    EXPECT_GE(at.y, top);
    EXPECT_LE(at.y, 1);
  }
  // Closing the window has to undo the step back; two seconds are enough for the way.
  UIMgr::Ins().HideUI("DefebseTowerPanel");
  game.Run(2s);
  EXPECT_LT(glm::distance(camera->Where().Position(), before), 0.1f);
}

TEST_F(BuildingWindowTest, TheGatherersFlagStandsOnLand) {
  auto& all = BuildingMgr::Ins();
  const auto type = [](vec3 at) { return GridMapMgr::Ins().GetMapGrid(at)->m_MapGridType(); };
  all.CreatBuild(StaticValue::m_StoneBuildID);
  const Ref<BuildingBase> quarry = all.m_CurrOperation;
  // Tries places row by row, z from 12 down to -11 and x from -20 to 19, until the quarry may
  // stand there though the tile before it isn't ground. It leaves the quarry at the place it
  // found, and that is where Affirem builds it.
  const auto onShore = [&] {
    for (float z = 12; z > -12; --z)
      for (float x = -20; x < 20; ++x) {
        // Has to come first: both the position read next and m_CurrPosCanCreat speak of the place
        // that was set last.
        quarry->SetCreatPos({x, 0, z});
        // One unit beyond the front edge: with a depth of 4 that is 4 / 2 + 1 = 3 from the middle.
        const vec3 front = quarry->Where().Position() + vec3(0, 0, float(quarry->m_Znum()) / 2 + 1);
        if (quarry->m_CurrPosCanCreat() && type(front) != MapGridType::Ground) return true;
      }
    return false;
  };
  ASSERT_TRUE(onShore());
  ASSERT_TRUE(all.Affirem());
  quarry->QuickCreatComplete();
  // A flag put simply in front of the building would stand off the ground here, so it has to look
  // for another place.
  WareHouseResSelect::ShowSelect(dynamic_cast<WareHouseBuildingInfo&>(*quarry->m_BuildInfoBase));
  EXPECT_EQ(type(all.Object().GetBelow<WareHouseResSelect>()->Where().Position()), MapGridType::Ground);
}

TEST_F(BuildingWindowTest, ATreeThatGrowsBackDoesNotHideThatTheWoodsAreBare) {
  Commands(game, "noguide\nwait 6\nbuild LumberCamp\ncomplete\nstaff LumberCamp 2\nopen LumberCamp\nwait 1");
  const BuildingBase& camp = *BuildingMgr::Ins().OfID(StaticValue::m_WoodBuildID).front();
  // Checked while the woods still stand, so that the trouble further down surely comes from the
  // felling.
  EXPECT_FALSE(BuildingValue::Ask("rate", camp).bad);
  const auto trees = WMMgr::Ins().Of(WildMinesType::_wood);
  // Far more work than a tree needs, so that each is felled at one go.
  for (const auto& tree : trees) tree->ToWorkNum(9999, StaticValue::WoodPropID, nullptr, 0);
  // One tree is back, so the woods aren't quite empty. The warning has to hold for "hardly any" as
  // well as for none.
  WMMgr::Ins().Of(WildMinesType::_wood).front()->AdRestTreesNum();
  game.Run(0.6s);
  EXPECT_THAT(Text("UIWareHouse/Trouble/TroubleText"), testing::HasSubstr("hardly any left"));
  EXPECT_THAT(BuildingValue::Ask("rate", camp).text, testing::StartsWith("under"));
}

// Wood pays for the next step, as far as the building's own level lets it.
TEST_F(BuildingWindowTest, PracticeIsPaidStepByStep) {
  BuildingBase& camp = Build(StaticValue::m_WoodBuildID);
  BuildingWindowData data;
  // The window gets a pointer to these data, so they live until the end of the test.
  data.m_BuildingBase = &camp;
  UIMgr::Ins().ShowUI("BuildDesWindow", &data);
  game.Run(1s);
  SceneObject* upgrade = Seen("BuildDesWindow/m_MainEffItem/m_UpLvBtn");
  ASSERT_TRUE(upgrade);
  // Without wood the tap must change nothing: the step stays at 1.
  GlobalFunction::UseProp(StaticValue::WoodPropID, GlobalFunction::GetProp(StaticValue::WoodPropID), true);
  game.Tap(*upgrade);
  EXPECT_EQ(camp.m_BuildSave->m_MainEfficientLv, 1);
  GlobalFunction::AddProp(StaticValue::WoodPropID, 1000, true);
  const int before = GlobalFunction::GetProp(StaticValue::WoodPropID);
  // One of the three taps counts, from 1 to 2; the others meet the limit that the building's level
  // sets.
  for (int tap = 0; tap < 3; ++tap) game.Tap(*upgrade);
  EXPECT_EQ(camp.m_BuildSave->m_MainEfficientLv, 2); // all that the first level allows
  // The two efficiencies are separate: a step of the main one leaves the minor one where it was.
  EXPECT_EQ(camp.m_BuildSave->m_MinorEfficientLv, 1);
  EXPECT_LT(GlobalFunction::GetProp(StaticValue::WoodPropID), before);
  // Instead of a price the line now names the level of the building that the next step needs.
  EXPECT_THAT(Text("BuildDesWindow/m_MainEffItem/m_UnLockDesStr"), testing::HasSubstr("level 2"));
}

} // namespace
} // namespace Orbek
