// How villagers, animals, heroes, raiders, soldiers and the ship change what they do.
//
// Anyone may wish an actor into another state. The wish counts at the next fixed step, and of several the last one
// wins; wishing for the present state takes a pending wish back. The tick of the current state runs late in each frame,
// so it sees what happened in it. It waits while a wish is due: the state's own next step would overwrite what came
// from outside. Who is wished into the final state stays there.
//
//   void OnFixed() override { machine.Apply(); }
//   void OnLate() override { machine.Update(); }
#pragma once
#include <memory>
#include <optional>
#include <vector>

namespace Orbek {

class StateBase {
public:
  virtual ~StateBase() = default;
  virtual void OnEnter() {}
  virtual void OnStay() {}
  virtual void OnExit() {}
};

// A state that knows whose it is. The rest is for owners that stand in the world and have wishes.
template <class T> class StateTemplate : public StateBase {
public:
  explicit StateTemplate(T& owner) : owner(owner) {}

protected:
  auto Here() const { return owner.Where().Position(); }
  float Passed() const { return owner.InWorld().clock.Delta(); } // seconds, in this frame
  template <class... What> void Wish(What... what) const { owner.Wish(what...); }
  T& owner;
};

template <class Id> class StateMachine {
public:
  // `parked`: no ticks there, and what went on before is only left when something else begins.
  explicit StateMachine(std::optional<Id> parked = {}, std::optional<Id> final = {}) : parked_(parked), final_(final) {}

  template <class State, class Owner> State& AddState(Id id, Owner& owner) {
    if (states_.size() <= size_t(id)) states_.resize(size_t(id) + 1);
    auto state = std::make_unique<State>(owner);
    State& added = *state;
    states_[size_t(id)] = std::move(state);
    return added;
  }
  // Enters the first state at once. A wish from before or from its entry stands.
  void Begin(Id id) {
    applied_ = id;
    if (!wished_) wished_ = id;
    current_ = Find(id);
    if (current_) current_->OnEnter();
  }

  // False when he is past changing.
  bool Wish(Id id) {
    if (final_ && wished_ == final_) return id == *final_;
    wished_ = id;
    return true;
  }
  Id Wished() const { return wished_.value_or(Id{}); }
  Id Applied() const { return applied_; }
  bool Due() const { return wished_ && *wished_ != applied_; }

  // For the fixed step.
  void Apply() {
    if (!Due()) return;
    applied_ = *wished_;
    StateBase* next = applied_ == parked_ ? nullptr : Find(applied_);
    if (!next) return;
    if (current_) current_->OnExit();
    current_ = next;
    current_->OnEnter();
  }
  // Late in the frame.
  void Update() {
    if (current_ && !Due() && applied_ != parked_) current_->OnStay();
  }

private:
  StateBase* Find(Id id) const { return size_t(id) < states_.size() ? states_[size_t(id)].get() : nullptr; }

  std::vector<std::unique_ptr<StateBase>> states_; // by id
  StateBase* current_ = nullptr;
  std::optional<Id> wished_, parked_, final_;
  Id applied_{};
};

} // namespace Orbek
