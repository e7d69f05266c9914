/*
 * Measures frames for a stretch of game time and prints a summary. Measure opens a run, BeginFrame
 * and EndFrame enclose each frame and add it to the run, and the first frame that ends at or after
 * the run's end closes and prints it. Without a run both return at once.
 */
#include "engine/platform/frame_times.h"
#include "engine/platform/script.h"
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <span>

namespace ember {
namespace {

double ClockTime(clockid_t clock) {
  timespec now;
  clock_gettime(clock, &now);
  return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}
double OwnTime() { return ClockTime(CLOCK_THREAD_CPUTIME_ID); } // of the thread that plays; the driver draws on others
double AllTime() { return ClockTime(CLOCK_PROCESS_CPUTIME_ID); }

} // namespace

// Monotonic, so that setting the system's clock doesn't disturb a measurement.
double RealTime() { return ClockTime(CLOCK_MONOTONIC); }

void FrameTimes::Measure(double seconds) {
  // The end lies in game time, the two beginnings on real clocks: a simulated run of 10 seconds
  // may be over much sooner, and its frames a second tell so.
  run_ = {World::Get().clock.UnscaledNow() + seconds, RealTime(), AllTime(), {}};
}

void FrameTimes::BeginFrame() {
  if (!run_) return;
  // Until EndFrame subtracts them, length and work hold the clocks' readings at the beginning.
  frame_ = {0, RealTime(), OwnTime(), {}};
  Timed::Begin();
}

void FrameTimes::EndFrame() {
  // Also the case for the frame in which Measure was called: it began without a run and isn't
  // counted.
  if (!frame_) return;
  const double now = World::Get().clock.UnscaledNow();
  const Frame& begun = *frame_;
  run_->frames.push_back({now, RealTime() - begun.length, OwnTime() - begun.work, Timed::End()});
  frame_.reset();
  // Comes after the push, so Print has at least one frame and may index and divide. The run is
  // taken out first, which leaves room for a new one.
  if (now >= run_->end) Print(*std::exchange(run_, std::nullopt));
}

// On a busy machine the processor's time tells more than frames a second.
void FrameTimes::Print(Run run) {
  auto& frames = run.frames;
  const double passed = RealTime() - run.started, all = AllTime() - run.used;
  double own = 0, longestOwn = 0;
  for (const Frame& frame : frames) own += frame.work, longestOwn = std::max(longestOwn, frame.work);
  // Longest first, so the index counts from the slow end: of 300 frames, [150] is the middle one
  // and [100 / 100 * 3] the fourth longest.
  std::ranges::sort(frames, std::greater(), &Frame::length);
  const auto count = double(frames.size());
  std::printf("%.1f frames/s, half of them within %.1f ms, one in a hundred takes %.1f ms or more, the longest %.1f "
              "ms; %.1f ms of the processor's time a frame, %.1f of them in the main thread, there at most %.1f\n",
              count / passed, frames[frames.size() / 2].length * 1000, frames[frames.size() / 100].length * 1000,
              frames[0].length * 1000, all * 1000 / count, own * 1000 / count, longestOwn * 1000);
  // What only waits may do so for the machine: those in which the main thread worked the most tell more.
  for (auto by : {&Frame::length, &Frame::work}) {
    std::ranges::sort(frames, std::greater(), by);
    std::puts(by == &Frame::length ? "The longest frames:" : "Those in which the main thread did the most:");
    for (const Frame& frame : std::span(frames).first(std::min<size_t>(5, frames.size()))) {
      std::printf("  at %.2f s %.1f ms, the main thread's own %.1f:", frame.at, frame.length * 1000, frame.work * 1000);
      // Shares of half a millisecond or less are left out.
      for (const Timed::Share& share : frame.shares)
        if (share.seconds > .0005) std::printf(" %s %.1f,", share.what.c_str(), share.seconds * 1000);
      std::puts("");
    }
  }
}

SCRIPT_COMMAND(measure, "SECONDS [COMMAND]",
               "prints how fast the frames of so long were, and what the longest did; the first plays the command") {
  // Without a space find gives npos, and all of it is the seconds. "3 jump" becomes the lines
  // "wait 0.001", "jump" and "wait 3".
  const size_t end = std::min(arguments.find(' '), arguments.size());
  const std::string seconds = arguments.substr(0, end);
  Use<FrameTimes>().Measure(NumberFrom(seconds));
  // From the next frame on: this one has begun already.
  Use<Script>().PlayFirst("wait 0.001\n" + (end < arguments.size() ? arguments.substr(end + 1) + "\n" : "") + "wait " +
                          seconds);
}

} // namespace ember
