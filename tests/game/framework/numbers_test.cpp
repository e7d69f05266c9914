// How numbers, times and sizes are written, and how chances are drawn.
#include "engine/core/random.h"
#include "engine/core/world.h"
#include "game/framework/math_tools.h"

namespace Orbek {

TEST(Numbers, LoseDigitsForAUnit) {
  const std::pair<const char*, const char*> cases[] = {
      {"0", "0"},
      {"-5", "-5"},
      {"999", "999"},
      {"2345", "2,345"},
      {"23456", "23,456"},
      {"99999", "99,999"},
      {"100000", "100K"},
      {"234567", "234K"},
      {"2345678", "2,345K"},
      {"-2345678", "-2,345K"},
      {"23456789", "23,456K"},
      {"234567890", "234M"},
      {"999999999", "999M"},
      {"2345678901", "2,345M"},
      {"12345678901234567890123", "12,345Q"},
  };
  for (auto& [digits, text] : cases) EXPECT_EQ(MathToolss::GetLongString(std::string(digits)), text) << digits;
  EXPECT_EQ(MathToolss::GetLongString(2345.5f), "2,346");
  EXPECT_EQ(MathToolss::GetLongString(-2.5), "-3");
}

TEST(Numbers, TimesAndSizes) {
  EXPECT_EQ(MathToolss::SetTextCD(3725), "02:05"); // whole hours aren't shown
  EXPECT_EQ(MathExtension::CoverNumberToTimer(3725, true), "01:02:05");
  EXPECT_EQ(MathExtension::CoverNumberToTimer(59.9f, false), "00:59");
  EXPECT_EQ(MathExtension::CoverByteToUnit(1023), "1023 Bytes");
  EXPECT_EQ(MathExtension::CoverByteToUnit(1536), "1.50 KB");
  EXPECT_EQ(MathExtension::CoverByteToUnit(int64_t(3) << 60), "3.00 EB");
  EXPECT_FLOAT_EQ(MathExtension::ConvertTwoDecimal(2.345f), 2.34f); // ties go to the even digit
  EXPECT_FLOAT_EQ(MathExtension::ConvertTwoDecimal(2.355f), 2.36f);
  const DateTime noon = DateTime::At(2030, 5, 4, 12);
  EXPECT_EQ(TimeHelp::TimeDuration(noon, noon.Plus(90.9)), 90);
  EXPECT_EQ(TimeHelp::TimeDuration(noon.Plus(90.9), noon, 60), 60);
}

// A drawn number on the border between two belongs to the earlier one.
TEST(Numbers, ChancesGoByWeight) {
  const int even[] = {7, 1, 9, 1}, late[] = {7, 0, 9, 5}, none[] = {0, 0};
  std::set<int> drawn;
  for (int i = 0; i < 200; ++i) {
    EXPECT_EQ(MathToolss::GetWeight(even), 7);
    drawn.insert(MathToolss::GetWeight(late));
  }
  EXPECT_THAT(drawn, testing::ElementsAre(7, 9));
  EXPECT_EQ(MathExtension::GetIndexByWeight(none), 0);
  EXPECT_EQ(MathToolss::GetWeight(OrderedMap<int, int>{{5, 0}}), 5);
  EXPECT_EQ(MathToolss::GetWeight(std::span<const int>()), -1);
}

} // namespace Orbek
