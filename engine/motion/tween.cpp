/*
 * Sets up and steers the runs behind tweens and sequences. A handle shares its Run, so the chained
 * calls write straight into what is playing. A Tween made with an owner starts its run at once,
 * and the calls after it say what changes and how. Methods such as Move and Turn describe the
 * object's place, scale or rotation as a Property and pass it to To. A sequence keeps the runs of
 * its parts in a list sorted by time; At makes those without starting them.
 */
#include "engine/motion/tween_run.h"

namespace ember {

using tween::Run;

// ---- handles ----

bool tween::Handle::Playing() const { return run_ && !run_->over && !run_->paused && run_->owner; }
void tween::Handle::Pause() {
  if (run_) run_->paused = true;
}
void tween::Handle::Resume() {
  // A run that is over isn't brought back by this; Restart is there for that.
  if (!run_ || run_->over) return;
  run_->paused = false;
  run_->List();
}
// Start values are shown before the run starts, so they are on the object even if a delay comes
// first.
void tween::Handle::Restart() {
  if (!run_) return;
  run_->Rewind();
  run_->ShowStart();
  run_->Start();
}
void tween::Handle::Kill() {
  if (run_) run_->Stop();
}
void tween::Handle::Complete() {
  if (run_ && run_->owner.Hears()) std::shared_ptr(run_)->Complete(); // a call may let go of this handle
}
void tween::Handle::SetDelay(float seconds) {
  if (run_) run_->delay = seconds;
}
void tween::Handle::SetLoop(int rounds, bool back) {
  if (!run_) return;
  run_->rounds = rounds;
  run_->back = back;
}
void tween::Handle::SetSpeed(float speed) {
  if (run_) run_->speed = speed;
}
void tween::Handle::SetUnscaled() {
  if (run_) run_->unscaled = true;
}
// A null pointer leaves that call as it was, so OnStart, OnStep and Then don't clear one another.
// A second Then replaces the first.
void tween::Handle::SetCalls(std::function<void()>* start, std::function<void()>* step, std::function<void()>* then) {
  if (!run_) return;
  if (start) run_->onStart = std::move(*start);
  if (step) run_->onStep = std::move(*step);
  if (then) run_->then = std::move(*then);
}

// ---- tweens ----

namespace {
// Shares the name "place" with LocalPlace, so a Move and a MoveLocal of one object get in each
// other's way, as they should: both write the same position.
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
// The getter returns a quat, by which Property knows that it is a rotation.
Property RotationOf(SceneObject& object) {
  Transform& place = object.transform;
  return {object, "turn", [&place] { return place.LocalRotation(); },
          [&place](quat to) { place.SetLocalRotation(to); }};
}
} // namespace

Tween::Tween(const Owner& owner) : Options(std::make_shared<Run>(owner)) { run_->Start(); }

Tween& Tween::To(Property property, Amount to, float seconds, unsigned parts) {
  // Has to come before the move below, which takes the property away. MoveLocalY passes 2, and 15
  // & 2 leaves just y.
  run_->parts = property.parts & parts;
  run_->property = std::move(property);
  run_->to = to;
  run_->seconds = seconds;
  return *this;
}

Tween& Tween::Move(AnObject object, vec3 to, float seconds) { return To(PlaceInWorld(*object), to, seconds); }
Tween& Tween::MoveLocal(AnObject object, vec3 to, float seconds) { return To(LocalPlace(*object), to, seconds); }
Tween& Tween::MoveLocalX(AnObject object, float to, float seconds) { return To(LocalPlace(*object), to, seconds, 1); }
Tween& Tween::MoveLocalY(AnObject object, float to, float seconds) { return To(LocalPlace(*object), to, seconds, 2); }
Tween& Tween::MoveBy(AnObject object, vec3 way, float seconds) {
  run_->by = true;
  return To(LocalPlace(*object), way, seconds);
}
// Sets the ease to Linear, so another one has to be named after Fly, not before it.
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
// The way is kept in degrees, because a rotation as a target couldn't tell 360 degrees from none.
// The target itself stays empty.
Tween& Tween::Spin(AnObject object, vec3 degrees, float seconds) {
  run_->spin = degrees;
  return To(RotationOf(*object), {}, seconds);
}

Tween& Tween::Punch(Property property, Amount strength, float seconds, float vibrato, float elasticity) {
  // At 10 pushes a second, half a second has 5 legs. A tenth would have 1, but away and back needs
  // at least 2.
  run_->legs = std::max(2, int(vibrato * seconds));
  run_->elasticity = elasticity;
  return To(std::move(property), strength, seconds);
}
Tween& Tween::Shake(Property property, float strength, float seconds, float vibrato, float randomness) {
  run_->legs = std::max(2, int(vibrato * seconds));
  run_->shake = true;
  run_->randomness = randomness;
  // The single strength fills all the numbers of the amount, so it applies to each axis alike.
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

// Degrees become a rotation only if the property is known by now, so for Turn and Spin this has to
// come after them in the chain.
Tween& Tween::From(Amount start) {
  run_->start = run_->property && run_->property->turn ? Amount(FromEuler(start.As<vec3>())) : start;
  return *this;
}
Tween& Tween::Ease(ember::Ease ease) {
  run_->ease = ease;
  // An earlier curve has to go, or it would stand beside the named ease.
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
// The time is worked out now and stored. Making an earlier part longer afterwards doesn't push
// this one back, so finish a part's chain before asking for the next.
Tween Sequence::Next() { return At(float(run_->RoundLength())); }
// Goes by the order of the calls, not by time: after At(2) and then At(0.5), it gives 0.5.
Tween Sequence::With() { return At(float(run_->lastAt)); }
Tween Sequence::At(float seconds) {
  auto added = std::make_shared<Run>(*run_->owner);
  // A copy, so Ease on the sequence doesn't reach parts that are already there, and a part can
  // still choose its own.
  added->ease = run_->ease;
  auto& all = run_->sequence;
  // Parts at the same time stay in the order in which they were added.
  const auto place = std::find_if(all.begin(), all.end(), [=](auto& part) { return part.at > seconds; });
  all.insert(place, {seconds, added});
  run_->lastAt = seconds;
  return Tween(std::move(added));
}
// The pause is an empty tween with a delay. It counts as the part added last, so With after it
// begins together with the pause, and Next after it.
Sequence& Sequence::Wait(float seconds) {
  Next().Delay(seconds);
  return *this;
}
Sequence& Sequence::Ease(ember::Ease ease) {
  run_->ease = ease;
  return *this;
}

} // namespace ember
