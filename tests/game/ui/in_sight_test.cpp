// Nothing on the main screen hides what the player has to see, on whatever phone.
#include "engine/core/format.h"
#include "engine/input/input.h"
#include "engine/platform/script.h"
#include "engine/ui/canvas.h"
#include "engine/ui/safe_area.h"
#include "engine/world/camera.h"
#include "game/buildings/building_mgr.h"
#include "game/framework/tips.h"
#include "game/guide/task_mgr.h"
#include "game/map/grid_map_mgr.h"
#include "game/map/wm_mgr.h"
#include "game/scene/map_cw_mgr.h"
#include "game/scene/speech.h"
#include "game/state/adv_buff.h"
#include "game/state/cd_mgr.h"
#include "game/state/cooldown_names.h"
#include "game/state/global_function.h"
#include "game/tables/resource_tables.h"
#include "game/tables/static_value.h"
#include "game/ui/guide/novic_guide_panel.h"
#include "game/ui/main/ui_main.h"
#include "game/ui/signs/ware_house_select.h"
#include "game/ui/tasks/task_tips.h"
#include "tests/game/game_test.h"
#include "texts/47.h"

namespace Orbek {
namespace {

// Compares the areas of elements in units of the canvas, where y grows upwards. The tests change
// the screen's size and its free part, and let the game run before they measure, so that the
// layout can follow.
struct InSightTest : GameTest {
  // The safe area is shared by the whole program, so it becomes the full screen again, from 0 to 1
  // both ways, also when a test ends early.
  ~InSightTest() override { SafeArea::Set({vec2(0), vec2(1)}); }

