// What a finger does to the interface, and what the game may ask about it.
#include "engine/ui/button.h"
#include "engine/ui/drop_down.h"
#include "engine/ui/group.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "engine/ui/text_input.h"
#include "engine/ui/toggle.h"
#include "engine/world/camera.h"
#include "tests/engine/ui/interface_fixture.h"

namespace ember {
namespace {

// What the handlers heard, in order. Held is made from JSON by its name, so it reaches this log as
// a global; each test starts by clearing it.
std::string story;

// Sits beside a Button on the same object and writes down the raw press events, so tests can tell
// a press from a click.
struct Held : Component, PressHandler {
  void OnDown(const Pointer&) override { story += "down "; }
  void OnUp(const Pointer&) override { story += "up "; }
  void OnExit(const Pointer&) override { story += "exit "; }
};
COMPONENT(Held)

struct ClosesOnPress : Component {
  // Looks at the input itself rather than waiting for a press handler, so it hides its object in
  // the very frame of the press.
  void OnFrame() override {
    if (InWorld().Use<Input>().Pressed()) Object().SetActive(false);
  }
};
COMPONENT(ClosesOnPress)

struct PointerTest : InterfaceTest {
  Pointers& pointers = world.Use<Pointers>();
  PointerTest() {
    story.clear();
    Load(R"({"name": "button", "rect": [200, 100], "layer": 10, "tag": "Monster", "Image": {}, "Button": {}, "Held": {},
        "children": [{"name": "icon", "rect": {"anchor": "left", "size": [60, 60]}, "Image": {}}]})");
    canvas->Find("button")->Get<Button>()->clicked.Listen(world.Persistent(), [] { story += "click "; });
    Frame();
  }
  // Hands over the log and empties it, so each check sees only what happened since the last.
  std::string Story() { return std::exchange(story, ""); }
  // The button covers x 260 to 460 and y 590 to 690 in the middle of the canvas. Icon lies on its
  // child, which reaches from 260 to 320; Beside lies above the button.
  static constexpr vec2 Middle{360, 640}, Icon{280, 640}, Beside{360, 900};
};

TEST_F(PointerTest, AClickNeedsPressAndReleaseOnTheSameButton) {
  Down(Icon);
  EXPECT_EQ(Story(), "down ");
  Run(0.1);
  // A held button shrinks to 0.9 of its size, and is back at 1 soon after the release.
  EXPECT_NEAR(Get("button").Where().LocalScale().x, 0.9f, 1e-3);
  Up(Middle); // its icon is a part of it
  EXPECT_EQ(Story(), "up click ");
  Run(0.2);
  EXPECT_EQ(Get("button").Where().LocalScale().x, 1);

  Down(Middle);
  Move(Beside);
  Up(Beside);
  // Leaving the button is told at once. The release still brings its up, so that downs and ups
  // stay paired, but no click.
  EXPECT_EQ(Story(), "down exit up ");
}

// A window opens under the finger; its buttons, or the veil that closes it, lie where the button was.
TEST_F(PointerTest, ADoubleTapMeansWhatItsFirstTapMet) {
  Load(R"({"name": "window", "active": false, "rect": "fill", "Image": {}, "Button": {}})");
  SceneObject& window = *canvas->Child("window");
  window.Get<Button>()->clicked.Listen(world.Persistent(), [] { story += "closes "; });
  // Runs after the listener that writes "click", in the same tap, so the window already covers the
  // button when the second tap comes.
  canvas->Find("button")->Get<Button>()->clicked.Listen(world.Persistent(), [&] { window.SetActive(true); });
  Tap(Middle);
  // Drops what the first tap wrote.
  Story();
  Run(0.1);
  Tap(Middle);
  // The second tap reaches neither the button, which is covered, nor the window, which wasn't
  // there at the first tap.
  EXPECT_EQ(Story(), "");
  // A tap at another place isn't taken for the second half of a double tap, so it counts without a
  // wait.
  Tap(Beside);
  EXPECT_EQ(Story(), "closes ");
  Run(0.4);
  Tap(Middle);
  // The listener only writes a word and the window stays open; after a pause the same place works
  // again.
  EXPECT_EQ(Story(), "closes ");
}

// "Finish now, 45 diamonds" appears where "Upgrade" was.
TEST_F(PointerTest, ACarefulButtonTakesNoSecondTapThatMeantWhatWasThereBefore) {
  Button& upgrade = *canvas->Find("button")->Get<Button>();
  Load(R"({"name": "costly", "active": false, "rect": [200, 100], "Image": {}, "Button": {"careful": true}})");
  SceneObject& costly = *canvas->Child("costly");
  costly.Get<Button>()->clicked.Listen(world.Persistent(), [] { story += "paid "; });
  // The costly button takes the place of the first one while the click is still being handled.
  upgrade.clicked.Listen(world.Persistent(), [&] {
    upgrade.Object().SetActive(false);
    costly.SetActive(true);
  });
  Tap(Middle);
  Story();
  // Each round takes two frames and 0.1 seconds, about 0.13 in all. An impatient finger thus taps
  // for half a second, and not one of the taps may pay.
  for (int i = 0; i < 4; ++i) {
    Tap(Middle);
    Run(0.1);
  }
  EXPECT_EQ(Story(), "");
  EXPECT_TRUE(costly.Get<Button>()->Waits());
  // A pause of more than a second ends the wait, and from then on even two quick taps both count.
  Run(1.2);
  Tap(Middle);
  Tap(Middle); // now it is meant
  EXPECT_EQ(Story(), "paid paid ");
}

TEST_F(PointerTest, AHiddenObjectGetsItsUpFirst) {
  Down(Middle);
  canvas->Find("button")->SetActive(false);
  // The up comes from within SetActive, before another frame runs, and without a click. A handler
  // can therefore rely on an up for its down even when its object is hidden.
  EXPECT_EQ(Story(), "down up ");
  canvas->Find("button")->SetActive(true);
  // Hiding also undoes the shrinking; otherwise the button would come back small.
  EXPECT_EQ(Get("button").Where().LocalScale().x, 1);
  Up(Middle);
  // The real release finds no press left to end, so there is no second up.
  EXPECT_EQ(Story(), "");
}

TEST_F(PointerTest, SwitchedOffButtonsGiveNoClicksButOthersStillHear) {
  Button& button = *canvas->Find("button")->Get<Button>();
  button.SetEnabled(false);
  Tap(Middle);
  // The press still goes to the object, and Held hears it; only the click is held back. The same
  // is true of interactable below, which leaves the component enabled.
  EXPECT_EQ(Story(), "down up ");
  button.SetEnabled(true);
  button.interactable = false;
  Tap(Middle);
  EXPECT_EQ(Story(), "down up ");
  button.clicked(); // from code it always works
  EXPECT_EQ(Story(), "click ");
}

TEST_F(PointerTest, GroupsPutWindowsToSleepOrLetFingersThrough) {
  Load(R"({"name": "window", "rect": "fill", "Image": {}, "Button": {}, "Group": {"interactable": false}})");
  Frame();
  Tap(Middle); // a closing window: covers, but hears nothing
  EXPECT_EQ(Story(), "");
  EXPECT_TRUE(pointers.OverInterface());
  // Now fingers pass through the window and its children to the button behind.
  canvas->Find("window")->Get<Group>()->blocks = false;
  Tap(Middle);
  EXPECT_EQ(Story(), "down up click ");
}

TEST_F(PointerTest, TheGameAsksForTheButtonUnderTheFinger) {
  Load(R"({"name": "veil", "rect": "fill", "Image": {"color": [0, 0, 0, 0]}})"); // can't be seen, but counts
  Frame();
  Down(Middle);
  // This looks past the veil to the nearest object with a Button, though the press itself stops at
  // the veil, as the empty story shows.
  const auto hit = pointers.ButtonUnder();
  ASSERT_TRUE(hit);
  EXPECT_EQ(hit->layer, 10);
  EXPECT_EQ(hit->tag, "Monster");
  EXPECT_EQ(Story(), "");
  Up(Middle);
  Down(Beside);
  // Only the veil is here, and it has no Button. It still counts as interface.
  EXPECT_FALSE(pointers.ButtonUnder());
  EXPECT_TRUE(pointers.OverInterface());
}

TEST_F(PointerTest, APressThatClosesAPopUpDoesntReachWhatIsBehindIt) {
  Load(R"({"name": "popup", "rect": "fill", "Image": {}, "ClosesOnPress": {}})");
  // Hidden so that nothing but the pop-up is left to be hit.
  canvas->Find("button")->SetActive(false);
  Frame();
  Down(Beside);
  EXPECT_FALSE(canvas->Find("popup")->Active());
  // The answer holds for the whole frame of the press. If it changed with the pop-up, game code
  // that asks later in the frame would take the press for one on the world.
  EXPECT_TRUE(pointers.OverInterface()); // still, in this frame
  Move(Beside + vec2(1));
  EXPECT_FALSE(pointers.OverInterface());
}

TEST_F(PointerTest, AListTakesOverAfterTenUnits) {
  Load(R"({"name": "list", "rect": [400, 300], "Image": {}, "Mask": {}, "ScrollView": {}, "children": [
      {"name": "content", "rect": {"left": 0, "right": 0, "top": 0, "height": 1000}, "children": [
        {"name": "card", "rect": [400, 1000], "Image": {}, "Held": {}, "Button": {}}]}]})");
  canvas->Find("card")->Get<Button>()->clicked.Listen(world.Persistent(), [] { story += "click "; });
  Frame();
  ScrollView& list = *canvas->Find("list")->Get<ScrollView>();
  Down(Middle);
  Move(Middle + vec2(0, 10));
  Up(Middle + vec2(0, 10));
  // Ten units are still a tap with an unsteady finger.
  EXPECT_EQ(Story(), "down up click ");
  Down(Middle);
  Move(Middle + vec2(0, 11));
  // With the eleventh unit the list takes the finger: the card gets exit and up, and can't be
  // clicked by this press any more.
  EXPECT_EQ(Story(), "down exit up ");
  for (int i = 2; i < 8; ++i) Move(Middle + vec2(0, 11 * i));
  const float held = list.VerticalPosition();
  // The finger has moved 77 units by now, but the first 11 went into taking over, so the list
  // moved 66. Its whole way is 1000 - 300 = 700.
  EXPECT_NEAR((1 - held) * 700, 66, 0.1);
  Up(Middle + vec2(0, 88));
  // The card had its up when the list took over, so the release tells it nothing.
  EXPECT_EQ(Story(), "");
  Run(1);
  EXPECT_LT(list.VerticalPosition(), held - 0.1f); // it flies on
  Run(5);
  // The flight ends within the content, whose end is at 0.
  EXPECT_GE(list.VerticalPosition(), 0);
  EXPECT_EQ(pointers.HitsAt(Beside).size(), 0u); // what the mask hides can't be touched
}

