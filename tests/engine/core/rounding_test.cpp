/*
 * Pins how the rounding functions differ on halves, on values beyond the range and on NaN, for
 * whole numbers first and then for decimals.
 */
#include "engine/core/rounding.h"

namespace ember {
namespace {

constexpr int Lowest = std::numeric_limits<int>::min(), Highest = std::numeric_limits<int>::max();

TEST(Rounding, EachFunctionKeepsItsRule) {
  // Out of range, TruncateIndex gives Lowest on either side, and for NaN too. The others stop at
  // the nearer end and turn NaN into 0. 2147483647.2 still fits, because its whole part does.
  const struct {
    double x;
    int truncate, index, even, away;
  } cases[] = {
      {2.5, 2, 2, 2, 3},
      {3.5, 3, 3, 4, 4},
      {-2.5, -2, -2, -2, -3},
      {62.5, 62, 62, 62, 63},
      {-0.7, 0, 0, -1, -1},
      {1e20, Highest, Lowest, Highest, Highest},
      {-1e20, Lowest, Lowest, Lowest, Lowest},
      {std::nan(""), 0, Lowest, 0, 0},
      {INFINITY, Highest, Lowest, Highest, Highest},
      {2147483647.2, Highest, Highest, Highest, Highest},
  };
  for (auto& c : cases) {
    EXPECT_EQ(Truncate(c.x), c.truncate) << c.x;
    EXPECT_EQ(TruncateIndex(c.x), c.index) << c.x;
    EXPECT_EQ(RoundEven(c.x), c.even) << c.x;
    EXPECT_EQ(RoundAway(c.x), c.away) << c.x;
  }
  EXPECT_EQ(Truncate<int64_t>(1e15 + 0.5), 1'000'000'000'000'000);
  EXPECT_EQ(Truncate<int64_t>(1e19), std::numeric_limits<int64_t>::max());
}

TEST(Rounding, DecimalsCountWithTheValueOrWithItsDigits) {
  // Round2 goes by the stored value, so 2.345f, slightly above the half, goes up. RoundDecimal
  // sees the digits 2.345 as an exact half and takes the even neighbour, 2.34; for 2.355 that is
  // 2.36.
  const struct {
    float x, two, digits2;
  } cases[] = {
      {2.345f, 2.35f, 2.34f}, // a little more than 2.345 in binary
      {2.355f, 2.36f, 2.36f}, {2.25f, 2.25f, 2.25f}, {-2.345f, -2.35f, -2.34f},
      {0.005f, 0, 0},         {0.995f, 1, 1},        {1e20f, 1e20f, 1e20f},
  };
  for (auto& c : cases) {
    EXPECT_EQ(Round2(c.x), c.two) << c.x;
    EXPECT_EQ(RoundDecimal(c.x), c.digits2) << c.x;
  }
  EXPECT_EQ(RoundDecimal(2.25f, 1), 2.2f);
  EXPECT_EQ(RoundDecimal(2.345), 2.34);
  EXPECT_EQ(RoundDecimal(1234567.5, 0), 1234568);
  // With no integer to fit into, NaN stays NaN here.
  EXPECT_TRUE(std::isnan(Round2(NAN)) && std::isnan(RoundDecimal(NAN)));
}

} // namespace
} // namespace ember
