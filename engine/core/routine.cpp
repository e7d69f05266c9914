/*
 * Runs coroutines piece by piece for the components they belong to. Start lists a routine and runs
 * it up to its first wait; OnStep later resumes those whose wait is over, at the innermost
 * routine, which hands back to its outer one when done. Stopping only ends the entry's `life`: the
 * coroutine itself is destroyed after OnStep has dropped the entry, so that a routine may stop
 * itself while it runs.
 */
#include "engine/core/routine.h"
#include "engine/core/log.h"

namespace ember {

Routine::Wait Seconds(double seconds) {
  const Clock& clock = World::Get().clock;
  // The 1e-9 allows for frame times that add up to just under the target. While Delta is 0 the
  // wait goes on, even if its time has come.
  return Until([&clock, end = clock.Now() + seconds] { return clock.Now() >= end - 1e-9 && clock.Delta() > 0; });
}
Routine::Wait UnscaledSeconds(double seconds) {
  const Clock& clock = World::Get().clock;
  return Until([&clock, end = clock.UnscaledNow() + seconds] { return clock.UnscaledNow() >= end - 1e-9; });
}

RoutineHandle Component::Run(Routine routine) { return Use<Routines>().Start(*this, std::move(routine)); }
void Component::StopRoutines() { Use<Routines>().StopAll(*this); }

RoutineHandle Routines::Start(Component& component, Routine routine) {
  if (!component.Object().Active()) {
    LogError("A routine can't run on " + component.Object().Path() + ", which is inactive.");
    return {};
  }
  auto running = std::make_shared<Running>(Running{{}, &component, std::move(routine), 0});
  routines_.push_back(running);
  Resume(*running);
  return running->life.Ended() ? RoutineHandle() : RoutineHandle(running->life);
}

void Routines::StopAll(const Component& component) {
  for (auto& running : routines_)
    if (running->component == &component) running->life.End();
}

void Routines::StopInactive() {
  for (auto& running : routines_)
    if (running->component && !running->component->Object().Active()) running->life.End();
}

void Routines::OnStep(Step step) {
  // A copy, since a resumed routine may start others and so change routines_. Those new ones
  // aren't looked at in this pass.
  const auto present = routines_;
  for (auto& running : present) {
    if (running->life.Ended() || running->busy) continue;
    if (!running->component.Hears()) {
      running->life.End();
      continue;
    }
    Routine::Handle innermost = running->routine.handle_;
    while (innermost.promise().inner) innermost = innermost.promise().inner;
    const Routine::Wait& wait = innermost.promise().wait;
    if (wait.step != step) continue;
    // Without this, NextFrame would end in the same frame if the routine was started before this
    // step.
    if (step == Step::Routines && running->frame == World::Get().clock.Frame()) continue;
    if (!wait.ready || wait.ready()) Resume(*running);
  }
  std::erase_if(routines_, [](auto& running) { return running->life.Ended() && !running->busy; });
}

// Goes on until the next wait; a finished inner routine hands over to the one that waits for it.
void Routines::Resume(Running& running) {
  running.busy = true;
  running.frame = World::Get().clock.Frame();
  Routine::Handle current = running.routine.handle_;
  while (current.promise().inner) current = current.promise().inner;
  for (;;) {
    current.resume();
    if (current.promise().inner) { // it waits for another routine, which starts at once
      current = current.promise().inner;
    } else if (current.done()) {
      const Routine::Handle outer = current.promise().outer;
      if (!outer) {
        running.life.End();
        if (current.promise().error) try {
            std::rethrow_exception(current.promise().error);
          } catch (...) { LogException("a routine"); }
        break;
      }
      // Cleared before the outer one goes on, because the inner routine is destroyed once its wait
      // is over. An error of the inner one is thrown again there.
      outer.promise().inner = nullptr;
      current = outer;
    } else break;
    if (running.life.Ended()) break; // it hid its own object
  }
  running.busy = false;
}

} // namespace ember
