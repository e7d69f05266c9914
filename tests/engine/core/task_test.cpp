/*
 * Runs coroutines in a World whose frames bring finished background work back to the main thread.
 * The tests check on which thread a task goes on, who learns of its errors and what becomes of it
 * when the world ends. Steps are written into story, together with the moment a task's variables
 * end.
 */
#include "engine/core/log.h"
#include "engine/core/task.h"
#include <atomic>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace ember {
namespace {

using testing::ElementsAre;

struct TaskTest : testing::Test {
  World world;
  std::vector<std::string> story, log;
  LogListener listener{[this](const LogLine& line) { log.push_back(line.text); }};

  // Frames until it holds, for at most some seconds of real time.
  template <class Holds> void RunUntil(Holds holds) {
    // Tries up to 5000 frames with a millisecond between them, so that workers get real time. A
    // failed check at the end leaves this method alone; the calling test goes on.
    for (int i = 0; i < 5000 && !holds(); ++i) {
      world.Frame(1 / 60.0);
      if (!holds()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    ASSERT_TRUE(holds());
  }
};

// Tells when its task's variables end.
struct Guard {
  std::vector<std::string>& story;
  ~Guard() { story.push_back("over"); }
};

// The work returns 0 if it finds itself on the main thread, so a right result also proves that it
// ran elsewhere. The story is held by reference and must outlive the task.
Task<int> Doubled(int number, std::vector<std::string>& story) {
  Guard guard{story};
  const auto main = std::this_thread::get_id();
  const int result = co_await InBackground([=] { return std::this_thread::get_id() == main ? 0 : number * 2; });
  story.push_back(std::this_thread::get_id() == main ? "main" : "elsewhere");
  co_return result;
}

TEST_F(TaskTest, WorkRunsElsewhereAndComesBackToTheMainThread) {
  int sum = 0;
  // A coroutine lambda reaches its captures through the lambda object, so that has to live until
  // the task is done; a named local sees to it.
  auto all = [&]() -> Task<> {
    for (int i = 1; i <= 3; ++i) sum += co_await Doubled(i, story);
    story.push_back("sum");
  };
  auto task = all();
  EXPECT_FALSE(task.Done());
  RunUntil([&] { return task.Done(); });
  // Doubling 1, 2 and 3 gives 2 + 4 + 6.
  EXPECT_EQ(sum, 12);
  EXPECT_THAT(story, ElementsAre("main", "over", "main", "over", "main", "over", "sum"));
}

TEST_F(TaskTest, ACopyOfTheProgramFindsAllWorkDone) {
  std::atomic<int> done = 0;
  for (int i = 0; i < 20; ++i)
    OnWorker([&] {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      ++done;
    });
  // A forked process has only the thread that called fork, so work still queued would find no
  // worker there. Nothing here waits first: the copy must find all twenty done by itself.
  const pid_t copy = fork();
  // Hands the count over as the exit status and skips the destructors, which belong to the parent.
  if (copy == 0) _exit(done);
  int result = 0;
  waitpid(copy, &result, 0);
  EXPECT_EQ(WEXITSTATUS(result), 20);
}

TEST_F(TaskTest, AnErrorReachesWhoeverWaitsElseTheLog) {
  auto fail = [](bool late) -> Task<int> {
    if (late) co_await InBackground([] { throw std::runtime_error("late"); });
    throw std::runtime_error("early");
  };
  auto outer = [&](bool late) -> Task<> {
    try {
      co_await fail(late);
    } catch (const std::exception& error) { story.push_back(error.what()); }
  };
  outer(false);
  outer(true);
  RunUntil([&] { return story.size() == 2; });
  EXPECT_THAT(story, ElementsAre("early", "late"));
  // An error that was caught by a waiting task is not logged as well.
  EXPECT_THAT(log, ElementsAre());
  fail(false);
  fail(true);
  RunUntil([&] { return log.size() == 2; });
  EXPECT_THAT(log, ElementsAre("a task: early", "a task: late"));
}

TEST_F(TaskTest, TheFirstAnswerCounts) {
  Answer<std::string> answer;
  auto wait = [&]() -> Task<> { story.push_back(co_await answer.GetTask()); };
  wait();
  // The waiting task goes on within Give, without a frame, and the second answer is ignored.
  answer.Give("one");
  answer.Give("two");
  EXPECT_THAT(story, ElementsAre("one"));
}

TEST(Tasks, EndWithTheWorld) {
  // Declared outside the block, because tasks and workers still write to them while the world
  // ends.
  std::vector<std::string> story;
  std::atomic<int> saved = 0;
  {
    World world;
    for (int i = 0; i < 30; ++i) // more than there are threads
      OnWorker([&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        ++saved;
      });
    auto outer = [&]() -> Task<> {
      co_await Doubled(1, story);
      story.push_back("never");
    };
    outer();
    // This work returns only once WorkMustStop turns true, so the world has to announce its end
    // before it waits for the workers.
    auto patient = [&]() -> Task<> {
      co_await InBackground([] {
        while (!WorkMustStop()) std::this_thread::yield();
      });
      story.push_back("never");
    };
    patient();
  }
  // Doubled's variables are cleaned up, but nothing after a co_await runs. The queued work is
  // still finished, all thirty pieces.
  EXPECT_THAT(story, ElementsAre("over"));
  EXPECT_EQ(saved, 30);
}

} // namespace
} // namespace ember
