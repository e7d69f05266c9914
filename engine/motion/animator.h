// Plays the clips of a model by states. Code says what is the case, the controller what that looks like:
//
//   Animator:
//     controller:
//       states:
//         idle: {next: {walk: moving}}
//         walk: {next: {idle: "!moving"}, speed: 1.2}
//         attack: {then: idle}
//       any: {attack: firing}
//       layers:
//         - {name: aim, weight: 0, parts: [arm.L, arm.R], states: {aim: {}}}
//
// Events go to OnClipEvent of the components on the same object.
#pragma once
#include "engine/content/check.h"
#include "engine/motion/motions.h"
#include "engine/motion/rig.h"

namespace ember {

struct AnimatorState {
  std::string clip = {}; // the one of the state's name unless said
  float speed = 1;
  std::string then = {}; // the state after its end; without one a clip that ends keeps its last pose
  OrderedMap<std::string, std::string> next; // state: condition, such as "moving", "!moving" or "moving armed"
  float fade = 0.15f;                        // seconds from the state before
  FIELDS(clip, speed, then, next, fade)
};

struct AnimatorLayer {
  std::string name = {};
  float weight = 1;
  std::vector<std::string> parts = {};           // that it moves; all when empty
  OrderedMap<std::string, AnimatorState> states; // begins with the first
  OrderedMap<std::string, std::string> any;      // transitions out of every state
  FIELDS(name, weight, parts, states, any)
};

struct AnimatorController {
  OrderedMap<std::string, AnimatorState> states; // layer 0
  OrderedMap<std::string, std::string> any;
  std::vector<AnimatorLayer> layers; // laid over it, from 1 on
  FIELDS(states, any, layers)
};

class Animator : public Component, public PlaysClips {
public:
  using Controller = std::shared_ptr<const AnimatorController>;
  Controller controller; // set it by SetController
  float speed = 1;
  FIELDS(controller, speed)

  // Exchanged while it runs; null for none. The pose stays. The present one does nothing.
  void SetController(Controller controller);
  const Controller& GetController() const { return controller; }

  void Set(std::string_view condition, bool holds);
  void Trigger(std::string_view condition); // holds until a transition has used it
  bool Is(std::string_view condition) const;

  // From its start, whatever plays. An unknown state does nothing.
  void Play(std::string_view state, int layer = 0);
  const std::string& State(int layer = 0) const;
  int Layer(std::string_view name) const; // -1: none
  void SetWeight(int layer, float weight);
  float Weight(int layer) const;
  float Length(std::string_view clip); // 0: there is none

  void OnEnable() override { Use<Motions>().Add(*this); }
  void Check(ContentCheck& check) override;

private:
  struct Playing {
    std::string state;
    Playhead at;
    float weight = 1;
    unsigned entries = 0; // grows with each state that is entered
  };
  struct Condition {
    std::string name;
    bool holds, trigger;
  };
  void Advance(float seconds) override;
  void Prepare();
  const OrderedMap<std::string, AnimatorState>& States(int layer) const;
  void Enter(int layer, std::string state, bool fade = true);
  void Choose(int layer);
  bool Holds(std::string_view conditions) const;
  bool UseUp(std::string_view conditions); // true if there was a trigger among them

  Rig rig_;
  bool attached_ = false;
  Controller entered_; // the one that plays
  std::vector<Playing> layers_;
  std::vector<Condition> conditions_;
};

} // namespace ember
