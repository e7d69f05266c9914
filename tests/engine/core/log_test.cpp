/*
 * Checks that a listener that logs or throws does not keep lines from the next one, and when lines
 * from other threads are delivered.
 */
#include "engine/core/log.h"
#include <thread>

namespace ember {
namespace {

using testing::ElementsAre;

TEST(Log, AListenerThatLogsOrFailsIsNotHeardAgain) {
  std::vector<std::string> heard;
  // What it logs itself reaches nobody: heard holds just the three lines from outside.
  const LogListener clumsy([&](const LogLine& line) {
    LogError("from the listener");
    if (line.text == "two") throw std::runtime_error("on purpose");
  });
  const LogListener listener([&](const LogLine& line) { heard.push_back(line.text); });
  LogError("one");
  LogError("two");
  std::thread([] { LogError("three"); }).join();
  EXPECT_THAT(heard, ElementsAre("one", "two")); // other threads' lines wait for the frame
  DeliverLog();
  EXPECT_THAT(heard, ElementsAre("one", "two", "three"));
}

} // namespace
} // namespace ember
