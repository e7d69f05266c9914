// Dates of the device's calendar, in steps of 100 nanoseconds from the first day of year 1 to the end of 9999.
#pragma once
#include <compare>
#include <cstdint>

namespace ember {

struct DateTime {
  static constexpr int64_t Second = 10'000'000;
  int64_t ticks = 0;

  static DateTime At(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
  int Year() const;
  int Month() const;
  int Day() const;
  int Hour() const { return int(ticks / (3600 * Second) % 24); }
  int Minute() const { return int(ticks / (60 * Second) % 60); }
  int SecondOfMinute() const { return int(ticks / Second % 60); }
  int DayOfYear() const;
  // Stays within the calendar.
  DateTime Plus(double seconds) const;
  auto operator<=>(const DateTime&) const = default;
};

// Whole seconds between two dates, whichever comes first, cut to the largest int.
int SecondsBetween(DateTime a, DateTime b);

} // namespace ember
