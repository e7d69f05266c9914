/*
 * Shows a time that is the sum of a kept offset and the ticks since boot. The first Now reads the
 * offset from the settings and keeps it if the boot text is still the same, else works out a new
 * one from the device's date. Later calls only add, and store the state now and then. The sources
 * can be replaced, as FollowFrames does, but before that first call.
 */
#include "engine/platform/unbiased_clock.h"
#include "engine/core/files.h"
#include "engine/core/settings.h"
#include <ctime>
#include <sstream>

namespace ember {
namespace {
constexpr const char* Key = "unbiased clock"; // boot, offset, the latest time shown, the device's date then, "UTC"
constexpr int64_t StoreEvery = 600 * DateTime::Second; // rarely: the frame waits for the disk
} // namespace

UnbiasedClock::UnbiasedClock() {
  date = [] { return World::Get().clock.Utc(); };
  sinceBoot = [] {
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);
    return int64_t(time.tv_sec) * DateTime::Second + time.tv_nsec / 100;
  };
  boot = [] {
    std::string id = ReadFile("/proc/sys/kernel/random/boot_id").value_or("unknown");
    while (!id.empty() && std::isspace(static_cast<unsigned char>(id.back()))) id.pop_back();
    return id;
  };
}

DateTime UnbiasedClock::Now() {
  if (!std::exchange(started_, true)) {
    std::istringstream kept(settings::GetText(Key));
    std::string lastBoot, zone;
    int64_t dateThen = 0;
    const bool found = bool(kept >> lastBoot >> offset_ >> stored_.ticks >> dateThen);
    const bool local = found && !(kept >> zone); // an earlier build's
    if (local)
      for (int64_t* time : {&offset_, &stored_.ticks, &dateThen}) *time -= World::Get().clock.zone() * DateTime::Second;
    const bool rebooted = !found || lastBoot != boot();
    if (rebooted) {
      int64_t present = date().ticks;
      // The date lies behind what was shown already. Stored 1000, date then 400, date now 700: it
      // goes on at 1000 + 300 = 1300. Had the date gone back to 300, the difference would count as
      // 0 and the time start at 1000.
      if (present < stored_.ticks) present = stored_.ticks + std::max<int64_t>(0, present - dateThen);
      offset_ = present - sinceBoot();
    }
    if (rebooted || local) Store({offset_ + sinceBoot()});
  }
  const DateTime now{offset_ + sinceBoot()};
  if (now.ticks - stored_.ticks >= StoreEvery) Store(now);
  return now;
}

void UnbiasedClock::FollowFrames(DateTime start) {
  Clock& clock = World::Get().clock;
  clock.date = [&clock, start] { return start.Plus(clock.UnscaledNow()); };
  sinceBoot = [&clock] { return int64_t(clock.UnscaledNow() * DateTime::Second); };
  boot = [start] { return "simulated" + std::to_string(start.ticks); }; // no real clock goes on from here
}

void UnbiasedClock::Store(DateTime now) {
  stored_ = now;
  settings::SetText(Key, boot() + " " + std::to_string(offset_) + " " + std::to_string(now.ticks) + " " +
                             std::to_string(date().ticks) + " UTC");
}

} // namespace ember
