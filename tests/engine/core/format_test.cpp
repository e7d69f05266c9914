/*
 * Checks how numbers become text, plain or by a pattern, and how Format puts values into
 * placeholders. Mistakes in a pattern are logged, and the text still comes out.
 */
#include "engine/core/format.h"
#include "engine/core/log.h"

namespace ember {
namespace {

TEST(Format, NumbersShowTheirDigitsWithoutTrailingZeros) {
  // A float shows about seven digits, so 1234567.8f becomes 1234568. The long integer is one
  // beyond what a double can hold exactly, so it must not pass through one. The difference of two
  // chars is an int, hence 32.
  const std::pair<TextValue, const char*> cases[] = {
      {1.7f, "1.7"},
      {2.f, "2"},
      {150.0, "150"},
      {-0.f, "0"},
      {0.1f + 0.2f, "0.3"},
      {0.1 + 0.2, "0.3"},
      {1234567.8f, "1234568"},
      {1e10f, "10000000000"},
      {-0.00012, "-0.00012"},
      {NAN, "NaN"},
      {true, "True"},
      {false, "False"},
      {int64_t(-9007199254740993), "-9007199254740993"},
      {'a' - 'A', "32"},
      {"text", "text"},
  };
  for (auto& [value, text] : cases) EXPECT_EQ(ToText(value), text);
}

TEST(Format, PatternsSayHowANumberIsWritten) {
  // Halves go away from zero, judged by decimal digits: 1.005 gives 1.01 though its binary value
  // lies just below. Times are cut off instead, so 59.9 shows 59 seconds, and mm drops whole
  // hours: 3725 seconds are 1:02:05 and show 02:05. The three-part pattern serves positive,
  // negative and zero, and 0.4 counts as zero once rounded.
  const struct {
    TextValue value;
    const char *pattern, *text;
  } cases[] = {
      {5, "00", "05"},
      {123, "00", "123"},
      {2.5, "00", "03"},
      {-5, "00", "-05"},
      {7, "D2", "07"},
      {-7, "D2", "-07"},
      {0, "D2", "00"},
      {1.5f, "F2", "1.50"},
      {1.005, "F2", "1.01"},
      {-0.001, "F2", "0.00"},
      {1536 / 1024.f, "F2", "1.50"},
      {2.5, "0", "3"},
      {-2.5, "0", "-3"},
      {-0.4, "0", "0"},
      {0, "0", "0"},
      {3, "+#;-#;0", "+3"},
      {-3, "+#;-#;0", "-3"},
      {0, "+#;-#;0", "0"},
      {0.4, "+#;-#;0", "0"},
      {2.5, "+#;-#;0", "+3"},
      {1.25, "0.#", "1.3"},
      {2, "0.#", "2"},
      {2, "0.0", "2.0"},
      {3725, "mm\\:ss", "02:05"},
      {59.9f, "mm\\:ss", "00:59"},
      {3725, "hh\\:mm\\:ss", "01:02:05"},
      {"text", "D2", "text"},
  };
  for (auto& c : cases) EXPECT_EQ(ToText(c.value, c.pattern), c.text) << c.pattern;
}

TEST(Format, PlaceholdersTakeTheirValues) {
  EXPECT_EQ(Format("{0:00}:{1:00}", 5, 7), "05:07");
  EXPECT_EQ(Format("{1} of {0}, {1}", std::string("ten"), 3), "3 of ten, 3");
  EXPECT_EQ(Format("{0} and {1}", 1), "1 and {1}");
  EXPECT_EQ(Format("{0} {broken"), "{0} {broken"); // never read without values
  // A doubled brace stands for one brace, so the outer pairs leave {1}.
  EXPECT_EQ(Format("{{{0}}}", 1), "{1}");
}

TEST(Format, MistakesAreLoggedAndStayVisible) {
  int logged = 0;
  LogListener listener([&](const LogLine&) { ++logged; });
  for (auto [pattern, text] : {std::pair{"{x} {0}", "{x} 1"},
                               {"{0", "{0"},
                               {"0}", "0}"},
                               {"{{0}", "{0}"},
                               {"{-1}", "{-1}"},
                               {"{0:?}", "1"},
                               {"{} {0}{", "{} 1{"},
                               {"{99999999999999999999}", "{99999999999999999999}"}}) {
    logged = 0;
    EXPECT_EQ(Format(pattern, 1), text);
    // One line for each call, even where a pattern holds two mistakes, as "{} {0}{" does.
    EXPECT_EQ(logged, 1) << pattern;
  }
}

} // namespace
} // namespace ember
