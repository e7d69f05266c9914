// Work that takes its time without holding up a frame, such as talking to a server:
//
//   Task<bool> Upload(std::string name) {
//     std::string packed = co_await InBackground([name] { return Compress(name); }); // on a worker thread
//     co_return co_await cloud.Send(packed);                                         // back on the main thread
//   }
//
// A task runs at once up to its first wait and goes on whether or not anybody waits for it. It belongs to nobody, so
// hold whatever it touches after a wait by a Ref. An error passes to whoever waits; if nobody does, it is logged.
#pragma once
#include "engine/core/world.h"
#include <coroutine>
#include <exception>

namespace ember {

template <class T> class Task;

namespace task {

// What a task shares with whoever waits for it.
struct StateBase {
  std::exception_ptr error;
  std::coroutine_handle<> waiting; // of a task that can't go on before this one has ended
  bool done = false, heard = false;
  StateBase() = default;
  StateBase(const StateBase&) = delete;
  ~StateBase(); // logs an error that nobody has heard of
  void Finish();
  // It will never finish: whoever waits for it ends without a word.
  void Abandon();
};
template <class T> struct State : StateBase { std::optional<T> result; };
template <> struct State<void> : StateBase {};

template <class T> struct PromiseBase {
  std::shared_ptr<State<T>> state = std::make_shared<State<T>>();
  ~PromiseBase() {
    if (state) state->Abandon();
  }
  Task<T> get_return_object() { return Task<T>(state); }
  std::suspend_never initial_suspend() noexcept { return {}; }
  auto final_suspend() noexcept {
    struct End {
      PromiseBase& promise;
      bool await_ready() noexcept { return false; }
      void await_suspend(std::coroutine_handle<> self) noexcept {
        const auto state = std::move(promise.state);
        self.destroy(); // its variables end before whoever waits goes on
        state->Finish();
      }
      void await_resume() noexcept {}
    };
    return End{*this};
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

// Waited for by one other task at most, with co_await. Drop it to let it run by itself.
template <class T = void> class Task {
public:
  using promise_type = task::Promise<T>;
  explicit Task(std::shared_ptr<task::State<T>> state) : state_(std::move(state)) {}

  bool Done() const { return state_->done; }

  bool await_ready() const { return state_->done; }
  void await_suspend(std::coroutine_handle<> waiting) { state_->waiting = waiting; }
  T await_resume() {
    state_->heard = true;
    if (state_->error) std::rethrow_exception(state_->error);
    if constexpr (!std::is_void_v<T>) return std::move(*state_->result);
  }

private:
  std::shared_ptr<task::State<T>> state_;
};

// The other end of a task, for services that answer by a callback. Copies stand for the same task. Main thread only.
template <class T = void> class Answer {
public:
  Task<T> GetTask() const { return Task<T>(end_->state); }
  // The first call counts.
  template <class... Result> void Give(Result&&... result) const {
    if (end_->state->done) return;
    if constexpr (!std::is_void_v<T>) end_->state->result.emplace(std::forward<Result>(result)...);
    end_->state->Finish();
  }
  void Fail(std::exception_ptr error) const {
    if (end_->state->done) return;
    end_->state->error = std::move(error);
    end_->state->Finish();
  }

private:
  struct End {
    std::shared_ptr<task::State<T>> state = std::make_shared<task::State<T>>();
    ~End() { state->Abandon(); }
  };
  std::shared_ptr<End> end_ = std::make_shared<End>();
};

// ---- threads ----

// Has the main thread call this in its next frame. From any thread.
void OnMainThread(std::function<void()> call);

// Runs work on a worker thread. The world waits for all of it when it ends, so work that may last must look at
// WorkMustStop now and then. Calls that then still wait for the main thread are dropped.
void OnWorker(std::function<void()> work);
bool WorkMustStop();

// co_await InBackground(work) gives what the work returns.
template <class Work> auto InBackground(Work work) -> Task<decltype(work())> {
  using Result = decltype(work());
  Answer<Result> answer;
  auto task = answer.GetTask();
  OnWorker([answer = std::move(answer), work = std::move(work)]() mutable {
    std::function<void()> give;
    try {
      if constexpr (std::is_void_v<Result>) {
        work();
        give = [answer] { answer.Give(); };
      } else {
        give = [answer, result = std::make_shared<Result>(work())] { answer.Give(std::move(*result)); };
      }
    } catch (...) {
      give = [answer, error = std::current_exception()] { answer.Fail(error); };
    }
    { const auto mine = std::move(answer); } // so that the main thread holds the last one
    OnMainThread(std::move(give));
  });
  return task;
}

} // namespace ember
