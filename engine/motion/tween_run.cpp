/*
 * Plays tweens and sequences from the time since their start. Each frame OnStep adds the scaled
 * frame length to a run's time, and GoTo works out the round and the place in it; a tween then
 * writes its value, while a sequence passes the time on to its parts. Callbacks may stop or rewind
 * the very run that calls them, so the code notes `change` before a call and leaves if it has
 * moved. When several tweens write one property, TakeOver mutes the older ones part by part.
 */
#include "engine/motion/tween_run.h"
#include "engine/core/random.h"

namespace ember {
namespace tween {

constexpr double Tiny = 1e-6; // sums of frame lengths may fall short by a rounding error

// Parts may overlap, so the latest end counts, not the sum: parts at 0 lasting 2 and at 1 lasting
// 0.5 give 2. An endless part counts as one round.
double Run::RoundLength() const {
  double length = seconds;
  for (auto& part : sequence) length = std::max(length, part.at + part.run->TotalLength());
  return length;
}

void Run::Call(const std::function<void()>& call) {
  if (!call) return;
  // Holds the run while the call lasts, as the call may drop the last other reference to it.
  const auto self = shared_from_this();
  const auto copy = call; // it may be replaced meanwhile
  try {
    copy();
  } catch (...) { LogException("a tween"); }
}

void Run::Stop() {
  over = true;
  ++change;
  for (auto& part : sequence) part.run->Stop();
}
void Run::Rewind() {
  begun = over = false;
  round = 0;
  ++change;
  for (auto& part : sequence) part.run->Rewind();
}
void Run::ShowStart() {
  fresh = false;
  for (size_t i = sequence.size(); i-- > 0;) sequence[i].run->ShowStart(); // the first one has the last word
  if (start && property && property->of.Hears()) Set(*start);
}

void Run::Set(Amount value) {
  // One bit for each number. With parts 0111 and muted 0010, x and z are written, while y and w
  // are read back from the property and stay as they are.
  const unsigned written = parts & ~muted;
  if (!written) return;
  if (written != All) {
    const Amount present = property->get();
    for (int i = 0; i < 4; ++i)
      if (!(written >> i & 1)) value.all[i] = present.all[i];
  }
  property->set(value);
}

void Run::Begin() {
  begun = true;
  muted = 0;
  const unsigned mine = change;
  // Comes before `from` is read, so a value that onStart sets is where the tween begins.
  Call(onStart);
  if (mine != change || !property || !property->of) return;
  from = start ? *start : property->get();
  // May replace `from` with the resting place of an older push, so the goal is worked out only
  // afterwards.
  World::Get().Use<Tweens>().TakeOver(shared_from_this());
  goal = to;
  if (by) goal.all += from.all;
  if (legs) MakePeaks();
}

// The last peak stays 0, which brings the value back to `from`. With 4 legs, elasticity 0.5 and a
// push of 1, the peaks are 1, -0.375, 0.5 and 0.
void Run::MakePeaks() {
  peaks.assign(legs, vec4(0));
  float angle = shake ? lookRandom.Float(0, 360) : 0;
  for (int i = 0; i + 1 < legs; ++i) {
    const float left = 1 - float(i) / float(legs);
    if (shake) {
      const float x = std::cos(glm::radians(angle)), y = std::sin(glm::radians(angle));
      peaks[i] = to.all * vec4(x, y, x, 0) * left;
      angle += 180 + lookRandom.Float(-randomness, randomness);
    } else peaks[i] = to.all * (i % 2 ? -elasticity : 1.f) * left;
  }
}

void Run::Write(float t) {
  if (!property || !property->of.Hears()) return;
  if (legs) {
    // At t = 1 the product equals `legs`, one past the last leg, hence the limit.
    const int leg = std::min(int(t * float(legs)), legs - 1);
    const vec4 a = leg ? peaks[leg - 1] : vec4(0), b = peaks[leg];
    return Set(from.all + a + (b - a) * Progress(t * float(legs) - float(leg)));
  }
  const float f = Progress(t);
  if (spin) return Set(from.As<quat>() * FromEuler(*spin * f));
  if (property->turn) return Set(glm::slerp(from.As<quat>(), goal.As<quat>(), f));
  if (target) goal = target->transform.Position();
  vec4 value = from.all * (1 - f) + goal.all * f; // exact at both ends
  // f - f * f is 0 at both ends and 0.25 halfway, so the arc rises by exactly `height`.
  value.y += 4 * height * (f - f * f);
  Set(value);
}

void Run::GoTo(double now) {
  if (over) return;
  if (TargetGone()) return Stop();
  if (!begun) {
    if (now < delay - Tiny) return;
    const unsigned before = change;
    Begin();
    if (before != change) return;
  }
  const unsigned mine = change;
  const double length = RoundLength();
  double t = now - delay;
  // With a length of 0.5 and 3 rounds, 1.2 after the delay is round 2 at 0.2, and 1.5 is the end
  // of round 2. A length of 0 goes straight to the last round, or stays in round 0 if endless.
  int64_t at = length > 0 ? int64_t((t + Tiny) / length) : Endless() ? 0 : rounds;
  const bool last = !Endless() && at >= rounds;
  if (last) at = rounds - 1, t = length;
  else t = std::max(0.0, t - double(at) * length);

  if (isSequence) {
    if (at != round) {
      // Brings the old round to its end first, so that parts a long frame would jump over still
      // finish and make their calls. Rounds skipped entirely are not played.
      ShowParts(length);
      if (mine != change) return;
      round = at;
      for (auto& part : sequence) part.run->Rewind();
      ShowStart();
    }
    ShowParts(t);
  } else {
    const float share = length > 0 ? std::min(float(t / length), 1.f) : 1;
    Write(back && at % 2 ? 1 - share : share);
  }
  if (mine != change) return;
  Call(onStep);
  if (mine != change || !last) return;
  // Stopped before `then` is called, so that a restart made in `then` is not undone here.
  Stop();
  Call(then);
}
void Run::ShowParts(double t) {
  const unsigned mine = change;
  // A copy, because a part's callback may change the sequence during the loop.
  const auto present = sequence;
  for (auto& part : present) {
    if (t >= part.at - Tiny) part.run->GoTo(t - part.at);
    if (mine != change) return;
  }
}

void Run::Complete() {
  if (over) return;
  if (Endless()) return Stop();
  // The extra second lies beyond any rounding error; GoTo cuts it back to the end of the last
  // round.
  GoTo(TotalLength() + 1);
}

void Run::Start() {
  time = 0;
  paused = false;
  frame = World::Get().clock.Frame();
  List();
}
void Run::List() {
  if (listed) return;
  listed = true;
  Use<Tweens>().runs_.push_back(shared_from_this());
}

} // namespace tween

void Tweens::TakeOver(const std::shared_ptr<tween::Run>& next) {
  const Property& property = *next->property;
  if (property.name.empty()) return;
  // `next` may still be listed from an earlier beginning; left in, it would mute itself below.
  std::erase_if(writers_, [&](auto& writer) { return writer == next || writer->over || !writer->begun; });
  for (auto& writer : writers_) {
    if (!(writer->property->of == property.of) || writer->property->name != property.name) continue;
    // A push on top of a push must not take the swing for the resting place.
    if (writer->legs && next->legs && !writer->muted && !next->start) next->from = writer->from;
    writer->muted |= next->parts;
    // An endless run with nothing left to write would go on for good; a finite one runs on, so
    // that its calls still come.
    if ((writer->muted & writer->parts) == writer->parts && writer->Endless()) writer->Stop();
  }
  writers_.push_back(next);
}

void Tweens::OnStep(Step step) {
  const Clock& clock = World::Get().clock;
  for (size_t i = 0; i < runs_.size(); ++i) { // calls may start others
    // Held by value, as a run started during GoTo may make the vector move its memory.
    const std::shared_ptr<tween::Run> run = runs_[i];
    if (run->over || run->paused) continue;
    if (!run->owner || run->TargetGone()) {
      run->Stop();
      continue;
    }
    if (!run->owner.Hears()) continue;
    if (run->fresh) run->ShowStart(); // before it is drawn for the first time
    if (step == Step::Late || run->frame == clock.Frame()) continue;
    const float delta = run->unscaled ? clock.UnscaledDelta() : clock.Delta();
    if (delta == 0) continue;
    run->time += double(delta) * run->speed;
    run->GoTo(run->time);
  }
  // Clears `listed` along with the removal, so that List can add a paused run again later.
  std::erase_if(runs_, [](auto& run) {
    run->listed = !run->over && !run->paused;
    return !run->listed;
  });
  std::erase_if(writers_, [](auto& writer) { return writer->over || !writer->begun; });
}

void Tweens::CompleteAll() {
  // Runs that the callbacks start are not in this copy and go on normally.
  const auto present = runs_;
  for (auto& run : present)
    if (!run->over && !run->paused && run->owner.Hears()) run->Complete();
}

} // namespace ember