  static SceneObject* Find(const std::string& address) { return UIMgr::Ins().Element(address); }
  // A missing element fails the test by name and gives an empty area, so that the remaining parts
  // are still checked.
  static Area Seen(const std::string& address) {
    const SceneObject* element = Find(address);
    EXPECT_TRUE(element) << "there is no " << address;
    return element ? CanvasArea(*Rect::Of(*element)) : Area();
  }
  // Compares each pair once, and names the two that collide.
  static void ExpectApart(const std::vector<std::string>& parts) {
    for (size_t i = 0; i < parts.size(); ++i)
      for (size_t k = 0; k < i; ++k) {
        const Area one = Seen(parts[i]), other = Seen(parts[k]);
        // The width and height that the two share. From 0 to 100 and from 80 to 200 gives 100 - 80
        // = 20; a gap gives less than 0, and parts that just touch give 0, which is allowed. Only
        // if both are above 0 do they cover each other.
        const vec2 both = glm::min(one.max, other.max) - glm::max(one.min, other.min);
        EXPECT_FALSE(both.x > 0 && both.y > 0) << parts[i] << " and " << parts[k] << " cover each other";
      }
  }
  static void Build(const char* kind) {
    ScriptCommand::Play("build", kind);
    ScriptCommand::Play("complete");
  }
};

TEST_F(InSightTest, AllGoodsAreSeenAndWhatStandsBelowThemGivesWay) {
  // This and the next lines fill the screen with all that can stand below the goods at once: a
  // countdown, the bar of a raid and the guide's words.
  Build("Watchtower");
  ScriptCommand::Play("hire", "600");
  ScriptCommand::Play("raid");
  game.Show<NovicGuidePanel>()->Guid_rallyPos(true);
  ASSERT_TRUE(game.RunUntil([] { return Find("MonsterInbreakPanel/TimeBG_obj"); }));
  // The list grows with each good, so a new counter is also compared with all the earlier ones.
  std::vector<std::string> parts = {"UIMain/Tools", "UIMain/Left", "MonsterInbreakPanel/TimeBG_obj"};
  for (const auto& good : PZBMainRes_DataGetter::GetArray()) {
    if (good.ID == StaticValue::DiamPropID) continue;
    GlobalFunction::AddProp(good.ID, 1);
    parts.push_back("UIMain/Good" + std::to_string(good.ID));
    // The size of the screen in pixels and the height that is free, counted from below: 0.95 of
    // 1600 keeps 80 pixels at the top for a camera.
    for (const auto& [screen, free] : {std::pair(vec2(720, 1280), 1.f), {{360, 640}, 1.f}, {{720, 1600}, 0.95f}}) {
      SCOPED_TRACE(parts.back() + " on a screen " + std::to_string(screen.y) + " high");
      Use<Input>().SetScreenSize(screen);
      SafeArea::Set({vec2(0), {1, free}});
      game.Run(0.1s);
      ExpectApart(parts);
      // A point 15 units inside the counter's lower left corner, turned from canvas units into
      // pixels for the pointer: at two units to a pixel, 115 becomes 57.5. The counter has to be
      // the first thing hit there, which also finds covers that aren't in the list.
      const auto hits = Use<Pointers>().HitsAt((Seen(parts.back()).min + 15.f) / ScreenToCanvas(vec2(1)));
      EXPECT_TRUE(!hits.empty() && hits.front().object == Find(parts.back())) << "it is cut off, or covered";
      // The bar moves down as the goods take more rows, and what stands below it has to stay
      // below.
      const float bar = Seen("MonsterInbreakPanel/TimeBG_obj").min.y;
      EXPECT_LT(Seen("UIMain/EFFAdv_Obj").max.y, bar);
      EXPECT_LT(Seen("NovicGuidePanel/Tips_obj").max.y, bar);
    }
  }
}

TEST_F(InSightTest, TheLongestTaskAndNewsLeaveTheCountdownsFree) {
  game.Run(8s); // the buttons come one by one
  // Both countdowns have to run, or their texts wouldn't be there to measure.
  CDMgr::Add_AllCD(SignalFire, 600);
  CDMgr::Add_AllCD(AdvBuff::GetAdvCDId(1, AdvType::regular), 6000);
  game.Run(1s);
  // Written straight into the text after the last Run, so that the game can't put the real task
  // back before it is measured. The m is a wide letter, and 200 of them are longer than any line
  // has room for.
  Find("UIMain/TaskText")->Get<Text>()->Set(std::string(200, 'm'));
  // The right edge of whichever reaches farther.
  const float taken = std::max(Seen("UIMain/m_TaskPanelBtn").max.x, Seen("UIMain/News").max.x);
  // Which of them stands beside the task depends on the buttons that one has by now.
  for (const char* countdown : {"UIMain/popCd_Text", "UIMain/regAdvCd_Text"})
    EXPECT_GT(Seen(countdown).min.x, taken) << countdown;
}

TEST_F(InSightTest, ATipLeavesFreeWhatItSpeaksOf) {
  Build("LumberCamp");
  game.Run(8s);
  // Screens with the free part of each: the second keeps 0.06 of 960, some 58 pixels, at the
  // bottom and 48 at the top.
  for (const auto& [screen, free] : {std::pair(vec2(720, 1280), Area{vec2(0), vec2(1)}),
                                     {{540, 960}, {{0, .06f}, {1, .95f}}},
                                     {{720, 1600}, {{0, .04f}, {1, .95f}}}}) {
    SCOPED_TRACE("on a screen " + std::to_string(screen.y) + " high");
    Use<Input>().SetScreenSize(screen);
    SafeArea::Set(free);
    game.Run(0.1s);
    ShowGameTip("The light reaches farther now!");
    game.Run(0.5s);
    ExpectApart({"UITips/Bar", "UIMain/m_TaskPanelBtn"});
    ScriptCommand::Play("open", "LumberCamp");
    game.Run(1s);
    // The tap brings a tip while the window is open, and now the window's own parts have to stay
    // free.
    game.Tap(*Find("UIWareHouse/m_UpBuildBtn"));
    game.Run(0.5s);
    ExpectApart({"UITips/Bar", "UIWareHouse/m_UpBuildBtn", "UIWareHouse/m_BuildName", "UIWareHouse/m_CloseBtn"});
    // Not covering the button isn't enough: the 100 units above it belong to the prices that the
    // tip speaks of.
    EXPECT_GT(Seen("UITips/Bar").min.y, Seen("UIWareHouse/m_UpBuildBtn").max.y + 100) << "there are the prices";
    // The next round begins with the main screen, so the window has to be gone, and the tip gets
    // time to leave.
    UIMgr::Ins().HideUI("UIWareHouse");
    game.Run(3s);
  }
}

TEST_F(InSightTest, TheGuidesWordsLeaveAWindowsTitleAndCrossFree) {
  auto* guide = game.Show<NovicGuidePanel>();
  // The guide's words are there before the window and stay through all three sizes, so they have
  // to find a new place each time.
  guide->SetTipsText(texts::t47::camp);
  UIMgr::Ins().ShowUI("UIBuCreat");
  for (const vec2 screen : {vec2(720, 1280), vec2(540, 960), vec2(720, 1600)}) {
    Use<Input>().SetScreenSize(screen);
    game.Run(1s);
    ExpectApart({"NovicGuidePanel/Tips_obj", "UIBuCreat/m_UiTittle", "UIBuCreat/m_CloseBtn"});
  }
}

TEST_F(InSightTest, NobodyTalksOverAnotherOrBelowTheCountdowns) {
  ScriptCommand::Play("hire", "600");
  ScriptCommand::Play("view", "0,4 30");
  game.Run(1s);
  SceneObject &one = game.GetWorld().Scene().AddChild("one"), &other = game.GetWorld().Scene().AddChild("other");
  // Eight units apart in depth, so that at first both have room to speak.
  one.transform.SetPosition({0, 0, 6});
  other.transform.SetPosition({0, 0, -2});
  // Gives the bubble, or null if the speaker isn't allowed to speak now.
  const auto say = [](SceneObject& who) { return MapCWMgr::Ins().ParabolComplete(who, "Somebody has a lot to say"); };
  const Ref<DialogWorld> first = say(one), second = say(other);
  ASSERT_TRUE(first && second);
  // Words that give way are hidden, not destroyed, so the bubble can still be asked afterwards.
  const auto read = [](const Ref<DialogWorld>& words) { return words->msgBackground->Object().Active(); };
  game.Run(0.5s);
  EXPECT_TRUE(read(first) && read(second));
  float edge = 0;
  // Walks the speaker to the right until he is out of sight and keeps the farthest right edge that
  // his bubble reached. Each edge is measured before the next step, when the bubble has had 0.02 s
  // to follow.
  for (float x = 0; DialogWorld::Seen(other); x += 0.2f) {
    edge = std::max(edge, CanvasArea(*Rect::Of(second->msgBackground->Object())).max.x);
    other.transform.SetPosition({x, 0, -2});
    game.Run(0.02s);
  }
  // However far he walks, the bubble stops at the left edge of the column with the countdowns.
  EXPECT_LE(edge, Seen("UIMain/EFFAdv_Obj").min.x);
  // Half a unit beside the first speaker, where both bubbles can't be read. The one who was there
  // first keeps his words.
  other.transform.SetPosition({0.5f, 0, 6});
  game.Run(0.1s);
  EXPECT_TRUE(read(first));
  EXPECT_FALSE(read(second)) << "he has walked to somebody who speaks";
}

TEST_F(InSightTest, WhoSpeaksAsSoonAsAnotherHasEndedIsHeard) {
  ScriptCommand::Play("view", "0,4 30");
  game.Run(1s);
  SceneObject& speaker = game.GetWorld().Scene().AddChild("speaker");
  speaker.transform.SetPosition({0, 0, 4});
  // Really tries to speak and tells whether it worked, so each call may begin a new speech.
  const auto say = [&] { return MapCWMgr::Ins().ParabolComplete(speaker, "Sails on the horizon!") != nullptr; };
  ASSERT_TRUE(say());
  EXPECT_FALSE(say()) << "one after the other";
  // Tries again as the game runs, and succeeds as soon as the first words have ended. If they
  // blocked the speaker for good, RunUntil would give up and return false.
  EXPECT_TRUE(game.RunUntil(say));
}

TEST_F(InSightTest, NewsOfATaskNeverLiesOverAWindow) {
  const auto said = [] { return Find("UITaskCompleteTips/TaskCompleteItem") != nullptr; };
  game.Run(1s);
  UIMgr::Ins().ShowUI("UIBuCreat");
  // Ends a task by hand; OnTaskReady then brings the news as in play, though a window is open.
  TaskMgr::GetCurTaskStage()->curTaskInfoList.front()->waitComplet = true;
  TaskMgr::OnTaskReady();
  game.Run(1s);
  EXPECT_FALSE(said()) << "it waits";
  UIMgr::Ins().HideUI("UIBuCreat");
  // The news wasn't dropped: it comes when the window has closed.
  game.Run(0.5s);
  EXPECT_TRUE(said());
  // No time runs between this tap and the check, so the news has to go at once and not fade behind
  // the window that opens.
  game.Tap(*Find("UIMain/build_Btn"));
  EXPECT_FALSE(said()) << "it gives way";

  // Such an answer doesn't wait for the window to close, unlike the news above.
  UITaskCompleteTips::Say("Not yet", false);
  game.Run(1s);
  EXPECT_TRUE(said()) << "the answer to a tap in the window";
  game.Run(3s);
  EXPECT_FALSE(UIMgr::Ins().IsOpen("UITaskCompleteTips"));
}

TEST_F(InSightTest, NewsOfATaskMakesRoomForTheGoodsThatItBrought) {
  Use<Input>().SetScreenSize({720, 1600});
  // The goods have the least room at the top here, with a twentieth of the height cut off.
  SafeArea::Set({vec2(0), {1, 0.95f}});
  game.Run(1s);
  UITaskCompleteTips::Say("A task is done!", true);
  for (const auto& good : PZBMainRes_DataGetter::GetArray()) {
    if (good.ID == StaticValue::DiamPropID) continue;
    // Each good adds a counter while the news is still up, so the news has to move on. The short
    // runs of 0.1 s keep the whole loop within the time that it stays.
    GlobalFunction::AddProp(good.ID, 1);
    game.Run(0.1s);
    const std::string counter = "UIMain/Good" + std::to_string(good.ID);
    ASSERT_TRUE(Find("UITaskCompleteTips/TaskCompleteItem"));
    ExpectApart({counter, "UITaskCompleteTips/TaskCompleteItem/completeIcon"});
  }
}

TEST_F(InSightTest, TheGatherersFlagIsPlantedOnLandThatOneSees) {
  Build("LumberCamp");
  BuildingBase& camp = *BuildingMgr::Ins().OfID(StaticValue::m_WoodBuildID).front();
  WareHouseResSelect::ShowSelect(dynamic_cast<WareHouseBuildingInfo&>(*camp.m_BuildInfoBase));
  game.Run(1s);
  const Ref<WareHouseResSelect> flag = BuildingMgr::Ins().Object().GetBelow<WareHouseResSelect>();
  // The player can plant the flag only while this button can be pressed.
  const auto yes = [] { return Find("WorldUIPanel/m_AffiremBtn")->Get<Button>()->interactable; };
  const struct {
    const char* where;
    vec3 at;
    // Whether the button has to accept the place.
    bool fits;
  } places[] = {{"beside its camp", flag->Where().Position(), true},
                {"in the woods", WMMgr::Ins().GetWildMine(WildMinesType::_wood, vec3(0))->Where().Position(), true},
                {"in the sea", {0, 0, 20}, false},
                {"under the clouds", {0, 0, -25}, false}};
  for (const auto& place : places) {
    // The map has a tile at each of these places, so a refusal comes from what is there and not
    // from the end of the map.
    ASSERT_TRUE(GridMapMgr::Ins().GetMapGrid(place.at)) << place.where;
    flag->Where().SetPosition(place.at);
    // The button judges the new place as the game runs, not when the position is set.
    game.Run(0.1s);
    EXPECT_EQ(yes(), place.fits) << place.where;
  }
}

TEST_F(InSightTest, TheGatherersFlagStandsFreeBetweenItsBubbleAndItsButtons) {
  Build("Hut");
  // With the hut standing close by, the flag has to find a tile that nobody occupies, which is
  // checked below.
  Build("LumberCamp"); // behind it
  BuildingBase& camp = *BuildingMgr::Ins().OfID(StaticValue::m_WoodBuildID).front();
  WareHouseResSelect::ShowSelect(dynamic_cast<WareHouseBuildingInfo&>(*camp.m_BuildInfoBase));
  game.Run(2s);
  ExpectApart({"NovicGuidePanel/Tips_obj", "WorldUIPanel/Pin"});
  const Transform& flag = BuildingMgr::Ins().Object().GetBelow<WareHouseResSelect>()->Object().Find("Flag")->transform;
  EXPECT_FALSE(GridMapMgr::Ins().GetMapGrid(flag.Position())->g_isOccupy());
  // From near to far: the flag shrinks on the screen while bubble and buttons keep their size, so
  // fixed distances in the world wouldn't fit all three.
  for (const int distance : {25, 45, 70}) {
    ScriptCommand::Play("view", Format("{0},{1} {2}", flag.Position().x, flag.Position().z, distance));
    game.Run(1s);
    // The foot and the top of the flag as heights on the canvas; the top is one unit up in the
    // flag's own space.
    const float foot = WorldUIBase::OnCanvas(flag.Position()).y, top = WorldUIBase::OnCanvas(flag.ToWorld({0, 1, 0})).y;
    const float bubble = Seen("WorldUIPanel/Pin/Tail").min.y;
    EXPECT_GT(bubble, top) << distance;
    // The bubble's tail points at the flag: with the top at 400 it has to end between 400 and 430.
    EXPECT_LT(bubble, top + 30) << distance;
    EXPECT_LT(Seen("WorldUIPanel/m_AffiremBtn").max.y, foot) << distance;
  }
}

TEST_F(InSightTest, TheGatherersFlagIsDraggedByItsBubbleToo) {
  Build("LumberCamp");
  BuildingBase& camp = *BuildingMgr::Ins().OfID(StaticValue::m_WoodBuildID).front();
  WareHouseResSelect::ShowSelect(dynamic_cast<WareHouseBuildingInfo&>(*camp.m_BuildInfoBase));
  game.Run(2s);
  const Ref<WareHouseResSelect> flag = BuildingMgr::Ins().Object().GetBelow<WareHouseResSelect>();
  // Both are kept, because a drag could move the flag or the view, and here it may move the flag
  // alone.
  const vec3 flagBefore = flag->Where().Position(), viewBefore = Camera::Main()->Where().Position();
  const Area bubble = Seen("WorldUIPanel/Pin");
  Input& input = game.GetWorld().Use<Input>();
  // From canvas units to pixels, as a finger reports them: 360 on a canvas 720 wide is 540 on a
  // screen of 1080.
  const vec2 from = bubble.Center() * input.ScreenSize() / CanvasSize();
  // How far the finger has gone to the left, in pixels. It goes down at 0, moves to 40, 80 and
  // 120, and is lifted at 121.
  for (float way : {0.f, 40.f, 80.f, 120.f, 121.f}) {
    input.Report(0,
                 way == 0    ? TouchPhase::Began
                 : way > 120 ? TouchPhase::Ended
                             : TouchPhase::Moved,
                 from - vec2(way, 0));
    // A run after each report, so that the game sees them as a movement and not all in one step.
    game.Run(0.1s);
  }
  // The way of the finger is about 3 units on the ground. The tolerance is wide, as the flag
  // needn't follow exactly, but a flag that stayed where it was would fail.
  EXPECT_NEAR(flag->Where().Position().x, flagBefore.x - 3, 1.5f);
  EXPECT_NEAR(flag->Where().Position().z, flagBefore.z, 0.6f);
  // Exactly equal: the view mustn't move at all while the bubble is dragged.
  EXPECT_EQ(Camera::Main()->Where().Position(), viewBefore);
}

} // namespace
} // namespace Orbek
