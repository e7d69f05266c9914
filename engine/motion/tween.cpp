#include "engine/motion/tween.h"
#include "engine/core/random.h"

namespace ember {
namespace tween {

// Sums of frame lengths may fall short by a rounding error.
constexpr double Tiny = 1e-6;
constexpr unsigned All = 15;

// One tween, or a sequence of them. Where it stands follows from the time since its start alone.
struct Run : std::enable_shared_from_this<Run> {
  explicit Run(const Owner& owner) : owner(&owner) {}

  Ref<const Owner> owner;
  float delay = 0, seconds = 0, speed = 1;
  int rounds = 1; // 0: endless
  bool back = false, unscaled = false;
  std::function<void()> onStart, onStep, then;

  // A tween:
  std::optional<Property> property;
  unsigned parts = All; // of the property's numbers
  Amount to;
  std::optional<Amount> start;
  bool by = false;          // `to` is the way, not the goal
  std::optional<vec3> spin; // degrees
  Ref<SceneObject> target;  // a flight's
  float height = 0;
  int legs = 0; // of a punch or shake: there and back, several times
  float elasticity = 0, randomness = 0;
  bool shake = false;
  ember::Ease ease = ember::Ease::OutQuad;
  Curve curve;

  // A sequence:
  struct Part {
    double at;
    std::shared_ptr<Run> run;
  };
  std::vector<Part> sequence; // in order of time
  double lastAt = 0;          // of the part added last
  bool isSequence = false;

  // Where it is:
  double time = 0;
  int64_t frame = 0; // in which it was started: time counts from the next one
  bool begun = false, over = false, paused = false, listed = false, fresh = true;
  int64_t round = 0;
  unsigned muted = 0;  // parts that a newer tween has taken over
  unsigned change = 0; // grows with each start and stop, so that a call can tell that it was the last
  Amount from, goal;
  std::vector<vec4> peaks; // where each leg ends

  double RoundLength() const {
    double length = seconds;
    for (auto& part : sequence) length = std::max(length, part.at + part.run->TotalLength());
    return length;
  }
  double TotalLength() const { return delay + RoundLength() * std::max(rounds, 1); }
  bool Endless() const { return rounds <= 0; }
  bool TargetGone() const { return property && !property->of; }

  void Call(const std::function<void()>& call) {
    if (!call) return;
    const auto self = shared_from_this();
    const auto copy = call; // it may be replaced meanwhile
    try {
      copy();
    } catch (...) { LogException("a tween"); }
  }

  void Stop() {
    over = true;
    ++change;
    for (auto& part : sequence) part.run->Stop();
  }
  void Rewind() {
    begun = over = false;
    round = 0;
    ++change;
    for (auto& part : sequence) part.run->Rewind();
  }
  void ShowStart() {
    fresh = false;
    for (size_t i = sequence.size(); i-- > 0;) sequence[i].run->ShowStart(); // the first one has the last word
    if (start && property && property->of.Hears()) Set(*start);
  }

  void Set(Amount value) {
    const unsigned written = parts & ~muted;
    if (!written) return;
    if (written != All) {
      const Amount present = property->get();
      for (int i = 0; i < 4; ++i)
        if (!(written >> i & 1)) value.all[i] = present.all[i];
    }
    property->set(value);
  }

  void Begin() {
    begun = true;
    muted = 0;
    const unsigned mine = change;
    Call(onStart);
    if (mine != change || !property || !property->of) return;
    from = start ? *start : property->get();
    World::Get().Use<Tweens>().TakeOver(shared_from_this());
    goal = to;
    if (by) goal.all += from.all;
    if (legs) MakePeaks();
  }

