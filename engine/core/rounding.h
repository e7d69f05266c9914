// The game's ways to make whole numbers and short decimals. Results show on screen and are compared for equality, so
// the rule matters each time; plain casts of floats are undefined out of range and have no place in rules.
#pragma once
#include <cstdint>
#include <limits>
#include <string>

namespace ember {

enum class Ties { Even, Away };

// Rounding a float or double gives an int unless another type is asked for: Truncate<int64_t>(x).
// NaN gives 0, what is out of range the nearest end.
template <class Int = int> Int Truncate(double x);  // toward zero
template <class Int = int> Int RoundEven(double x); // to the nearest, halves to the even neighbour
template <class Int = int> Int RoundAway(double x); // to the nearest, halves away from zero

// Toward zero, for places in grids and lists: NaN and what is out of range give the smallest int, which no grid has.
int TruncateIndex(double x);

// Two decimals. Counts with the binary value: 2.345f is a little more than it says and gives 2.35.
float Round2(float x);

// Counts with the digits that one sees (7 of a float, 15 of a double), halves to even: 2.345f gives 2.34.
float RoundDecimal(float x, int decimals = 2);
double RoundDecimal(double x, int decimals = 2);

// Whole pieces of what comes in fractions. The rest counts the next time, so that a few percent more are felt, too.
class Pieces {
public:
  int Add(float more);

private:
  float rest_ = 0;
};

// A number as its visible digits: 0.DIGITS times ten to the power of `point`.
struct Decimal {
  bool negative = false;
  std::string digits; // without zeros at the ends; empty for 0
  int point = 0;

  explicit Decimal(float x);
  explicit Decimal(double x);
  explicit Decimal(int64_t x);
  // Keeps this many digits after the point.
  void Round(int decimals, Ties ties);
  // The digit at this power of ten: 0 is the one before the point.
  char Digit(int power) const;
};

extern template int Truncate<int>(double);
extern template int64_t Truncate<int64_t>(double);
extern template int RoundEven<int>(double);
extern template int64_t RoundEven<int64_t>(double);
extern template int RoundAway<int>(double);
extern template int64_t RoundAway<int64_t>(double);

} // namespace ember
