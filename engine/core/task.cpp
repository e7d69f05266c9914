#include "engine/core/task.h"
#include "engine/core/log.h"
#include <atomic>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <pthread.h>
#include <thread>

namespace ember {
namespace {

constexpr size_t MostThreads = 8;

std::mutex guard; // of what follows
std::condition_variable workCame, workDone;
std::vector<std::function<void()>> calls;
std::deque<std::function<void()>> work;
size_t idle = 0;
std::vector<std::thread> threads;
std::atomic<bool> stopping = false;

// A copy of the program begins without workers. They finish first: whatever one has locked would stay so in the copy.
[[maybe_unused]] const int copied = pthread_atfork(
    [] {
      std::unique_lock lock(guard);
      workDone.wait(lock, [] { return work.empty() && idle == threads.size(); });
      lock.release();
    },
    [] { guard.unlock(); },
    [] {
      new std::vector(std::move(threads));     // nobody is there to be joined
      new (&workCame) std::condition_variable; // and nobody to wait for
      new (&workDone) std::condition_variable;
      idle = 0;
      guard.unlock();
    });

// The workers, and the main thread's turn to hear from them.
class Threads : public System {
public:
  static constexpr Step Steps[] = {Step::Routines};

  void OnStep(Step) override {
    std::vector<std::function<void()>> now;
    {
      std::lock_guard lock(guard);
      now.swap(calls);
    }
    for (auto& call : now) try {
        call();
      } catch (...) { LogException("a call from another thread"); }
  }

  void Start(std::function<void()> job) {
    std::lock_guard lock(guard);
    work.push_back(std::move(job));
    if (idle < work.size() && threads.size() < MostThreads) threads.emplace_back([] { Work(); });
    workCame.notify_one();
  }

  ~Threads() override {
    {
      std::lock_guard lock(guard);
      stopping = true;
    }
    workCame.notify_all();
    for (std::thread& thread : threads) thread.join();
    threads.clear();
    // Dropping a call ends the tasks that wait for it, which may drop others.
    while (!calls.empty() || !work.empty()) {
      std::exchange(calls, {}).clear();
      std::exchange(work, {}).clear();
    }
    stopping = false;
  }

private:
  static void Work() {
    std::unique_lock lock(guard);
    for (;;) {
      ++idle;
      workDone.notify_all();
      workCame.wait(lock, [] { return stopping || !work.empty(); });
      --idle;
      if (work.empty()) return; // a save that still waits for its turn is written all the same
      auto job = std::move(work.front());
      work.pop_front();
      lock.unlock();
      try {
        job();
      } catch (...) { LogException("work on another thread"); }
      job = {};
      lock.lock();
    }
  }
};

} // namespace

void OnMainThread(std::function<void()> call) {
  std::lock_guard lock(guard);
  calls.push_back(std::move(call));
}
void OnWorker(std::function<void()> job) { Use<Threads>().Start(std::move(job)); }
bool WorkMustStop() { return stopping; }

namespace task {

StateBase::~StateBase() {
  if (!error || heard) return;
  try {
    std::rethrow_exception(error);
  } catch (...) { LogException("a task"); }
}
void StateBase::Finish() {
  done = true;
  if (const auto next = std::exchange(waiting, nullptr)) next.resume();
}
void StateBase::Abandon() {
  if (const auto next = std::exchange(waiting, nullptr)) next.destroy();
}

} // namespace task
} // namespace ember
