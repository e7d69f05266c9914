// Sizes and places of interface objects, read in the call that changes them.
#include "engine/ui/scroll_view.h"
#include "engine/ui/stack.h"
#include "engine/ui/text.h"
#include "tests/engine/ui/interface_fixture.h"

namespace ember {
namespace {

using LayoutTest = InterfaceTest;

TEST_F(LayoutTest, TheCanvasLeavesRoomForTheDesignOnEveryScreen) {
  // Pixels, then canvas units. The smaller of width / 720 and height / 1280 is the scale:
  // 1080x2400 gives 1.5 and 1.875, so 1.5 counts and the canvas is 720x1600. The wider 1536x2048
  // is divided by 1.6 and gets 960x1280.
  const std::pair<vec2, vec2> screens[] = {
      {{720, 1280}, {720, 1280}}, {{1080, 2400}, {720, 1600}}, {{1536, 2048}, {960, 1280}}};
  for (auto& [screen, size] : screens) {
    input.SetScreenSize(screen);
    Frame();
    EXPECT_EQ(Rect::Of(*canvas)->Size(), size);
    // The canvas keeps its scale in the world; only its size in units follows the screen.
    EXPECT_EQ(canvas->transform.Scale().x, 1 / 120.f);
  }
}

TEST_F(LayoutTest, RectanglesAreWrittenInManyWays) {
  Load(R"({"name": "box", "rect": [400, 200]})");
  // Every case is placed in the box of 400x200. With the anchors [0.5, 0, 1, 1] and left 8, for
  // example, the rectangle runs from 200 + 8 to 400, so it is 192 wide and begins at 208.
  const struct {
    const char* rect;
    vec2 size, lowerLeft; // in the box
  } cases[] = {
      {R"("fill")", {400, 200}, {0, 0}},
      {R"([100, 50])", {100, 50}, {150, 75}},
      {R"({"anchor": "top-right", "size": [100, 50]})", {100, 50}, {300, 150}},
      {R"({"anchor": "top", "size": [100, 50], "pos": [0, -24]})", {100, 50}, {150, 126}},
      {R"({"left": 40, "right": 60, "top": 10, "height": 80})", {300, 80}, {40, 110}},
      {R"({"inset": 4})", {392, 192}, {4, 4}},
      {R"({"anchors": [0.5, 0, 1, 1], "left": 8, "right": 0, "top": 0, "bottom": 0})", {192, 200}, {208, 0}},
      {R"({"anchor": "bottom-left", "size": [100, 50], "pivot": [1, 0]})", {100, 50}, {0, 0}},
  };
  for (auto& [rect, size, lowerLeft] : cases) {
    Load((std::string(R"({"name": "it", "rect": )") + rect + "}").c_str(), canvas->Child("box"));
    Rect& it = Get("it");
    EXPECT_EQ(it.Size(), size) << rect;
    // Local positions count from the middle of the box, so half its size, (200, 100), is added to
    // count from its lower left corner.
    EXPECT_EQ(vec2(it.Where().LocalPosition()) + it.LocalArea().min + vec2(200, 100), lowerLeft) << rect;
    // All cases use the same name, so this one must go before Get looks for the next.
    it.Object().Destroy();
  }
}

TEST_F(LayoutTest, APointOfTheScreenIsTheSamePlaceUnderAnyAnchor) {
  input.SetScreenSize({1080, 2400});
  const vec2 pixels(270, 600);
  EXPECT_EQ(ScreenToCanvas(pixels), vec2(180, 400));
  // The same point, 180 units from the left, as each anchor sees it. An anchor also sets the
  // pivot, so half the width of 10 counts at the sides: 180 - 5 = 175 from the left, 180 - 360 =
  // -180 from the middle, 180 + 5 - 720 = -535 from the right.
  const std::pair<const char*, float> anchors[] = {{"bottom-left", 175}, {"center", -180}, {"top-right", -535}};
  for (auto& [anchor, x] : anchors) {
    Load((std::string(R"({"name": "it", "rect": {"size": [10, 10], "anchor": ")") + anchor + "\"}}").c_str());
    Rect& it = Get("it");
    it.Where().SetPosition(*ScreenToPlane(it, pixels));
    const vec2 back = ToScreen(it, it.Where().Position());
    EXPECT_NEAR(back.x, 270, 0.1);
    EXPECT_NEAR(back.y, 600, 0.1);
    EXPECT_NEAR(it.AnchoredPosition().x, x, 0.1);
    // The three positions stay in step, whichever is written.
    it.SetAnchoredPosition({7, 8});
    EXPECT_EQ(it.AnchoredPosition(), vec2(7, 8));
    it.Where().SetLocalPosition(it.Where().LocalPosition() + vec3(1, 0, 0));
    EXPECT_NEAR(it.AnchoredPosition().x, 8, 1e-3);
    it.Object().Destroy();
  }
}

TEST_F(LayoutTest, AnElementStaysInPlaceUnderAnotherParent) {
  Load(R"({"name": "small", "rect": {"anchor": "left", "size": [100, 100]}})");
  Load(R"({"name": "it", "rect": {"anchor": "top-right", "size": [40, 40], "pos": [-10, -20]}})");
  Rect& it = Get("it");
  const vec3 place = it.Where().Position();
  // By default the place in the world is kept, and the local position is worked out anew for the
  // new parent.
  it.Object().SetParent(Get("small").Object());
  EXPECT_NEAR(glm::distance(it.Where().Position(), place), 0, 1e-4);
  // With false the world place is given up, and the element lands at the origin of the canvas.
  it.Object().SetParent(*canvas, false);
  EXPECT_EQ(it.Where().LocalPosition(), vec3(0));
}

// The content is as wide as the list and as high as its column needs: a padding of 20 on each side
// and 10 between rows.
constexpr const char* List =
    R"({"name": "list", "rect": [300, 400], "ScrollView": {}, "Mask": {}, "Image": {}, "children": [
    {"name": "content", "rect": {"left": 0, "right": 0, "top": 0, "height": "fit"},
     "Column": {"spacing": 10, "padding": 20, "stretch": true}}]})";

