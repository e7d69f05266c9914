/*
 * Follows text on its way to the screen: tags are read into signs with a colour and size, line
 * breaks are found between signs, and TextLayout places glyphs in a room. The first tests write
 * the results of the reading and breaking steps down as plain strings, so that a case is a pair of
 * texts. The layout tests measure with real fonts, so they compare sizes with each other or with
 * the room and seldom expect exact widths.
 */
#include "engine/core/color.h"
#include "engine/text/line_breaks.h"
#include "engine/text/text_layout.h"
#include "engine/text/text_tags.h"
#include "tests/engine/ui/fonts.h"

namespace ember {
namespace {

// Writes a read text down again: {red 18:like this}.
std::string Shown(std::string_view text) {
  // Signs carry their full style and no nesting, so a group is closed and a new one opened
  // whenever the style changes.
  std::string all, style;
  for (auto& sign : ReadTags(text)) {
    std::string next = sign.color == ReadColor("red") ? "red" : sign.color ? "other" : "";
    // Without a colour the size stands alone after the space, as in "{ 9:a".
    if (sign.size > 0) next += " " + std::to_string(int(sign.size));
    if (next != style) all += (style.empty() ? "" : "}") + (next.empty() ? "" : "{" + next + ":");
    style = next;
    all += sign.sign < 128 ? char(sign.sign) : '?';
  }
  return all + (style.empty() ? "" : "}");
}

TEST(TextTags, NestAndCloseInOrder) {
  // A tag that has no partner, is closed out of order or has an unknown value stays in the text as
  // it was written. In the case with size 9, the early </color> doesn't fit the innermost open tag
  // and becomes text, so only the size takes effect. In the last case a whole sign of three bytes
  // gives one "?", but a sign cut off after two bytes gives one for each.
  const struct {
    const char *text, *shown;
  } cases[] = {
      {"no tags, 3 < 4 > 2", "no tags, 3 < 4 > 2"},
      {"a<color=red>b</color>c", "a{red:b}c"},
      {"<color=#00FF00>b</color>", "{other:b}"},
      {"<color=red>a<size=18> MAX</size></color>", "{red:a}{red 18: MAX}"},
      {"<color=red>a<color=#FFFFFF>b</color>c</color>", "{red:a}{other:b}{red:c}"},
      {"<color=red>never closed", "<color=red>never closed"},
      {"never opened</color>", "never opened</color>"},
      {"<color=red><size=9>a</color></size>", "<color=red>{ 9:a</color>}"},
      {"<b>bold</b> <size=big>a</size>", "<b>bold</b> <size=big>a</size>"},
      {"<color=nothing>a</color>", "<color=nothing>a</color>"},
      {"<<color=red>a</color>", "<{red:a}"},
      {"cut off <color=red", "cut off <color=red"},
      {"\xE7\x8C\xB4 \xFF \xE7\x8C", "? ? ??"},
  };
  for (auto& [text, shown] : cases) EXPECT_EQ(Shown(text), shown) << text;
}

// Marks where a line may end with |, and with - where it may only in need.
std::u32string Breaks(std::u32string_view text) {
  std::u32string all;
  for (size_t i = 0; i < text.size(); ++i) {
    // The answer is about the place before sign i, so the mark is written ahead of the sign.
    const LineBreak may = BreakBefore(text, i);
    all += may == LineBreak::Good ? U"|" : may == LineBreak::Emergency ? U"-" : U"";
    all += text[i];
  }
  return all;
}

TEST(TextLayout, KnowsWhereLinesMayEnd) {
  // Letters within a word part only in need, Chinese signs freely. A comma or closing bracket goes
  // to a new line only in need, as does what follows an opening bracket. There is no mark at all
  // before a space or before an accent that belongs to the letter ahead of it.
  const struct {
    const char32_t *text, *breaks;
  } cases[] = {
      {U"to be", U"t-o |b-e"},
      {U"伐木场", U"伐|木|场"},
      {U"砍树，把（木）", U"砍|树-，|把|（-木-）"},
      {U"有 24 根", U"有 |2-4 |根"},
      {U"cafe\u0301s", U"c-a-f-e\u0301-s"},
      {U"ต้นไม้\u200Bและ", U"ต้-น-ไม้\u200B|และ"}, // never after a vowel that is written before its consonant
      {U"อะไร ๆ", U"อะ-ไร ๆ"},                 // one word, and the sign that repeats it
  };
  for (auto& [text, breaks] : cases) EXPECT_EQ(Breaks(text), breaks);
}

TEST(TextLayout, KnowsPhrases) {
  // Marks only the places where a line may end well and a phrase ends too.
  const auto ends = [](std::u32string_view text) {
    std::u32string all;
    for (size_t i = 0; i < text.size(); ++i)
      (BreakBefore(text, i) == LineBreak::Good && EndsPhrase(text, i) ? all += U"|" : all) += text[i];
    return all;
  };
  // A space alone ends no phrase here, so "More soup" stays together. In Thai, which puts spaces
  // between phrases and not between words, it does.
  EXPECT_EQ(ends(U"Soup. More soup"), U"Soup. |More soup");
  EXPECT_EQ(ends(U"砍树，把"), U"砍树，|把");
  EXPECT_EQ(ends(U"ซุป ๆ ดี 2 ไม้ ดี"), U"ซุป ๆ ดี 2 ไม้ |ดี"); // not before or after numbers
}

class TextLayoutTest : public testing::Test {
protected:
  TextLayoutTest() { style.font = TestFont(); }
  TextStyle style;
};

TEST_F(TextLayoutTest, TagsTakeNoRoom) {
  // The room is so wide that nothing wraps, and the size is that of the text alone.
  const auto width = [&](const char* text) { return TextLayout(text, style, {10000, 100}).Size().x; };
  EXPECT_GT(width("24"), 20);
  EXPECT_FLOAT_EQ(width("<color=red>24</color>"), width("24"));
  EXPECT_FLOAT_EQ(width("<size=56>24</size>"), 2 * TextLayout("24", {style.font, 28}, {10000, 100}).Size().x);
}

TEST_F(TextLayoutTest, WrapsInsideItsRoom) {
  // An empty text has no lines, but an empty line between others counts. A word too long for the
  // room is broken inside. The twelve Chinese signs are about 28 wide, so three fit into 90 and
  // make four lines, none of which begins with a comma or full stop.
  const struct {
    const char* text;
    float width;
    int lines;
  } cases[] = {
      {"", 100, 0},
      {"one", 100, 1},
      {"one\ntwo\n\nfour", 100, 4},
      {"one two three", 70, 3},
      {"immeasurable", 60, 4},
      {"猴子们砍树，把木头堆好。", 90, 4},
  };
  for (auto& [text, width, lines] : cases) {
    const TextLayout layout(text, style, {width, 100});
    EXPECT_EQ(layout.Lines(), lines) << text;
    EXPECT_LE(layout.Size().x, width) << text;
  }
  // Without wrapping the line stays whole, even where it is wider than its room.
  style.wrap = false;
  EXPECT_EQ(TextLayout("one two three", style, {60, 100}).Lines(), 1);
}

TEST_F(TextLayoutTest, ShrinksRatherThanLeaveItsRoom) {
  const char* text = "Monkeys fell trees and stack the logs";
  // Lets the size go down from 28, but not below 10.
  style.smallest = 10;
  const TextLayout layout(text, style, {150, 60});
  EXPECT_LT(layout.FontSize(), 28);
  EXPECT_LE(layout.Size().x, 150);
  EXPECT_GT(TextLayout(text, style, {400, 100}).FontSize(), 27);
  // Nothing fits into this room, so the text stops at the smallest size and sticks out.
  EXPECT_EQ(TextLayout(text, style, {5, 5}).FontSize(), 10);
}

TEST_F(TextLayoutTest, TypesCharactersAsTheyAreRead) {
  // The tags don't count: two Chinese signs, a, the space, the Thai consonant with its mark, and b
  // make six.
  TextLayout layout("猴<color=red>子a</color> ก้b", style, {1000, 100});
  EXPECT_EQ(layout.Characters(), 6); // the Thai mark belongs to its consonant
  EXPECT_EQ(layout.Shown(), 6);
  const auto visible = [&] {
    // Counts glyphs, not characters: each glyph knows the character it belongs to, and one
    // character may have several glyphs or none.
    return std::count_if(layout.Glyphs().begin(), layout.Glyphs().end(),
                         [&](auto& glyph) { return glyph.character < layout.Shown(); });
  };
  layout.ShowCharacters(0);
  EXPECT_EQ(visible(), 0);
  layout.ShowCharacters(3);
  EXPECT_EQ(visible(), 3);
  layout.ShowCharacters(5); // the space, then consonant and mark together
  // Five characters and five glyphs, but not one for one: the space has no glyph and the Thai
  // character has two.
  EXPECT_EQ(visible(), 5);
}

TEST_F(TextLayoutTest, AlignsInNineWays) {
  // The remainder by 3 chooses left, middle or right, the quotient top, middle or bottom. 5, for
  // example, is column 2 and row 1: x is 300 - width, and the middle of the line is at -100.
  // Heights run down from 0 at the top to -200.
  for (int align = 0; align < 9; ++align) {
    style.align = TextAlign(align);
    const TextLayout layout("H", style, {300, 200});
    const auto& glyph = layout.Glyphs().front();
    const float width = layout.Size().x, height = layout.Size().y;
    const float x[] = {0, 150 - width / 2, 300 - width};
    const float middle[] = {-height / 2, -100, -200 + height / 2};
    EXPECT_NEAR(glyph.position.x, x[align % 3], 0.01);
    // 28 * 0.345 = 9.66 leads from the glyph's own y up to the middle of its line.
    EXPECT_NEAR(glyph.position.y + 28 * 0.345f, middle[align / 3], 0.01);
  }
}

} // namespace
} // namespace ember