TEST_F(PointerTest, ASliderFollowsTheFinger) {
  Load(R"({"name": "slider", "rect": [200, 40], "Image": {}, "Slider": {"most": 10}, "children": [
      {"name": "fill", "rect": "fill", "Image": {}}, {"name": "knob", "rect": [40, 40], "Image": {}}]})");
  Frame();
  Slider& slider = *canvas->Find("slider")->Get<Slider>();
  Down(Middle + vec2(50, 0));
  // The slider runs from 260 to 460, so 410 is three quarters of the way, and 0.75 * 10 = 7.5.
  EXPECT_NEAR(slider.Get(), 7.5f, 1e-3);
  EXPECT_NEAR(Get("knob").Where().LocalPosition().x, 50, 1e-3);
  Move(Middle + vec2(500, 0));
  // The finger may leave the slider and is still followed; the value stops at the most.
  EXPECT_EQ(slider.Get(), 10);
  slider.SetEnabled(false);
  // Switched off it still obeys code, and the knob goes along: 5 of 10 is the middle, x 0.
  slider.Set(5);
  EXPECT_NEAR(Get("knob").Where().LocalPosition().x, 0, 1e-3);
}

TEST_F(PointerTest, ButtonsInTheWorldFaceTheCameraAndCanBePressed) {
  // It reaches to x 460 and could lie in the way of the taps below.
  canvas->Find("button")->SetActive(false);
  SceneObject& camera = world.Scene().AddChild("camera");
  camera.transform.SetPosition({4, 30, 10});
  camera.transform.LookAt({2, 0, 0});
  camera.Add<Camera>();
  SceneObject& building = world.Scene().AddChild("building");
  building.transform.SetPosition({2, 0, 0});
  // At a scale of 0.01 the button's 200 units are 2 units of the world to the side of the
  // building.
  Load(R"({"name": "ring", "scale": 0.01, "Canvas": {"world": true}, "children": [
      {"name": "collect", "rect": {"size": [100, 100], "pos": [200, 0]}, "Image": {}, "Button": {}}]})",
       &building);
  Rect& collect = *Rect::Of(*building.Find("collect"));
  collect.Get<Button>()->clicked.Listen(world.Persistent(), [] { story += "click "; });
  Frame();
  const vec2 seen = ToScreen(collect, collect.Where().Position());
  EXPECT_GT(seen.x, 400); // to the right of the building, which is in the middle of the screen
  EXPECT_NEAR(seen.y, 640, 1);
  // ToScreen gives pixels and Tap takes canvas units, so this needs a screen on which both are the
  // same.
  Tap(seen);
  // Past the button's left edge, so only the first tap gives a click.
  Tap(seen - vec2(60, 0));
  EXPECT_EQ(Story(), "click ");
}

