// What tweens and sequences are inside.
#pragma once
#include "engine/motion/tween.h"

namespace ember::tween {

inline constexpr unsigned All = 15;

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

  double RoundLength() const;
  double TotalLength() const { return delay + RoundLength() * std::max(rounds, 1); }
  bool Endless() const { return rounds <= 0; }
  bool TargetGone() const { return property && !property->of; }

  void Start();
  void Stop();
  void Rewind();
  void Complete();
  void List(); // among those that run
  void ShowStart();
  // Brings everything to where it stands this long after the start.
  void GoTo(double now);

private:
  void Call(const std::function<void()>& call);
  void Set(Amount value);
  void Begin();
  void MakePeaks();
  float Progress(float t) const { return curve.empty() ? Eased(ease, t) : Eased(curve, t); }
  void Write(float t);
  void ShowParts(double t);
};

} // namespace ember::tween
