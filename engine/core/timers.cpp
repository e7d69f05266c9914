/*
 * Holds timers and calls those that are due when its step comes. Start notes the due time on the
 * scaled or unscaled clock; OnStep makes the calls, moves repeating timers on and sweeps out those
 * that are finished or have no owner. Cancel only clears the owner, so a call may cancel any
 * timer, its own included.
 */
#include "engine/core/timers.h"

namespace ember {

Timers::Number Timers::Start(const Owner& owner, double first, double repeat, std::function<void()> call,
                             TimeKind kind) {
  const Clock& clock = World::Get().clock;
  const double now = kind == TimeKind::Scaled ? clock.Now() : clock.UnscaledNow();
  timers_.push_back(
      std::make_shared<Timer>(Timer{++last_, &owner, now + first, repeat, std::move(call), kind, clock.Frame()}));
  return last_;
}

void Timers::Cancel(Number number) {
  for (auto& timer : timers_)
    if (timer->number == number) timer->owner = nullptr;
}

void Timers::OnStep(Step) {
  const Clock& clock = World::Get().clock;
  const auto present = timers_; // calls may start and cancel others
  for (auto& timer : present) {
    const double now = timer->kind == TimeKind::Scaled ? clock.Now() : clock.UnscaledNow();
    // Sums of frame lengths may fall short by a rounding error.
    if (!timer->owner.Hears() || now < timer->due - 1e-9 || timer->startFrame == clock.Frame()) continue;
    if (timer->kind == TimeKind::Scaled && clock.Delta() == 0) continue;
    // Numbers begin at 1, so 0 marks a finished timer. A repeating one skips missed turns but
    // keeps its rhythm: due 1, repeat 0.5, now 2.2 gives 1 + floor(2.4) = 3 steps, so it is next
    // due at 2.5.
    if (timer->repeat < 0) timer->number = 0;
    else if (timer->repeat == 0) timer->due = now;
    else timer->due += timer->repeat * (1 + std::max(0.0, std::floor((now - timer->due + 1e-9) / timer->repeat)));
    try {
      timer->call();
    } catch (...) { LogException("a timer"); }
  }
  std::erase_if(timers_, [](auto& timer) { return !timer->owner || timer->number == 0; });
}

} // namespace ember
