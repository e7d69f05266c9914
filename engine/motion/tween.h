// Things that change over time. Say who wants it, what changes, and how:
//
//   Tween(*this).Move(coin, purse, 0.5f).Ease(Ease::InBack).Then([this] { Count(); });
//   Tween(*this).Scale(card, 1, 0.2f).From(0);
//   Tween(*this).Fade(hint, 0.3f, 1).Ease(Ease::Linear).BackAndForth();
//
// A tween ends without a word when its owner or what it changes ends; it runs on while they are inactive. Of two tweens
// for one property the newer writes; the older goes on unseen and still completes on time, an endless one ends.
//
// Several on one timeline make a sequence:
//
//   Sequence reveal(*this);
//   reveal.Next().Fade(frame, 1, 1.2f).From(0); // after what is there
//   reveal.With().Turn(frame, {}, 0.2f).From({0, 90, 0}); // together with the one before
//   reveal.At(0.5f).Then([] { PlaySound(); });
//   reveal.Then([this] { Ready(); });
//
// Both are handles: keep one to pause, complete or restart what it started, whether or not that has ended.
#pragma once
#include "engine/core/world.h"
#include "engine/motion/ease.h"

namespace ember {

// One to four numbers. A single one stands for all: a scale of 2 is {2, 2, 2}.
struct Amount {
  vec4 all{0};
  Amount() = default;
  Amount(float v) : all(v) {}
  Amount(float x, float y) : all(x, y, 0, 0) {}
  Amount(float x, float y, float z, float w = 0) : all(x, y, z, w) {}
  Amount(vec2 v) : all(v, 0, 0) {}
  Amount(vec3 v) : all(v, 0) {}
  Amount(vec4 v) : all(v) {}
  Amount(quat q) : all(q.x, q.y, q.z, q.w) {}

  template <class T> T As() const {
    if constexpr (std::is_same_v<T, float>) return all.x;
    else if constexpr (std::is_same_v<T, quat>) return quat(all.w, all.x, all.y, all.z);
    else return T(all);
  }
};

// Something that a tween can change.
struct Property {
  Ref<const Owner> of;
  std::string_view name; // tweens for equal names of one owner are in each other's way
  std::function<Amount()> get;
  std::function<void(Amount)> set;
  bool turn = false;   // it is a rotation
  unsigned parts = 15; // which of the four numbers it is about, one bit each

  // Property(image, "color", [&image] { return image.Color(); }, [&image](vec4 to) { image.SetColor(to); })
  template <class Get, class Set> Property(const Owner& of, std::string_view name, Get get, Set set)
      : of(&of), name(name), get(get) {
    using T = std::decay_t<decltype(get())>;
    turn = std::is_same_v<T, quat>;
    this->set = [set = std::move(set)](Amount to) { set(to.As<T>()); };
  }
};

// An object: itself, one of its components, or a reference to either.
class AnObject {
public:
  AnObject(SceneObject& object) : object_(object) {}
  AnObject(Component& component) : object_(component.Object()) {}
  template <class T> AnObject(const Ref<T>& reference) : AnObject(*reference) {}
  SceneObject& operator*() const { return object_; }

private:
  SceneObject& object_;
};

namespace tween {
struct Run;

template <class T> auto& Plain(T& target) {
  if constexpr (requires { target.Hears(); }) return *target; // a reference
  else return target;
}

// What tweens and sequences have in common. Calls on an empty handle do nothing.
class Handle {
public:
  bool Playing() const; // started, neither paused nor at its end
  void Pause();
  void Resume();
  // From the beginning. Start values show at once; what has none goes on from where it is when its turn comes.
  void Restart();
  void Kill();     // stops where it is; Then isn't called
  void Complete(); // jumps to the end, with all calls; an endless one just stops

protected:
  Handle() = default;
  explicit Handle(std::shared_ptr<Run> run) : run_(std::move(run)) {}
  void SetDelay(float seconds);
  void SetLoop(int rounds, bool back);
  void SetSpeed(float speed);
  void SetUnscaled();
  void SetCalls(std::function<void()>* start, std::function<void()>* step, std::function<void()>* then);
  std::shared_ptr<Run> run_;
};

template <class Self> class Options : public Handle {
public:
  Self& Delay(float seconds) { return SetDelay(seconds), Me(); }
  Self& Loop(int rounds = 0) { return SetLoop(rounds, false), Me(); } // 0: endless
  Self& Speed(float speed) { return SetSpeed(speed), Me(); }          // also while it runs
  Self& Unscaled() { return SetUnscaled(), Me(); }                    // runs on while the game is paused
  Self& OnStart(std::function<void()> call) { return SetCalls(&call, nullptr, nullptr), Me(); } // after the delay
  Self& OnStep(std::function<void()> call) { return SetCalls(nullptr, &call, nullptr), Me(); }
  Self& Then(std::function<void()> call) { return SetCalls(nullptr, nullptr, &call), Me(); } // at the end

protected:
  using Handle::Handle;

private:
  Self& Me() { return static_cast<Self&>(*this); }
};
} // namespace tween

class Tween : public tween::Options<Tween> {
public:
  Tween() = default;
  explicit Tween(const Owner& owner);

