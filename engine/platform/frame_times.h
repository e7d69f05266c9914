// How long frames take, and what the longest spend it on.
#pragma once
#include "engine/core/timed.h"
#include "engine/core/world.h"
#include <array>
#include <optional>

namespace ember {

double RealTime(); // seconds

class FrameTimes : public System {
public:
  static constexpr std::array<Step, 0> Steps{};
  void OnStep(Step) override {}

  void Measure(double seconds); // from the next frame on; then prints what it has found
  bool Measuring() const { return run_.has_value(); }

  // The frame loop's.
  void BeginFrame();
  void EndFrame();

private:
  struct Frame {
    double at, length, work; // seconds; the last is the main thread's own time
    std::vector<Timed::Share> shares;
  };
  struct Run {
    double end, started, used; // in game time, real time, and the processor's time
    std::vector<Frame> frames;
  };
  static void Print(Run run);
  std::optional<Run> run_;
  std::optional<Frame> frame_; // the one that is being measured, with its beginnings
};

} // namespace ember
