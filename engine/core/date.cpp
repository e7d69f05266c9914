/*
 * Converts between calendar fields and a single count of ticks since the first day of year 1.
 * Whole days go through the chrono calendar, and the time of day is plain arithmetic on top. Sums
 * are held between 0 and the last tick of 9999.
 */
#include "engine/core/date.h"
#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <limits>

namespace ember {
namespace {
using namespace std::chrono;
constexpr int64_t Day = 86400 * DateTime::Second;
constexpr sys_days First = year{1} / January / 1;
constexpr int64_t Last = int64_t((sys_days(year{10000} / January / 1) - First).count()) * Day - 1;

year_month_day Calendar(int64_t ticks) { return First + days(ticks / Day); }
} // namespace

DateTime DateTime::At(int y, int m, int d, int hour, int minute, int second) {
  const sys_days day = year{y} / month(unsigned(m)) / std::chrono::day(unsigned(d));
  // Unqualified, Day would mean the member function here.
  return {(day - First).count() * ::ember::Day + (hour * 3600 + minute * 60 + second) * Second};
}
int DateTime::Year() const { return int(Calendar(ticks).year()); }
int DateTime::Month() const { return int(unsigned(Calendar(ticks).month())); }
int DateTime::Day() const { return int(unsigned(Calendar(ticks).day())); }
int DateTime::DayOfYear() const {
  return int((sys_days(Calendar(ticks)) - sys_days(year{Year()} / January / 1)).count()) + 1;
}

DateTime DateTime::Plus(double seconds) const {
  // The sum in double only guards the range, before a conversion to int64_t could overflow.
  // Present-day dates are near 6e17 ticks, where doubles lie 128 apart, so the result itself is
  // added in integers.
  const double sum = double(ticks) + seconds * Second;
  if (sum <= 0) return {0};
  if (sum >= double(Last)) return {Last};
  return {std::clamp<int64_t>(ticks + int64_t(seconds * Second), 0, Last)};
}

int SecondsBetween(DateTime a, DateTime b) {
  const int64_t seconds = std::abs(a.ticks - b.ticks) / DateTime::Second;
  return int(std::min<int64_t>(seconds, std::numeric_limits<int>::max()));
}

} // namespace ember