TEST_F(PointerTest, TypingChoosingAndSwitching) {
  Load(R"({"name": "input", "rect": [200, 40], "Image": {}, "TextInput": {}, "children": [
      {"name": "line", "rect": "fill", "Text": {}}, {"name": "hint", "rect": "fill", "Text": {}}]})");
  Load(R"({"name": "choice", "rect": {"size": [200, 40], "pos": [0, 200]}, "Image": {},
      "DropDown": {"options": ["one", "two"]}, "children": [{"name": "line", "rect": "fill", "Text": {}},
        {"name": "list", "rect": {"top": 40, "width": 200, "height": "fit"}, "Column": {}, "children": [
          {"name": "option", "rect": [200, 40], "Image": {}, "Button": {}, "children": [
            {"name": "text", "rect": "fill", "Text": {}}]}]}]})");
  Load(R"({"name": "switch", "rect": {"size": [200, 40], "pos": [0, 400]}, "Image": {}, "Toggle": {},
      "children": [{"name": "on"}, {"name": "off"}]})");
  Frame();
  TextInput& text = *canvas->Find("input")->Get<TextInput>();
  Tap(Middle);
  // Each "\b" removes one whole character: first the x, then the Chinese sign with all its three
  // bytes.
  for (const char* typed : {"岛x", "\b", "\b", "ok"}) {
    input.ReportText(typed);
    Frame();
  }
  EXPECT_EQ(text.Get(), "ok");
  // Counted in bytes: "ok" has 2 and the sign 3, which makes 5. A sign is taken whole or not at
  // all, so no broken text remains.
  text.longest = 4;
  input.ReportText("岛"); // has no room as a whole
  Frame();
  EXPECT_EQ(text.Get(), "ok");
  EXPECT_TRUE(text.Editing());

  DropDown& choice = *canvas->Find("choice")->Get<DropDown>();
  Tap(Middle + vec2(0, 200)); // also ends the typing
  EXPECT_FALSE(text.Editing());
  // The list opens right below the choice, whose lower edge is at 820. Its rows of 40 have their
  // middles at 800 and 760, and this is 760.
  Tap(Middle + vec2(0, 120)); // the second row
  EXPECT_EQ(choice.Get(), 1);
  EXPECT_EQ(canvas->Find("choice/line")->Get<Text>()->Get(), "two");
  // Choosing a row also closes the list.
  EXPECT_FALSE(canvas->Find("choice/list")->Active());

  Tap(Middle + vec2(0, 400));
  // The toggle begins switched off; one tap shows the child "on" and hides "off".
  EXPECT_TRUE(canvas->Find("switch/on")->Active());
  EXPECT_FALSE(canvas->Find("switch/off")->Active());
}

TEST_F(PointerTest, AListWhoseRowLacksSomethingSaysSo) {
  std::vector<std::string> said;
  // Declared after the list of lines it writes to, so it is gone before that list is.
  const LogListener listener([&](const LogLine& line) { said.push_back(line.text); });
  Load(R"({"name": "choice", "rect": [200, 40], "Image": {}, "DropDown": {"options": ["one"]}, "children": [
      {"name": "line", "Text": {}}, {"name": "list", "children": [{"name": "option", "Button": {}}]}]})");
  Frame();
  // Exactly one line may be logged: the row has a button but no text to write an option into.
  EXPECT_THAT(said, testing::ElementsAre(testing::HasSubstr("needs a text")));
}

} // namespace
} // namespace ember