  void MakePeaks() {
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

  float Progress(float t) const { return curve.empty() ? Eased(ease, t) : Eased(curve, t); }

  void Write(float t) {
    if (!property || !property->of.Hears()) return;
    if (legs) {
      const int leg = std::min(int(t * float(legs)), legs - 1);
      const vec4 a = leg ? peaks[leg - 1] : vec4(0), b = peaks[leg];
      return Set(from.all + a + (b - a) * Progress(t * float(legs) - float(leg)));
    }
    const float f = Progress(t);
    if (spin) return Set(from.As<quat>() * FromEuler(*spin * f));
    if (property->turn) return Set(glm::slerp(from.As<quat>(), goal.As<quat>(), f));
    if (target) goal = target->transform.Position();
    vec4 value = from.all * (1 - f) + goal.all * f; // exact at both ends
    value.y += 4 * height * (f - f * f);
    Set(value);
  }

  // Brings everything to where it stands this long after the start.
  void GoTo(double now) {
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
    int64_t at = length > 0 ? int64_t((t + Tiny) / length) : Endless() ? 0 : rounds;
    const bool last = !Endless() && at >= rounds;
    if (last) at = rounds - 1, t = length;
    else t = std::max(0.0, t - double(at) * length);

    if (isSequence) {
      if (at != round) {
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
    Stop();
    Call(then);
  }
  void ShowParts(double t) {
    const unsigned mine = change;
    const auto present = sequence;
    for (auto& part : present) {
      if (t >= part.at - Tiny) part.run->GoTo(t - part.at);
      if (mine != change) return;
    }
  }

  void Complete() {
    if (over) return;
    if (Endless()) return Stop();
    GoTo(TotalLength() + 1);
  }

  void Start() {
    time = 0;
    paused = false;
    frame = World::Get().clock.Frame();
    List();
  }
  void List() {
    if (listed) return;
    listed = true;
    Use<Tweens>().runs_.push_back(shared_from_this());
  }
};

bool Handle::Playing() const { return run_ && !run_->over && !run_->paused && run_->owner; }
void Handle::Pause() {
  if (run_) run_->paused = true;
}
void Handle::Resume() {
  if (!run_ || run_->over) return;
  run_->paused = false;
  run_->List();
}
void Handle::Restart() {
  if (!run_) return;
  run_->Rewind();
  run_->ShowStart();
  run_->Start();
}
void Handle::Kill() {
  if (run_) run_->Stop();
}
void Handle::Complete() {
  if (run_ && run_->owner.Hears()) std::shared_ptr(run_)->Complete(); // a call may let go of this handle
}
void Handle::SetDelay(float seconds) {
  if (run_) run_->delay = seconds;
}
void Handle::SetLoop(int rounds, bool back) {
  if (!run_) return;
  run_->rounds = rounds;
  run_->back = back;
}
void Handle::SetSpeed(float speed) {
  if (run_) run_->speed = speed;
}
void Handle::SetUnscaled() {
  if (run_) run_->unscaled = true;
}
void Handle::SetCalls(std::function<void()>* start, std::function<void()>* step, std::function<void()>* then) {
  if (!run_) return;
  if (start) run_->onStart = std::move(*start);
  if (step) run_->onStep = std::move(*step);
  if (then) run_->then = std::move(*then);
}

} // namespace tween

using tween::Run;

// ---- tweens ----

namespace {
Property PlaceInWorld(SceneObject& object) {
  Transform& place = object.transform;
  return {object, "place", [&place] { return place.Position(); }, [&place](vec3 to) { place.SetPosition(to); }};
}
Property LocalPlace(SceneObject& object) {
  Transform& place = object.transform;
  return {object, "place", [&place] { return place.LocalPosition(); },
          [&place](vec3 to) { place.SetLocalPosition(to); }};
}
Property ScaleOf(SceneObject& object) {
  Transform& place = object.transform;
  return {object, "scale", [&place] { return place.LocalScale(); }, [&place](vec3 to) { place.SetLocalScale(to); }};
}
Property RotationOf(SceneObject& object) {
  Transform& place = object.transform;
  return {object, "turn", [&place] { return place.LocalRotation(); },
          [&place](quat to) { place.SetLocalRotation(to); }};
}
} // namespace

Tween::Tween(const Owner& owner) : Options(std::make_shared<Run>(owner)) { run_->Start(); }

Tween& Tween::To(Property property, Amount to, float seconds, unsigned parts) {
  run_->parts = property.parts & parts;
  run_->property = std::move(property);
  run_->to = to;
  run_->seconds = seconds;
  return *this;
}

Tween& Tween::Move(AnObject object, vec3 to, float seconds) { return To(PlaceInWorld(*object), to, seconds); }
Tween& Tween::MoveX(AnObject object, float to, float seconds) { return To(PlaceInWorld(*object), to, seconds, 1); }
Tween& Tween::MoveY(AnObject object, float to, float seconds) { return To(PlaceInWorld(*object), to, seconds, 2); }
Tween& Tween::MoveZ(AnObject object, float to, float seconds) { return To(PlaceInWorld(*object), to, seconds, 4); }
Tween& Tween::MoveLocal(AnObject object, vec3 to, float seconds) { return To(LocalPlace(*object), to, seconds); }
Tween& Tween::MoveLocalX(AnObject object, float to, float seconds) { return To(LocalPlace(*object), to, seconds, 1); }
Tween& Tween::MoveLocalY(AnObject object, float to, float seconds) { return To(LocalPlace(*object), to, seconds, 2); }
Tween& Tween::MoveLocalZ(AnObject object, float to, float seconds) { return To(LocalPlace(*object), to, seconds, 4); }
Tween& Tween::MoveBy(AnObject object, vec3 way, float seconds) {
  run_->by = true;
  return To(LocalPlace(*object), way, seconds);
}
Tween& Tween::Fly(AnObject object, AnObject target, float seconds, float height) {
  run_->target = &*target;
  run_->height = height;
  run_->ease = ember::Ease::Linear;
  return To(PlaceInWorld(*object), (*target).transform.Position(), seconds);
}
Tween& Tween::Scale(AnObject object, Amount to, float seconds) { return To(ScaleOf(*object), to, seconds); }
Tween& Tween::Turn(AnObject object, vec3 degrees, float seconds) {
  return To(RotationOf(*object), FromEuler(degrees), seconds);
}
Tween& Tween::Spin(AnObject object, vec3 degrees, float seconds) {
  run_->spin = degrees;
  return To(RotationOf(*object), {}, seconds);
}

Tween& Tween::Punch(Property property, Amount strength, float seconds, float vibrato, float elasticity) {
  run_->legs = std::max(2, int(vibrato * seconds));
  run_->elasticity = elasticity;
  return To(std::move(property), strength, seconds);
}
Tween& Tween::Shake(Property property, float strength, float seconds, float vibrato, float randomness) {
  run_->legs = std::max(2, int(vibrato * seconds));
  run_->shake = true;
  run_->randomness = randomness;
  return To(std::move(property), strength, seconds);
}
Tween& Tween::PunchMove(AnObject object, vec3 strength, float seconds, float vibrato, float elasticity) {
  return Punch(LocalPlace(*object), strength, seconds, vibrato, elasticity);
}
Tween& Tween::PunchScale(AnObject object, Amount strength, float seconds, float vibrato, float elasticity) {
  return Punch(ScaleOf(*object), strength, seconds, vibrato, elasticity);
}
Tween& Tween::ShakeMove(AnObject object, float strength, float seconds, float vibrato, float randomness) {
  return Shake(LocalPlace(*object), strength, seconds, vibrato, randomness);
}
Tween& Tween::ShakeScale(AnObject object, float strength, float seconds, float vibrato, float randomness) {
  return Shake(ScaleOf(*object), strength, seconds, vibrato, randomness);
}

Tween& Tween::Value(float from, float to, float seconds, std::function<void(float)> set) {
  // Nothing else can be in its way, so it needs no name.
  return To({*run_->owner, "", [from] { return from; }, std::move(set)}, to, seconds).From(from);
}

Tween& Tween::From(Amount start) {
  run_->start = run_->property && run_->property->turn ? Amount(FromEuler(start.As<vec3>())) : start;
  return *this;
}
Tween& Tween::Ease(ember::Ease ease) {
  run_->ease = ease;
  run_->curve.clear();
  return *this;
}
Tween& Tween::Ease(Curve curve) {
  run_->curve = std::move(curve);
  return *this;
}
Tween& Tween::BackAndForth(int ways) {
  SetLoop(ways, true);
  return *this;
}

// ---- sequences ----

Sequence::Sequence(const Owner& owner) : Options(std::make_shared<Run>(owner)) {
  run_->isSequence = true;
  run_->Start();
}
Tween Sequence::Next() { return At(float(run_->RoundLength())); }
Tween Sequence::With() { return At(float(run_->lastAt)); }
Tween Sequence::At(float seconds) {
  auto added = std::make_shared<Run>(*run_->owner);
  added->ease = run_->ease;
  auto& all = run_->sequence;
  const auto place = std::find_if(all.begin(), all.end(), [=](auto& part) { return part.at > seconds; });
  all.insert(place, {seconds, added});
  run_->lastAt = seconds;
  return Tween(std::move(added));
}
Sequence& Sequence::Wait(float seconds) {
  Next().Delay(seconds);
  return *this;
}
Sequence& Sequence::Ease(ember::Ease ease) {
  run_->ease = ease;
  return *this;
}

// ---- the system ----

void Tweens::TakeOver(const std::shared_ptr<Run>& next) {
  const Property& property = *next->property;
  if (property.name.empty()) return;
  std::erase_if(writers_, [&](auto& writer) { return writer == next || writer->over || !writer->begun; });
  for (auto& writer : writers_) {
    if (!(writer->property->of == property.of) || writer->property->name != property.name) continue;
    // A push on top of a push must not take the swing for the resting place.
    if (writer->legs && next->legs && !writer->muted && !next->start) next->from = writer->from;
    writer->muted |= next->parts;
    if ((writer->muted & writer->parts) == writer->parts && writer->Endless()) writer->Stop();
  }
  writers_.push_back(next);
}

void Tweens::OnStep(Step step) {
  const Clock& clock = World::Get().clock;
  for (size_t i = 0; i < runs_.size(); ++i) { // calls may start others
    const std::shared_ptr<Run> run = runs_[i];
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
  std::erase_if(runs_, [](auto& run) {
    run->listed = !run->over && !run->paused;
    return !run->listed;
  });
  std::erase_if(writers_, [](auto& writer) { return writer->over || !writer->begun; });
}

void Tweens::CompleteAll() {
  const auto present = runs_;
  for (auto& run : present)
    if (!run->over && !run->paused && run->owner.Hears()) run->Complete();
}

} // namespace ember
