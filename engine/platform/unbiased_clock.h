// The time by which the game counts absences and offers. Changing the device's clock doesn't move it.
#pragma once
#include "engine/core/world.h"

namespace ember {

// Counts on from the device's date at its first use, by the clock that runs from boot to boot, sleep included. After a
// reboot it takes the device's date anew. Where that would lead it back, it goes on by what the date has moved on.
class UnbiasedClock : public System {
public:
  static constexpr std::array<Step, 0> Steps = {};
  void OnStep(Step) override {}

  DateTime Now();

  // For simulated runs: this clock and the device's date follow the frames from this date on.
  void FollowFrames(DateTime start);

  // Where it looks; tests set these before its first use.
  std::function<DateTime()> date;     // the device's, in UTC
  std::function<int64_t()> sinceBoot; // in ticks of DateTime
  std::function<std::string()> boot;  // another text after each boot
  UnbiasedClock();

private:
  void Store(DateTime now);
  bool started_ = false;
  int64_t offset_ = 0; // what the clock shows when the boot clock is at 0
  DateTime stored_;
};

} // namespace ember
