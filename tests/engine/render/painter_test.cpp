/*
 * Draws into a window of 100 by 100 and reads the picture back as letters, one for each mix of
 * full red, green and blue. The fixture begins a painting on black, the test adds to it, and the
 * first look at a pixel ends the painting and fetches the picture. All drawing must therefore come
 * before the first look; to paint again, a test clears `pixels` and calls Begin. One window serves
 * all tests of the fixture.
 */
#include "engine/content/sprite.h"
#include "engine/platform/window.h"
#include "engine/render/painter.h"
#include "tests/engine/ui/fonts.h"

namespace ember {
namespace {

constexpr vec4 Red(1, 0, 0, 1), Green(0, 1, 0, 1), Blue(0, 0, 1, 1), White(1);

// A picture of 100 x 100, on black.
class PainterTest : public testing::Test {
protected:
  static void SetUpTestSuite() { window = std::make_unique<Window>(Window::Options{"", {100, 100}, true}); }
  static void TearDownTestSuite() { window.reset(); }

  PainterTest() {
    painter.Begin(view); // makes the painter's own things first
    painter.End();
    painter.Begin(view);
    painter.DrawRectangle({screen}, {{0, 0, 0, 1}});
  }
  // What the picture shows, as letters: from the left to the right, or from the bottom to the top.
  char At(int x, int y) {
    if (pixels.empty()) {
      painter.End();
      pixels = window->Pixels();
    }
    // The picture is stored from the top row down with 4 bytes a pixel, while y counts from the
    // bottom: y 0 is row 99.
    const uint8_t* pixel = pixels.data() + (size_t(99 - y) * 100 + size_t(x)) * 4;
    // Red counts 1, green 2 and blue 4, so red with green gives 3, the "y" for yellow.
    const int bits = (pixel[0] > 127) | (pixel[1] > 127) << 1 | (pixel[2] > 127) << 2;
    return ".rgybmcw"[bits];
  }
  std::string Row(int y, std::initializer_list<int> columns) {
    std::string all;
    for (int x : columns) all += At(x, y);
    return all;
  }
  std::string Column(int x, std::initializer_list<int> rows) {
    std::string all;
    for (int y : rows) all += At(x, y);
    return all;
  }
  // The reverse of At: the place of a letter in the same list gives its channels, each 0 or 255.
  // There must be width times height letters.
  static std::shared_ptr<Sprite> MakeSprite(int width, int height, const std::string& letters, vec4 border = vec4(0)) {
    auto sprite = std::make_shared<Sprite>();
    sprite->width = width;
    sprite->height = height;
    sprite->border = border;
    for (char letter : letters) {
      const auto bits = std::string(".rgybmcw").find(letter);
      for (int channel = 0; channel < 3; ++channel) sprite->rgba.push_back(bits >> channel & 1 ? 255 : 0);
      sprite->rgba.push_back(255);
    }
    return sprite;
  }

