// Work that takes its time without holding up a frame, such as talking to a server:
//
//   Task<bool> Upload(std::string name) {
//     std::string packed = co_await InBackground([name] { return Compress(name); }); // on a worker thread
//     co_return co_await cloud.Send(packed);                                         // back on the main thread
//   }
//
// A task runs at once up to its first wait and goes on whether or not anybody waits for it. It belongs to nobody: what
// it touches after a wait, it must hold by a Ref. An error passes to whoever waits; if nobody does, it is logged.
#pragma once
#include "engine/core/world.h"
#include <coroutine>
#include <exception>
#include <mutex>

namespace ember {

// Brings calls to the main thread, which runs them early in its next frame.
class MainThread : public System {
public:
  static constexpr Step Steps[] = {Step::Input};
  void OnStep(Step) override;
};
// From any thread. Calls that are left when the world ends are dropped.
void OnMainThread(std::function<void()> call);
// Runs it on a worker thread.
void OnWorker(std::function<void()> work);

template <class T> class Task;

namespace task {
// What a task and those who wait for it share.
struct StateBase {
  std::exception_ptr error;
  std::coroutine_handle<> waiting;
  bool done = false, watched = false;
  void Finish();
};
template <class T> struct State : StateBase {
  std::optional<T> result;
  T Take() { return std::move(*result); }
};
template <> struct State<void> : StateBase {
  void Take() {}
};

template <class T> struct PromiseBase {
  std::shared_ptr<State<T>> state = std::make_shared<State<T>>();
  Task<T> get_return_object() { return Task<T>(state); }
  std::suspend_never initial_suspend() noexcept { return {}; }
  auto final_suspend() noexcept {
    // The frame of the coroutine is freed before whoever waits goes on.
    struct End {
      std::shared_ptr<State<T>> state;
      bool await_ready() noexcept { return false; }
      void await_suspend(std::coroutine_handle<> self) noexcept {
        const auto kept = std::move(state);
        self.destroy();
        kept->Finish();
      }
      void await_resume() noexcept {}
    };
    return End{state};
  }
  void unhandled_exception() { state->error = std::current_exception(); }
};
template <class T> struct Promise : PromiseBase<T> {
  void return_value(T value) { this->state->result.emplace(std::move(value)); }
};
template <> struct Promise<void> : PromiseBase<void> {
  void return_void() {}
};
} // namespace task

template <class T = void> class [[nodiscard]] Task {
public:
  using promise_type = task::Promise<T>;
  explicit Task(std::shared_ptr<task::State<T>> state) : state_(std::move(state)) {}

  bool Done() const { return state_->done; }
  // For one who deliberately doesn't wait.
  void Forget() {}

  // co_await: one waiter a task.
  bool await_ready() const {
    state_->watched = true;
    return state_->done;
  }
  void await_suspend(std::coroutine_handle<> waiting) { state_->waiting = waiting; }
  T await_resume() {
    if (state_->error) std::rethrow_exception(state_->error);
    return state_->Take();
  }

private:
  std::shared_ptr<task::State<T>> state_;
};

// Runs `work` on a worker thread; the waiting task goes on with its result on the main thread.
template <class Work> auto InBackground(Work work) -> Task<decltype(work())>;

// Goes on in the next frame.
Task<void> NextFrameOfTask();

} // namespace ember
