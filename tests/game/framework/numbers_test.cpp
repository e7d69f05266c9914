// How numbers, times and sizes are written, and how chances are drawn.
#include "engine/core/random.h"
#include "engine/core/world.h"
#include "game/spare/collections.h"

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

TEST(Numbers, TypedOnesAreToldFromWords) {
  struct Case {
    const char* text;
    int precision, scale;
    bool expected;
  };
  for (const Case& c : {Case{"12", 32, 0, true}, Case{"123", 2, 0, false}, Case{"", 32, 0, false},
                        Case{"1.5", 32, 0, false}, Case{"1.5", 3, 1, true}, Case{"1.", 3, 1, true},
                        Case{"1.55", 3, 1, false}, Case{".5", 3, 1, false}, Case{"-1", 3, 1, false}})
    EXPECT_EQ(MathToolss::IsNumber(c.text, c.precision, c.scale), c.expected) << c.text;
}

TEST(Numbers, LargeAmountsTimesFractions) {
  const int64_t large = 4'000'000'000'000'000'000;
  EXPECT_EQ(BigIntExtension::Multiply(large, 1.5), large / 2 * 3);
  EXPECT_EQ(BigIntExtension::Multiply(-7, 0.5), -3);
  EXPECT_EQ(BigIntExtension::Divid(large, 2.5), 1'600'000'000'000'000'000);
  EXPECT_EQ(BigIntExtension::Divid(7, 0.5), 14);
}

TEST(Collections, MergeMixAndDraw) {
  using Map = OrderedMap<int, int>;
  Map map{{1, 10}};
  AddRange(map, {{1, 11}, {2, 20}});
  EXPECT_EQ(map.Get(1), 10);
  AddRange(map, {{1, 11}}, true);
  EXPECT_EQ(map.Get(1), 11);
  EXPECT_EQ(Merge(map, Map{{2, 20}, {3, 30}}).size(), 3u);
  EXPECT_THROW(Merge(map, Map{{2, 21}}), std::invalid_argument);
  const auto any = [](int, int) { return true; };
  EXPECT_EQ(Find(map, any, true).first, 1);
  EXPECT_EQ(Find(map, any, false).first, 2);

  std::vector<int> numbers{1, 2, 3, 4, 5};
  EXPECT_EQ(RandomList(numbers).back(), 1);
  EXPECT_THAT(RandomArray(numbers), testing::UnorderedElementsAre(1, 2, 3, 4, 5));
  EXPECT_EQ(GetRandomWithPower(Map{{7, 0}, {9, 1}}), 9);
}

TEST(Numbers, ChancesGoByWeight) {
  ruleRandom.Seed(5);
  const int pairs[] = {1, 6, 2, 3, 4, 0, 3, 1}, none[] = {0, 0};
  std::map<int, int> drawn;
  for (int i = 0; i < 10'000; ++i) ++drawn[MathToolss::GetWeight(pairs)];
  EXPECT_NEAR(drawn[1], 6000, 200);
  EXPECT_NEAR(drawn[2], 3000, 200);
  EXPECT_NEAR(drawn[3], 1000, 200);
  EXPECT_EQ(drawn[4], 0);
  EXPECT_EQ(MathExtension::GetIndexByWeight(none), 0);
  EXPECT_EQ(MathToolss::GetWeight(OrderedMap<int, int>{{5, 0}}), 5);
  EXPECT_EQ(MathToolss::GetWeight(std::span<const int>()), -1);
}

} // namespace Orbek