TEST_F(LayoutTest, AListIsFilledScrolledToItsEndAndReadInOneCall) {
  Load(List);
  ScrollView& list = *canvas->Find("list")->Get<ScrollView>();
  Rect& content = Get("content");
  for (int i = 0; i < 10; ++i) {
    SceneObject& row = content.Object().AddChild("row");
    row.Add<Rect>().SetSize({50, 90});
  }
  // Padding, ten rows and nine gaps make 1030, and no frame has to pass before it can be read.
  EXPECT_EQ(content.Height(), 40 + 10 * 90 + 9 * 10);
  // The row asked for 50, but the column stretches it to 300 less twice the padding of 20.
  EXPECT_EQ(Rect::Of(*content.Object().Child(3))->Width(), 260);
  // 1 is the top of the list and 0 its end.
  EXPECT_EQ(list.VerticalPosition(), 1);
  list.SetVerticalPosition(0);
  const Rect& last = *Rect::Of(*content.Object().Child(9));
  // Its lower edge lies the padding above that of the list.
  EXPECT_NEAR(Get("list").Where().ToLocal(last.Where().ToWorld({0, -45, 0})).y, -200 + 20, 0.01);

  // Hidden rows give their room to the others at once.
  for (int i = 0; i < 8; ++i) content.Object().Child(i)->SetActive(false);
  // A hidden row takes neither its height nor a gap: 40 + 180 + 10 = 230.
  EXPECT_EQ(content.Height(), 40 + 2 * 90 + 10);
  Run(2); // what is smaller than the view goes back to its top
  // The sum is the upper edge of the content, and 200 is that of the list, which is 400 high.
  EXPECT_NEAR(content.Where().LocalPosition().y + content.Height() / 2, 200, 0.5);
}

TEST_F(LayoutTest, RowsShareWhatIsLeft) {
  Load(R"({"name": "tabs", "rect": [320, 80], "Row": {"spacing": 10}, "children": [
      {"name": "a", "rect": {"height": 80, "grow": 1}}, {"name": "b", "rect": {"height": 80, "grow": 1}},
      {"name": "c", "rect": [50, 40]}, {"name": "badge", "rect": {"anchor": "top-right", "size": [20, 20], "free": true}}]})");
  // 320 less two gaps of 10 and the 50 of c leaves 250 for two that grow alike. The badge is free,
  // so it takes no room and no gap.
  EXPECT_EQ(Get("a").Width(), 125);
  // From the left edge at -160 past a and the gap, then half of b: 37.5.
  EXPECT_EQ(Get("b").Where().LocalPosition().x, -160 + 125 + 10 + 62.5f);
  EXPECT_EQ(Get("badge").Where().LocalPosition().x, 150);
  Get("c").Object().SetActive(false);
  // One gap and two elements remain: (320 - 10) / 2.
  EXPECT_EQ(Get("a").Width(), 155);
}

TEST_F(LayoutTest, ANumberStaysWholeWhileTheWordsBesideItCanWrap) {
  Load(R"({"name": "pill", "rect": [200, 80], "Row": {"spacing": 10}, "children": [
      {"name": "words", "rect": {"width": "fit", "height": 80}, "Text": {"text": "Gather four hundred iron ingots"}},
      {"name": "count", "rect": {"width": "fit", "height": 80}, "Text": {"text": "400/400", "wrap": false}}]})");
  // The number gets the width of its text on one line; the words must do with what remains of 190.
  EXPECT_EQ(Get("count").Width(), Get("count").Object().Get<Text>()->Natural(0));
  EXPECT_NEAR(Get("words").Width(), 200 - 10 - Get("count").Width(), 0.01);
}

} // namespace
} // namespace ember
