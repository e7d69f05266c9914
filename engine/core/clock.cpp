/*
 * Moves game time and unscaled time on together, once a frame, in Advance. Game time follows the
 * speed and stands still while a living owner holds a pause. What is too short for a fixed step is
 * carried into the next frame.
 */
#include "engine/core/clock.h"
#include <algorithm>
#include <ctime>

namespace ember {

namespace {

tm LocalTime(time_t now) {
  tm local{};
  tzset(); // the player may have travelled since the last time
  localtime_r(&now, &local);
  return local;
}

} // namespace

Clock::Clock() : date(DeviceDate), zone([] { return int(LocalTime(time(nullptr)).tm_gmtoff); }) {}

float Clock::Scale() const {
  // A holder that ended without resuming is dropped here, so its pause ends with it.
  std::erase_if(pauses_, [](auto& holder) { return !holder; });
  return pauses_.empty() ? speed_ : 0;
}
void Clock::Pause(const Owner& holder) {
  Resume(holder);
  pauses_.push_back(&holder);
}
void Clock::Resume(const Owner& holder) {
  std::erase_if(pauses_, [&](auto& present) { return present.get() == &holder; });
}

int Clock::Advance(double realSeconds) {
  ++frame_;
  unscaledDelta_ = std::clamp(realSeconds, 0.0, LongestFrame);
  unscaledNow_ += unscaledDelta_;
  delta_ = unscaledDelta_ * Scale();
  now_ += delta_;
  owedToFixed_ += delta_;
  // The tiny allowance keeps sums of 1/60 from losing a step to rounding.
  const int steps = int(owedToFixed_ / FixedStep + 1e-6);
  // With 0.05 owed, 2 steps are due and 0.01 stays owed.
  owedToFixed_ -= steps * double(FixedStep);
  return steps;
}

DateTime DeviceDate() {
  timespec now{};
  clock_gettime(CLOCK_REALTIME, &now);
  const tm local = LocalTime(now.tv_sec);
  // A leap second can come as 60, which is cut to 59.
  DateTime date = DateTime::At(local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_hour, local.tm_min,
                               std::min(local.tm_sec, 59));
  date.ticks += now.tv_nsec / 100;
  return date;
}

} // namespace ember