  static inline std::unique_ptr<Window> window;
  const Area screen{{0, 0}, {100, 100}};
  // One unit is one pixel, with 0, 0 at the bottom left.
  const PainterView view{glm::ortho(0.f, 100.f, 0.f, 100.f), {100, 100}, 1};
  Painter painter;
  std::vector<uint8_t> pixels;
};

TEST_F(PainterTest, SlicedSpritesKeepTheirBorders) {
  const std::string rows = "rrrrggggbbbb";
  std::string letters;
  for (int i = 0; i < 12; ++i) letters += rows;
  const auto sprite = MakeSprite(12, 12, letters, {4, 4, 4, 4});
  // Stretched to 100 wide, the red and blue borders stay 4 pixels each, and the green middle takes
  // all from 4 to 96.
  painter.Draw(sprite, {{{0, 0}, {100, 40}}});
  // Two borders of 4 don't fit into a width of 4, so each shrinks to 2 and the green middle
  // vanishes.
  painter.Draw(sprite, {{{10, 60}, {14, 100}}}); // too narrow: the borders shrink
  EXPECT_EQ(Row(20, {1, 3, 5, 50, 94, 97, 99}), "rrgggbb");
  EXPECT_EQ(Row(80, {9, 10, 11, 12, 13, 14}), ".rrbb.");
}

TEST_F(PainterTest, FillsFromEachSide) {
  const auto sprite = MakeSprite(1, 1, "w");
  // The sprite covers 20 to 80. Across with 0.4 fills 24 of its 60 pixels, up to 44, so of the
  // four points only the left one at 25 is seen. Round counts clockwise in degrees from the top:
  // 0.3 is 108 degrees, from -10 to 98, which takes in top and right. Amounts beyond 0 and 1 are
  // clamped, and All ignores the amount.
  const struct {
    Fill fill;
    const char* seen; // top, right, bottom, left
  } cases[] = {
      {{Fill::Way::All, 0}, "wwww"},
      {{Fill::Way::Across, 0.4f}, "...w"},
      {{Fill::Way::Across, 0.4f, true}, ".w.."},
      {{Fill::Way::Up, 0.4f}, "..w."},
      {{Fill::Way::Up, 0.4f, true}, "w..."},
      {{Fill::Way::Across, 2}, "wwww"},
      {{Fill::Way::Across, -1}, "...."},
      {{Fill::Way::Round, 0.3f, false, -10}, "ww.."},
      {{Fill::Way::Round, 0.6f, false, -10}, "www."},
      {{Fill::Way::Round, 0.3f, true, 10}, "w..w"},
      {{Fill::Way::Round, 0.3f, false, 80}, ".ww."},
  };
  for (auto& [fill, seen] : cases) {
    // An empty `pixels` makes the next At end this painting and read it, instead of answering from
    // the case before.
    pixels.clear();
    painter.Begin(view);
    painter.DrawRectangle({screen}, {{0, 0, 0, 1}});
    painter.Draw(sprite, {{{20, 20}, {80, 80}}}, {}, fill);
    EXPECT_EQ(std::string({At(50, 75), At(75, 50), At(50, 25), At(25, 50)}), seen)
        << int(fill.way) << " " << fill.amount << " " << fill.backwards;
  }
}

TEST_F(PainterTest, MasksLieInOneAnotherAndMayBeTurned) {
  const mat4 turned = glm::rotate(glm::translate(mat4(1), {50, 50, 0}), glm::radians(45.f), vec3(0, 0, 1)); // a diamond
  // The square of 60 stands on its corner, so on row 50 it reaches about 42.4 to each side, from
  // 7.6 to 92.4; on row 80 only from 37.6 to 62.4.
  painter.PushMask({{{-30, -30}, {30, 30}}, turned});
  painter.DrawRectangle({screen}, {Red});
  // This mask covers the right half of the picture, but green must also stay inside the diamond:
  // it shows at 90 and not at 95.
  painter.PushMask({{{50, 0}, {100, 100}}});
  painter.DrawRectangle({screen}, {Green});
  painter.PopMask();
  // After one PopMask the diamond alone holds again, so blue may cross the middle at x 50.
  painter.DrawRectangle({{{45, 45}, {55, 55}}}, {Blue});
  painter.PopMask();
  painter.DrawRectangle({{{0, 0}, {5, 100}}}, {White});
  EXPECT_EQ(Row(50, {2, 6, 10, 40, 50, 60, 90, 95}), "w.rrbgg.");
  EXPECT_EQ(Row(80, {30, 45, 55, 70}), ".rg.");
}

TEST_F(PainterTest, MasksFollowThePerspective) {
  // The constructor has left a painting open, which must end before another camera can be set.
  painter.End();
  const mat4 camera = glm::perspective(glm::radians(90.f), 1.f, 0.1f, 100.f);
  painter.Begin({camera, {100, 100}, 1});
  // A floor seen from above; the mask keeps its nearer left part.
  const mat4 floor = glm::rotate(glm::translate(mat4(1), {0, -1, -2}), glm::radians(-90.f), vec3(1, 0, 0));
  // Turned by -90 degrees, the floor's y points away from the camera: -0.5 is 1.5 units away and 1
  // is 3. With a view of 90 degrees and the floor 1 below, that is row 50 - 50 / 1.5, about 17, up
  // to row 50 - 50 / 3, about 33.
  painter.PushMask({{{-10, -0.5f}, {0, 1}}, floor});
  painter.DrawRectangle({{{-10, -10}, {10, 10}}, floor}, {Red});
  EXPECT_EQ(Column(40, {90, 36, 30, 20, 10}), "..rr.") << "between 1.5 and 3 units away";
  EXPECT_EQ(Row(20, {45, 55}), "r.");
}

TEST_F(PainterTest, GlowAddsAndGreyTakesTheColour) {
  painter.DrawRectangle({{{0, 0}, {50, 50}}}, {Red});
  // The glowing green is added to the red beneath it, which gives yellow; painted normally it
  // would have covered the red.
  painter.DrawRectangle({{{0, 0}, {25, 50}}}, {Green, false, true});
  painter.Draw(MakeSprite(1, 1, "g"), {{{50, 0}, {100, 50}}}, {White, true});
  EXPECT_EQ(Row(25, {10, 40}), "yr");
  // Row has already fetched the picture, so `pixels` can be read directly here, at x 75, y 25.
  const uint8_t* grey = pixels.data() + (size_t(99 - 25) * 100 + 75) * 4;
  // 0.7152 is the usual share of green in brightness. With the factor and the offset, red comes to
  // about 180 and blue to about 188, so the grey is slightly bluish.
  EXPECT_NEAR(grey[0], 255 * (0.7152 * 0.75 + 0.17), 2);
  EXPECT_NEAR(grey[2], 255 * (0.7152 * 0.75 + 0.20), 2);
}

TEST_F(PainterTest, TextsAreAsWideAsMeasured) {
  const TextStyle style{TestFont(), 30};
  // Both texts show the same five letters; the tag must colour two of them without taking any room
  // itself.
  for (const char* text : {"HHHHH", "<color=red>HH</color>HHH"}) {
    pixels.clear();
    painter.Begin(view);
    painter.DrawRectangle({screen}, {{0, 0, 0, 1}});
    const TextLayout layout(text, style, {100, 100});
    painter.Draw(layout, {screen});
    // `first` and `last` start at the wrong ends, so the scan of three rows through the letters
    // narrows them to the outermost columns with any colour.
    int first = 100, last = 0;
    for (int x = 0; x < 100; ++x)
      if (Column(x, {80, 81, 82}) != "...") first = std::min(first, x), last = x;
    EXPECT_NEAR(float(last - first), layout.Size().x, 6) << "but for the space beside the letters";
  }
}

TEST_F(PainterTest, DrawsMoreThanItsTexturesHold) {
  const std::string colors = "rgbymc";
  for (int i = 0; i < 6; ++i) {
    painter.PushMask({{{i * 10, 0}, {i * 10 + 10, 100}}});
    // Each sprite holds 4 million pixels, and a mask lets a strip of 10 show. Making room for a
    // later one must not spoil what was drawn with an earlier one.
    painter.Draw(MakeSprite(2000, 2000, std::string(2000 * 2000, colors[size_t(i)])), {{{0, 0}, {2000, 2000}}});
    painter.PopMask();
  }
  EXPECT_EQ(Row(50, {5, 15, 25, 35, 45, 55}), colors);
}

// A plain TEST without the fixture, so no window is made for it.
TEST(Painter, DoesNothingWithoutAWindow) {
  Painter painter;
  painter.Begin({});
  painter.PushMask({});
  painter.DrawRectangle({{{0, 0}, {9, 9}}}, {});
  painter.PopMask();
  // One PopMask more than there were masks; this must pass without effect as well.
  painter.PopMask();
  painter.End();
  EXPECT_EQ(painter.DrawCalls(), 0);
}

} // namespace
} // namespace ember
