// Calls that come later. They end with their owner, and run on while its object is inactive.
#pragma once
#include "engine/core/world.h"

namespace ember {

enum class TimeKind { Scaled, Unscaled };

class Timers : public System {
public:
  static constexpr Step Steps[] = {Step::Timers};
  void OnStep(Step) override;

  using Number = int64_t;
  Number Start(const Owner& owner, double first, double repeat, std::function<void()> call, TimeKind kind);
  void Cancel(Number number);

private:
  struct Timer {
    Number number;
    Ref<const Owner> owner;
    double due, repeat; // repeat < 0: once
    std::function<void()> call;
    TimeKind kind;
    int64_t startFrame;
  };
  std::vector<std::shared_ptr<Timer>> timers_;
  Number last_ = 0;
};

// Fires in the first frame in which the time has passed, never in the frame of its start.
inline Timers::Number After(const Owner& owner, double seconds, std::function<void()> call,
                            TimeKind kind = TimeKind::Scaled) {
  return Use<Timers>().Start(owner, seconds, -1, std::move(call), kind);
}
// A late one fires once, not several times.
inline Timers::Number Every(const Owner& owner, double first, double interval, std::function<void()> call,
                            TimeKind kind = TimeKind::Scaled) {
  return Use<Timers>().Start(owner, first, interval, std::move(call), kind);
}
inline void Cancel(Timers::Number timer) { Use<Timers>().Cancel(timer); }

} // namespace ember
