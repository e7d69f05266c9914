// Work that goes on over several frames, written as one function:
//
//   Routine Door::Open() {
//     co_await Seconds(0.5);
//     co_await Until([&] { return visitor->Arrived(); });
//   }
//   Run(Open());
//
// A routine runs at once up to its first wait. It belongs to a component and ends without a word when that ends or its
// object becomes inactive.
#pragma once
#include "engine/core/world.h"
#include <coroutine>

namespace ember {

class Routine {
public:
  // What a routine waits for. `ready` is asked once in each pass of its step.
  struct Wait {
    Step step = Step::Routines;
    std::function<bool()> ready = {};
  };
  struct promise_type {
    Wait wait;
    std::coroutine_handle<promise_type> inner, outer; // a routine that waits for another
    std::exception_ptr error;
    Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }
    auto await_transform(Wait what) {
      wait = std::move(what);
      return std::suspend_always();
    }
    auto await_transform(Routine&& other);
  };
  using Handle = std::coroutine_handle<promise_type>;

  explicit Routine(Handle handle) : handle_(handle) {}
  Routine(Routine&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(handle_, other.handle_);
    return *this;
  }
  ~Routine() {
    if (handle_) handle_.destroy();
  }

private:
  friend class Routines;
  Handle handle_;
};

inline auto Routine::promise_type::await_transform(Routine&& other) {
  struct Awaiter {
    promise_type& outer;
    Routine routine; // the inner one lives as long as the wait
    bool await_ready() const { return false; }
    void await_suspend(Handle) {
      outer.inner = routine.handle_;
      routine.handle_.promise().outer = Handle::from_promise(outer);
    }
    void await_resume() {
      if (routine.handle_.promise().error) std::rethrow_exception(routine.handle_.promise().error);
    }
  };
  return Awaiter{*this, std::move(other)};
}

// Waits.
Routine::Wait Seconds(double seconds);
Routine::Wait UnscaledSeconds(double seconds);
inline Routine::Wait NextFrame() { return {}; }
inline Routine::Wait EndOfFrame() { return {Step::EndOfFrame}; }
inline Routine::Wait Until(std::function<bool()> holds) { return {Step::Routines, std::move(holds)}; }

class RoutineHandle {
public:
  RoutineHandle() = default;
  void Stop() {
    if (owner_) owner_->End();
  }
  bool Running() const { return bool(owner_); }

private:
  friend class Routines;
  explicit RoutineHandle(Span& owner) : owner_(&owner) {}
  Ref<Span> owner_;
};

class Routines : public System {
public:
  static constexpr Step Steps[] = {Step::Routines, Step::EndOfFrame};
  void OnStep(Step step) override;
  RoutineHandle Start(Component& component, Routine routine);
  void StopAll(const Component& component);
  void StopInactive(); // those whose objects are

private:
  struct Running {
    Span life;
    Ref<Component> component;
    Routine routine;
    int64_t frame; // of its last resumption: a wait for the next frame must not end in this one
    bool busy = false;
  };
  void Resume(Running& running);
  std::vector<std::shared_ptr<Running>> routines_;
};

} // namespace ember
