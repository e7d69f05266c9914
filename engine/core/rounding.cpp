/*
 * Rounds floating-point numbers to whole ones and to short decimals, with fixed results for ties,
 * NaN and values out of range. Truncate, RoundEven and RoundAway go through Clamped, which keeps
 * the cast defined. RoundDecimal goes through Decimal, which rounds the printed digits instead of
 * the binary value, while Round2 works on the binary value.
 */
#include "engine/core/rounding.h"
#include <charconv>
#include <cmath>
#include <cstdio>
#include <cstdlib>

namespace ember {
namespace {

template <class Int> Int Clamped(double whole) {
  if (std::isnan(whole)) return 0;
  // The largest int64 isn't a double; the next one is already out of range.
  constexpr double end = -double(std::numeric_limits<Int>::min());
  // For int, end is 2147483648.0, the first value that no longer fits; -end is the smallest int
  // itself and may still be cast.
  if (whole >= end) return std::numeric_limits<Int>::max();
  if (whole < -end) return std::numeric_limits<Int>::min();
  return Int(whole);
}

double HalvesToEven(double x) { // whatever rounding mode the processor is in
  const double down = std::floor(x), rest = x - down;
  if (rest != 0.5) return rest < 0.5 ? down : down + 1;
  // 2.5 stays at 2. For -2.5 down is -3, which is odd, so it goes up to -2.
  return std::fmod(down, 2) == 0 ? down : down + 1;
}

void Fill(Decimal& decimal, double x, int digits) {
  if (x == 0 || !std::isfinite(x)) return;
  char text[40];
  std::snprintf(text, sizeof(text), "%.*e", digits - 1, std::abs(x)); // 2.345000e+02
  decimal.negative = x < 0;
  // With 7 digits the e is at place 8 and the exponent begins at 9. Here "+02" gives point 3, as
  // 234.5 is 0.2345 times 1000.
  const char* exponent = text + digits + 2;
  decimal.point = std::atoi(exponent) + 1;
  decimal.digits = text[0] + std::string(text + 2, size_t(digits - 1));
  decimal.digits.erase(decimal.digits.find_last_not_of('0') + 1);
}

template <class Float> Float RoundDigits(Float x, int decimals) {
  if (!std::isfinite(x)) return x;
  Decimal decimal(x);
  decimal.Round(decimals, Ties::Even);
  if (decimal.digits.empty()) return 0;
  // 2.345f comes here as "0.234e1". Reading that text gives the Float nearest to 2.34, without the
  // error of a division.
  const std::string text = "0." + decimal.digits + "e" + std::to_string(decimal.point);
  Float result = 0;
  std::from_chars(text.data(), text.data() + text.size(), result);
  return decimal.negative ? -result : result;
}

} // namespace

template <class Int> Int Truncate(double x) { return Clamped<Int>(std::trunc(x)); }
template <class Int> Int RoundEven(double x) { return Clamped<Int>(HalvesToEven(x)); }
template <class Int> Int RoundAway(double x) { return Clamped<Int>(std::round(x)); }
template int Truncate<int>(double);
template int64_t Truncate<int64_t>(double);
template int RoundEven<int>(double);
template int64_t RoundEven<int64_t>(double);
template int RoundAway<int>(double);
template int64_t RoundAway<int64_t>(double);

int Pieces::Add(float more) {
  rest_ += more;
  // A rest of 0.9995 counts as 1 and leaves -0.0005, so the advance is paid back.
  const int whole = Truncate(rest_ + 1e-3f); // twelve twelfths are one
  rest_ -= float(whole);
  return whole;
}

int TruncateIndex(double x) {
  const double whole = std::trunc(x);
  constexpr int none = std::numeric_limits<int>::min();
  // NaN fails both comparisons and gives none as well.
  return whole > none && whole <= std::numeric_limits<int>::max() ? int(whole) : none;
}

float Round2(float x) { return float(HalvesToEven(double(x) * 100) / 100); }
float RoundDecimal(float x, int decimals) { return RoundDigits(x, decimals); }
double RoundDecimal(double x, int decimals) { return RoundDigits(x, decimals); }

Decimal::Decimal(float x) { Fill(*this, x, 7); }
Decimal::Decimal(double x) { Fill(*this, x, 15); }
Decimal::Decimal(int64_t x) : negative(x < 0) {
  if (x == 0) return;
  // `negative` counts as 1 here and cuts off the minus sign.
  digits = std::to_string(x).substr(negative);
  point = int(digits.size());
  digits.erase(digits.find_last_not_of('0') + 1);
}

void Decimal::Round(int decimals, Ties ties) {
  // The number of digits that stay. 0.006 with two decimals has point -2 and keep 0: the 6 decides
  // alone and gives 0.01. Below 0 the value is under a tenth of the last place and becomes 0.
  const int keep = point + decimals;
  if (keep >= int(digits.size())) return;
  bool up = false;
  if (keep >= 0) {
    const char next = digits[size_t(keep)];
    const bool tie = next == '5' && keep + 1 == int(digits.size());
    const bool odd = keep > 0 && (digits[size_t(keep - 1)] - '0') % 2;
    up = tie ? ties == Ties::Away || odd : next >= '5';
  }
  digits.resize(size_t(std::max(keep, 0)));
  if (up) {
    while (!digits.empty() && digits.back() == '9') digits.pop_back();
    // All nines: 9.996 with two decimals becomes 0.1 with point 2, which is 10.
    if (digits.empty()) {
      digits = "1";
      ++point;
    } else ++digits.back();
  }
  digits.erase(digits.find_last_not_of('0') + 1);
  // Resets sign and point too, so that no negative zero is left.
  if (digits.empty()) *this = Decimal(int64_t(0));
}

// For 234.5, with point 3, power 0 is place 2, the 4.
char Decimal::Digit(int power) const {
  const int place = point - 1 - power;
  return place >= 0 && place < int(digits.size()) ? digits[size_t(place)] : '0';
}

} // namespace ember