  // ---- what changes, to what, in how many seconds ----
  Tween& Move(AnObject object, vec3 to, float seconds); // in the world
  Tween& MoveLocal(AnObject object, vec3 to, float seconds);
  Tween& MoveLocalX(AnObject object, float to, float seconds);
  Tween& MoveLocalY(AnObject object, float to, float seconds);
  Tween& MoveBy(AnObject object, vec3 way, float seconds); // local, from where it is then
  // To wherever the target is by then, in an arc of this height. When the target ends, to its last place.
  Tween& Fly(AnObject object, AnObject target, float seconds, float height = 0);
  Tween& Scale(AnObject object, Amount to, float seconds);
  Tween& Turn(AnObject object, vec3 degrees, float seconds); // local, the shorter way round
  Tween& Spin(AnObject object, vec3 degrees, float seconds); // by so much, about its own axes; also full turns
  // Away and back. Vibrato: pushes a second; elasticity 0 to 1: how far it swings to the other side.
  Tween& PunchMove(AnObject object, vec3 strength, float seconds, float vibrato = 10, float elasticity = 1);
  Tween& PunchScale(AnObject object, Amount strength, float seconds, float vibrato = 10, float elasticity = 1);
  // Trembles and calms down. Randomness: degrees by which each push leaves the line of the one before.
  Tween& ShakeMove(AnObject object, float strength, float seconds, float vibrato = 10, float randomness = 90);
  Tween& ShakeScale(AnObject object, float strength, float seconds, float vibrato = 10, float randomness = 90);
  // Any number.
  Tween& Value(float from, float to, float seconds, std::function<void(float)> set);
  // Parts of the interface, such as images, texts and groups; include engine/ui/tween_ui.h.
  template <class T> Tween& Fade(T& what, float opacity, float seconds) {
    return To(OpacityOf(tween::Plain(what)), opacity, seconds);
  }
  template <class T> Tween& Color(T& what, vec4 color, float seconds) {
    return To(ColorOf(tween::Plain(what)), color, seconds);
  }
  template <class T> Tween& Fill(T& what, float share, float seconds) { // an image's fill, a slider's value
    return To(FillOf(tween::Plain(what)), share, seconds);
  }
  template <class T> Tween& Slide(T& what, vec2 anchored, float seconds) {
    return To(PlaceOf(tween::Plain(what)), anchored, seconds);
  }
  template <class T> Tween& SlideX(T& what, float anchored, float seconds) {
    return To(PlaceOf(tween::Plain(what)), anchored, seconds, 1);
  }
  template <class T> Tween& SlideY(T& what, float anchored, float seconds) {
    return To(PlaceOf(tween::Plain(what)), anchored, seconds, 2);
  }
  // Whatever can be described; `parts` limits it to some of the property's numbers.
  Tween& To(Property property, Amount to, float seconds, unsigned parts = 15);

  // ---- how ----
  Tween& From(Amount start);         // rotations: in degrees; otherwise it begins with the value of that moment
  Tween& Ease(ember::Ease ease);     // OutQuad unless said
  Tween& Ease(Curve curve);          // authored
  Tween& BackAndForth(int ways = 0); // 0: endless

private:
  friend class Sequence;
  using Options::Options;
  Tween& Punch(Property property, Amount strength, float seconds, float vibrato, float elasticity);
  Tween& Shake(Property property, float strength, float seconds, float vibrato, float randomness);
};

class Sequence : public tween::Options<Sequence> {
public:
  Sequence() = default;
  explicit Sequence(const Owner& owner);

  // A place for a tween, or for a call by `Then`.
  Tween Next();            // when all before have ended
  Tween With();            // together with the one added last
  Tween At(float seconds); // from the sequence's start
  Sequence& Wait(float seconds);
  Sequence& Ease(ember::Ease ease); // for all that are added from here on
};

class Tweens : public System {
public:
  static constexpr Step Steps[] = {Step::Tweens, Step::Late};
  void OnStep(Step step) override;
  // Everything that plays jumps to its end, with all calls. Endless ones stop; paused ones stay as they are.
  void CompleteAll();

private:
  friend class tween::Handle;
  friend struct tween::Run;
  // Makes those that have changed the same property so far go mute.
  void TakeOver(const std::shared_ptr<tween::Run>& next);
  std::vector<std::shared_ptr<tween::Run>> runs_;
  std::vector<std::shared_ptr<tween::Run>> writers_; // those that have begun to change a property
};

} // namespace ember
