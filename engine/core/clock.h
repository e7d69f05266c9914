// The clocks. Every one can be set by a test.
#pragma once
#include "engine/core/date.h"
#include "engine/core/ref.h"
#include <functional>
#include <vector>

namespace ember {

class Clock {
public:
  static constexpr float FixedStep = 0.02f;
  static constexpr double LongestFrame = 0.1; // a hitch counts as no more than this

  // Length of this frame. Scaled: stops while the game is paused.
  float Delta() const { return float(delta_); }
  float UnscaledDelta() const { return float(unscaledDelta_); }
  // Time since the start.
  double Now() const { return now_; }
  double UnscaledNow() const { return unscaledNow_; }
  int64_t Frame() const { return frame_; }

  // The game's speed; 0 while anyone holds a pause.
  float Scale() const;
  void SetSpeed(float speed) { speed_ = speed; }
  float Speed() const { return speed_; }
  // Game time stands still until the holder resumes or ends. Several may hold at once.
  void Pause(const Owner& holder);
  void Resume(const Owner& holder);

  // The device's date, which its user may change: the local one for days of the calendar, UTC for spans of time, which
  // neither a journey nor summer time lengthens.
  DateTime Date() const { return date(); }
  DateTime Utc() const { return date().Plus(-zone()); }
  DateTime Local(DateTime utc) const { return utc.Plus(zone()); }
  std::function<DateTime()> date;
  std::function<int()> zone; // seconds that the local date is ahead of UTC

  // The frame loop's: begins a frame that took this long; returns how many fixed steps are due.
  int Advance(double realSeconds);

private:
  double delta_ = 0, unscaledDelta_ = 0, now_ = 0, unscaledNow_ = 0, owedToFixed_ = 0;
  float speed_ = 1;
  int64_t frame_ = 0;
  mutable std::vector<Ref<const Owner>> pauses_;

public:
  Clock();
};

// The device's local time now.
DateTime DeviceDate();

} // namespace ember
