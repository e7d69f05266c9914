/*
 * Plays through the main screen and the windows that open from it, in a running game. A test
 * brings about a situation through the managers, script commands or taps, lets game time pass, and
 * then asks which windows are open, which elements exist or what a text says. The managers are
 * shared with the game itself, so a change made directly in them is what the screen has to show.
 * Time must pass between most changes and checks, because windows, rows and figures follow only as
 * the game runs.
 */
#include "engine/platform/script.h"
#include "engine/ui/text.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/put_building.h"
#include "game/framework/game_event_system.h"
#include "game/guide/task_mgr.h"
#include "game/rewards/daily_sign.h"
#include "game/state/game_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/resource_tables.h"
#include "game/tables/static_value.h"
#include "game/ui/build/build_menu.h"
#include "game/ui/main/game_data.h"
#include "game/ui/main/people_mgr.h"
#include "game/ui/main/ui_main.h"
#include "game/ui/price.h"
#include "game/ui/small/introduce.h"
#include "game/ui/tasks/way_to_task.h"
#include "game/villagers/ai_mgr.h"
#include "game/villagers/call_builder.h"
#include "tests/game/commands.h"
#include "tests/game/game_test.h"

namespace Orbek {
namespace {

struct MainScreenTest : GameTest {
  SceneObject* Find(const char* address) { return UIMgr::Ins().Element(address); }
  // A failed ASSERT leaves only this helper, so the test itself goes on after a missing element.
  // The 0.6 seconds give a window time to open or close before the next check.
  void Press(const char* address) {
    SceneObject* element = Find(address);
    ASSERT_TRUE(element) << "there is no " << address;
    game.Tap(*element);
    game.Run(0.6s);
  }
  static bool Open(const char* window) { return UIMgr::Ins().IsOpen(window); }
};

TEST_F(MainScreenTest, TheFirstBuildingIsThreeTapsAway) {
  auto& buildings = BuildingMgr::Ins();
  game.Run(1s);
  Press("UIMain/build_Btn");
  ASSERT_TRUE(Open("UIBuCreat"));
  Press("UIBuCreat/Entry1003/m_CreatBtn"); // it costs nothing
  EXPECT_FALSE(Open("UIBuCreat"));
  ASSERT_TRUE(buildings.m_CurrOperation);
  // Choosing the card only makes the building the current operation; it has to be affirmed before
  // it is looked up by its kind below.
  ASSERT_TRUE(buildings.Affirem());
  game.Run(0.5s);

  BuildingBase& site = *buildings.OfID(StaticValue::m_WoodBuildID).front();
  Press("UIMain/build_Btn"); // one site at a time
  EXPECT_FALSE(Open("UIBuCreat"));
  site.OnPlayerLickBuild();
  game.Run(0.6s);
  ASSERT_TRUE(Open("UICreatAndMats"));
  site.QuickCreatComplete();
  game.Run(0.1s);
  EXPECT_FALSE(Open("UICreatAndMats"));
}

TEST_F(MainScreenTest, WhoHasNoHomeNoPeopleAndNoWoodBeginsAnew) {
  // Both lists are fetched anew at each use, because the game is restarted in between and a
  // reference kept from before could point to what is gone.
  const auto& homes = []() -> auto& { return BuildingMgr::Ins().OfID(StaticValue::m_HomeBuildID); };
  const auto& people = []() -> auto& { return AIMgr::Ins()._AllAI; };
  game.Run(1s);
  homes().front()->DestroyBuild();
  ASSERT_TRUE(game.RunUntil([&] { return people().empty(); }));
  game.Restart();
  // Uses up exactly what is held. This comes after the restart and before any time passes, so the
  // new game runs from its first second without home, people or wood.
  GlobalFunction::UseProp(StaticValue::WoodPropID, GlobalFunction::GetProp(StaticValue::WoodPropID), true);
  game.Run(1s);
  Press("UIMain/build_Btn");
  Press("UIBuCreat/Entry1002/m_CreatBtn");
  ASSERT_TRUE(BuildingMgr::Ins().Affirem());
  EXPECT_TRUE(game.RunUntil([&] { return homes().front()->m_BuildComplete() && people().size() > 1; }));
}

TEST_F(MainScreenTest, WhoHasPaidForAnIslandIsLedThere) {
  // The chapter is unlocked directly, while the island being played stays as it was; the text and
  // the button must lead on from there.
  PlayerDataMgr::data->unlockChapyerID = 2; // and has closed the game on the way
  auto& tasks = TaskMgr::GetCurCapterData();
  tasks.taskStageDic.clear();
  tasks.curStageID = 1000;
  game.Run(3s);
  EXPECT_THAT(Find("UIMain/TaskText")->Get<Text>()->Get(), testing::HasSubstr("Frostfin Bay"));
  Press("UIMain/m_TaskPanelBtn");
  Press("PlayNewLevel/yseJump_btn");
  EXPECT_TRUE(Open("JumpScenePanel"));
}

TEST_F(MainScreenTest, TheWayToAGoodLeadsToItsWorkplaceWhileNobodyIsThere) {
  game.Run(8s); // villagers come
  auto& buildings = BuildingMgr::Ins();
  buildings.CreatBuild(StaticValue::m_WoodBuildID);
  // Kept before the site is affirmed, since m_CurrOperation speaks of the building being placed
  // and need not name the camp afterwards.
  const Ref<BuildingBase> camp = buildings.m_CurrOperation;
  ASSERT_TRUE(buildings.Affirem());
  camp->QuickCreatComplete();
  game.Run(0.1s);
  const Task_PropertyBase wood{.TaskType = int(TaskType::AddResource), .TargetID = StaticValue::WoodPropID};
  WayToTask(wood);
  game.Run(1s);
  EXPECT_TRUE(Open("UIWareHouse"));
  // One worker is all that changes between the two calls: the same task led to UIWareHouse before
  // and leads to UIGameData now. The first window is hidden so that the later check speaks of the
  // second call alone.
  ASSERT_TRUE(camp->m_BuildInfoBase->AddMonskey());
  UIMgr::Ins().HideUI("UIWareHouse");
  WayToTask(wood);
  game.Run(1s);
  EXPECT_FALSE(Open("UIWareHouse"));
  EXPECT_TRUE(Open("UIGameData"));
}

TEST_F(MainScreenTest, WhoHasAllHutsAndWantsMorePeopleIsLedToAHome) {
  constexpr int Hut = 1002;
  // Builds until the menu itself says that no more can be had, so the test need not know how many
  // huts are allowed. It ends only if the huts built bring that state nearer.
  while (BuildCreatItem::StateOf(Hut) != BuildCreatItem::State::Most) {
    ScriptCommand::Play("build", "Hut");
    ScriptCommand::Play("complete");
  }
  WayToTask({.TaskType = int(TaskType::AddPeople), .TargetID = Hut, .TargetCount = 1000});
  game.Run(1s);
  EXPECT_FALSE(Open("UIBuCreat")) << "it has none to offer";
  EXPECT_TRUE(Open(BuildingMgr::Ins().OfID(Hut).front()->m_BuildInfoBase->window.c_str()));
}

TEST_F(MainScreenTest, WhoShallGrowIsLedToTheSignalFireOnceThereAreBeds) {
  const int beds = BuildingMgr::Ins().g_MaxPeopleAdd();
  // The number of beds decides the way. With 4 beds, a target of 5 people needs another home and
  // opens the building menu, while a target of 4 fits and opens UISearchPop.
  WayToTask({.TaskType = int(TaskType::AddPeople), .TargetID = StaticValue::m_HomeBuildID, .TargetCount = beds + 1});
  game.Run(1s);
  EXPECT_TRUE(Open("UIBuCreat"));
  WayToTask({.TaskType = int(TaskType::AddPeople), .TargetID = StaticValue::m_HomeBuildID, .TargetCount = beds});
  game.Run(1s);
  EXPECT_TRUE(Open("UISearchPop"));
}

TEST_F(MainScreenTest, TheBoatsBarBeginsWhereTheWorkIs) {
  UIMgr::Ins().ShowUI("UIBuCreat");
  // The card is taken before the upgrade begins, so a window that is already open has to notice
  // the change.
  const auto* card = Find("UIBuCreat/m_LightHouseBuildItem")->Get<LightHouseBuildItem>();
  BuildingMgr::Ins().m_BoatBuild->UpLevelBuild();
  game.Run(0.1s);
  EXPECT_TRUE(card->m_UpLvingObj->Active());
  EXPECT_FLOAT_EQ(card->m_BuildPowerBar->FillAmount(), 0);
}

TEST_F(MainScreenTest, ThereIsNoPlentyOfSoupWhileItRunsOut) {
  Commands(game, "settle 4\nbuild Canteen\ncomplete\ngive 2 200\nwait 1");
  UIMgr::Ins().ShowUI("UIGameData");
  game.Run(1s);
  const auto says = [] { return UIMgr::Ins().Element("UIGameData/Meals/StateStr")->Get<ember::Text>()->Get(); };
  EXPECT_EQ(says(), "Too little"); // nobody is hungry yet, but nobody cooks
  // Only a cook and ten seconds are new here, so it is the cooking that turns the shortage into
  // plenty.
  Commands(game, "staff Canteen 1\nwait 10");
  EXPECT_EQ(says(), "Plenty");
}

TEST_F(MainScreenTest, AFullStoreIsNoExcuseWhileThereIsNothingToWorkWith) {
  constexpr int Planks = StaticValue::AdvancedWoodPropID, Wood = StaticValue::WoodPropID;
  // Sets up two hindrances at once: a store filled with 100000 pieces and, on the next line, no
  // wood. The lack of wood must be named first; the full store is named only after 500 wood have
  // come in.
  Commands(game, "build Sawmill\ncomplete\nsettle 4\nwait 1\nstaff Sawmill 1\ngive 6 100000\nwait 1");
  GlobalFunction::UseProp(Wood, GlobalFunction::GetProp(Wood), true);
  UIMgr::Ins().ShowUI("UIGameData");
  // Lets the rows catch up, presses the hint button of the planks and reads the title of the
  // introduction that appears. The introduction is hidden again so that the next call reads a new
  // one.
  const auto told = [&] {
    game.Run(1.1s);
    for (auto* row : UIMgr::Ins().GetUIByAllUIDic("UIGameData")->Object().GetAllBelow<ResCreatItemBase>(true))
      if (row->item == Planks) row->TipBtn->clicked();
    const std::string title = game.Showing<UIIntroduce>()->m_TittleStrText->Get();
    UIMgr::Ins().HideUI("UIIntroduce");
    return title;
  };
  EXPECT_EQ(told(), "Not enough to work with");
  GlobalFunction::AddProp(Wood, 500);
  EXPECT_EQ(told(), "The store is full");
}

TEST_F(MainScreenTest, APriceThatOneCannotPayLeadsToWhatMakesIt) {
  constexpr int Stone = 4, Food = StaticValue::RouPropID;
  for (const char* kind : {"LumberCamp", "Cropland"}) {
    ScriptCommand::Play("build", kind);
    ScriptCommand::Play("complete");
  }
  GlobalFunction::UseProp(Food, GlobalFunction::GetProp(Food), true);
  // Taps the first price for this good whose Short mark is showing, which means that it cannot be
  // paid. Short may be null and is tested before it is asked. The window must then close, so a
  // caller has to open it again before another try.
  const auto tapPrice = [&](const char* window, int good) {
    const auto prices = UIMgr::Ins().GetUIByAllUIDic(window)->Object().GetAllBelow<Price>(true);
    const auto lacking = std::ranges::find_if(
        prices, [&](Price* price) { return price->item.resource == good && price->Short && price->Short->Active(); });
    ASSERT_NE(lacking, prices.end());
    game.Tap(*(*lacking)->Short);
    game.Run(0.6s);
    EXPECT_FALSE(Open(window));
  };
  // Opens the lumber camp's window afresh for each good, as the tap on a price closes it.
  const auto tap = [&](int good) {
    BuildingMgr::Ins().OfID(StaticValue::m_WoodBuildID).front()->OnPlayerLickBuild();
    game.Run(0.6s);
    tapPrice("UIWareHouse", good);
  };
  tap(Stone);
  EXPECT_TRUE(Open("UIBuCreat")) << "there is no quarry yet";
  // The menu just opened has prices of its own; one in wood that cannot be paid leads back to the
  // lumber camp, which does exist.
  tapPrice("UIBuCreat", StaticValue::WoodPropID);
  EXPECT_TRUE(Open("UIWareHouse"));
  UIMgr::Ins().HideUI("UIWareHouse");
  tap(Food);
  // Food already has its workplace, so the way leads to that building's own window and not to the
  // menu as it did for stone.
  EXPECT_TRUE(Open(BuildingMgr::Ins().OfID(1020).front()->m_BuildInfoBase->window.c_str()));
}

TEST_F(MainScreenTest, EveryGoodInTheTableIsCounted) {
  game.Run(0.1s);
  for (const auto& row : PZBMainRes_DataGetter::GetArray()) {
    if (row.ID == StaticValue::DiamPropID) continue; // it has a place of its own
    const std::string counter = "UIMain/Good" + std::to_string(row.ID);
    // A good with isShow 1 has its counter from the start; one without it must have none yet.
    // After a single piece is added, both kinds must have one, and at once, as no time passes in
    // between.
    EXPECT_EQ(Find(counter.c_str()) != nullptr, row.isShow == 1) << counter;
    GlobalFunction::AddProp(row.ID, 1);
    EXPECT_TRUE(Find(counter.c_str())) << counter;
  }
}

TEST_F(MainScreenTest, SomebodyIsAlwaysLeftToBuild) {
  auto& people = AIMgr::Ins();
  for (const char* kind : {"LumberCamp", "Quarry", "Canteen", "Hut"}) {
    ScriptCommand::Play("build", kind);
    ScriptCommand::Play("complete");
  }
  ScriptCommand::Play("settle", "6");
  // These two stay unfinished, which is why the dispatch must leave two people free, one for each
  // site.
  for (const char* site : {"Quarry", "Canteen"}) ScriptCommand::Play("build", site);
  game.Run(2s);
  const auto employed = [&] { return people.GetTypeAINum(AIBuild_Type::garrison); };
  Press("UIMain/m_PeopleMgrBtn");
  Press("UIPeopleMgr/m_OneDispatchBtn");
  EXPECT_GT(employed(), 0);
  EXPECT_TRUE(people.ISMonkeyNum(2)) << "one for each site stays free";
  game.Run(2s);
  EXPECT_FALSE(Find("UIMain/m_PeopleMgrTip"));
  UIMgr::Ins().HideUI("UIPeopleMgr");

  // Adding people place by place does not keep the reserve that the dispatch kept. The results are
  // ignored, as there may be more places than people.
  for (const auto& building : BuildingMgr::Ins().m_AllBuilds)
    for (int place = 0; place < building->m_MonkeyNum(); ++place) building->m_BuildInfoBase->AddMonskey();
  ASSERT_FALSE(people.ISMonkeyNum(1)) << "one by one they can all be sent to work";
  constexpr int Quarry = 1008, Canteen = 1019;
  BuildingBase &quarry = *BuildingMgr::Ins().OfID(Quarry).front(), &canteen = *BuildingMgr::Ins().OfID(Canteen).front();
  for (BuildingBase* site : {&quarry, &canteen}) site->UpLevelBuild();
  game.Run(1s);
  // Being assigned to a site is not enough; somebody there must really be building.
  const auto builds = [](BuildingBase& site) {
    return std::ranges::any_of(site._MonkeyHelp(), [](auto& one) { return one->isbuildIng; });
  };
  EXPECT_TRUE(CallBuilder(quarry));
  EXPECT_TRUE(people.ISMonkeyNum(1)) << "a site without builders calls somebody";
  EXPECT_TRUE(game.RunUntil([&] { return builds(quarry); }));
  EXPECT_TRUE(CallBuilder(canteen));
  EXPECT_TRUE(game.RunUntil([&] { return builds(canteen); })) << "from the other site";
  // Were the quarry finished, its builder would be free anyway, and his going to the canteen would
  // not show that one site can give up a builder to another.
  EXPECT_FALSE(quarry.m_IsFillEndurance());
}

TEST_F(MainScreenTest, ACounterComesWithTheFirstPiece) {
  EXPECT_FALSE(Find("UIMain/Good13"));
  GlobalFunction::AddProp(StaticValue::GlobPropID, 30);
  // AddProp changes the amount, while this call starts the pieces flying; the counter's number is
  // read only after they have arrived.
  GlobalFunction::GetPropAni(StaticValue::GlobPropID, 30);
  game.Run(0.1s);
  EXPECT_TRUE(Find("UIMain/m_GetMultiItemParent/GetResMultiItem")); // flies there
  game.Run(2s);
  EXPECT_FALSE(Find("UIMain/m_GetMultiItemParent/GetResMultiItem"));
  ASSERT_TRUE(Find("UIMain/Good13/TextNum"));
  EXPECT_EQ(Find("UIMain/Good13/TextNum")->Get<Text>()->Get(), "30");
  GlobalFunction::UseProp(StaticValue::GlobPropID, 30, true);
  game.Run(1s);
  EXPECT_TRUE(Find("UIMain/Good13")); // and stays
}

TEST_F(MainScreenTest, TheCalendarCallsAgainInANewMonth) {
  // Being static, it can be read by the lambda without a capture, and it outlives this function
  // should the clock still ask for it.
  static DateTime date;
  game.GetWorld().clock.date = [] { return date; };
  // The day is the third both times, so only the month tells the two dates apart. A calendar that
  // compared days alone would stay silent in June.
  for (int month : {5, 6}) {
    date = DateTime::At(2027, month, 3, 12);
    game.Run(0.6s);
    EXPECT_TRUE(Find("UIMain/_signRedSpot")) << month;
    DailySign::Sign();
    game.Run(0.6s);
    EXPECT_FALSE(Find("UIMain/_signRedSpot")) << month;
  }
}

TEST_F(MainScreenTest, IceCreepsOverTheSnowIsland) {
  auto& screen = *Find("UIMain")->Get<UIMain>();
  screen.OpenBindong();
  EXPECT_FALSE(screen.Bindong->ActiveSelf()) << "not on the first island";
  int& island = PlayerDataMgr::data->moduleRequest.curChapterID;
  // The reference writes into the player's own data. The island is the second only while
  // OpenBindong decides, and is set back before anything else runs; the ice must stay once it has
  // begun.
  island = 2;
  screen.OpenBindong();
  island = 1;
  EXPECT_TRUE(screen.Bindong->ActiveSelf());
  screen.CloseBindong();
  // Closing need not be done at once, so the ice is looked for only after two seconds.
  game.Run(2s);
  EXPECT_FALSE(screen.Bindong->ActiveSelf());
}

TEST_F(MainScreenTest, PeopleCountsTheIllAsUnfitAlsoWhenTheyHaveNoWork) {
  Commands(game, "noguide\nwait 8");
  AIMgr::Ins()._AllAI.at(0)->_HealthValue = 0;
  Commands(game, "show UIPeopleMgr\nwait 1");
  EXPECT_EQ(Find("UIPeopleMgr/CanNotWork/CurrNum")->Get<Text>()->Get(), "1");
  // The two counts must not overlap: whoever is ill is left out of those without work, so 1 and 3
  // add up to four people.
  EXPECT_EQ(Find("UIPeopleMgr/NotHaveWork/CurrNum")->Get<Text>()->Get(), "3");
}

TEST_F(MainScreenTest, PeopleLosesTheRowOfABuildingThatEnds) {
  Commands(game,
           "noguide\nbuild LumberCamp\ncomplete\nbuild Quarry\ncomplete\nbuild Sawmill\ncomplete\nshow UIPeopleMgr");
  // Two seconds pass before each count, so that the open window can drop the row of a building
  // that has ended.
  const auto rows = [&] {
    game.Run(2s);
    return Find("UIPeopleMgr/m_BuildItemParent")->GetAllBelow<BuildPeopleShowItem>().size();
  };
  size_t left = rows();
  for (int kind : {StaticValue::m_WoodBuildID, StaticValue::m_SawMillBuildID}) { // one in the middle, the last
    BuildingMgr::Ins().OfID(kind).front()->DestroyBuild();
    // The expected number falls with each building: from 5 rows it would be 4 after the first and
    // 3 after the second.
    EXPECT_EQ(rows(), --left);
  }
}

TEST_F(MainScreenTest, ManyLossesAreSummedUp) {
  for (int i = 0; i < 3; ++i) {
    // Checked before each loss is added, so the button is shown to be absent after none, one and
    // two losses; the third brings it.
    EXPECT_FALSE(Find("UIMain/Death_Btn"));
    // The count is raised before the news goes out, so that whoever listens finds the new number.
    GameMgr::mDeathTips[DeathType::eat] += 1;
    GameEventSystem::OnDeathNews(DeathType::eat);
  }
  Press("UIMain/Death_Btn");
  ASSERT_TRUE(Open("UIDeathTipsPanel"));
  EXPECT_EQ(Find("UIDeathTipsPanel/eat_Text")->Get<Text>()->Get(), "-3");
  Press("UIDeathTipsPanel/affirm_Btn");
  EXPECT_FALSE(Open("UIDeathTipsPanel"));
  EXPECT_FALSE(Find("UIMain/Death_Btn"));
  // Affirming must also empty the tally, or the same losses would be told again with the next
  // ones.
  EXPECT_TRUE(GameMgr::mDeathTips.empty());
}

} // namespace
} // namespace Orbek
