/*
 * Forks the running process, so that a list of commands plays on from the present state while the
 * parent goes on as if nothing had happened. The parent queues the number of each child and takes
 * their results from the front, oldest first. A child never returns from Play: it runs its own
 * frames until its script is over and leaves with the outcome as its exit code.
 */
#include "engine/platform/copies.h"
#include "engine/core/log.h"
#include "engine/core/temporary_folder.h"
#include "engine/platform/script.h"
#include <cstdio>
#include <sstream>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace ember {

// When it draws, the driver must do without threads of its own: LP_NUM_THREADS=0.
void Copies::Play(const std::string& commands) {
  // With 8 processors this waits until 8 copies are left, so the new one may be the ninth.
  HearFrom(std::thread::hardware_concurrency());
  // What is still buffered would be copied by the fork and printed by both.
  std::fflush(nullptr);
  const pid_t copy = fork();
  if (copy < 0) throw std::runtime_error("there is no room for another copy of the game");
  if (copy > 0) return atWork_.push_back(copy);

  // These are children of the parent; a copy can't wait for its siblings.
  atWork_.clear();
  PrintLogFrom(LogLevel::Error);                       // nobody else hears it
  std::optional<TemporaryFolder> saved(std::in_place); // what it saves is its own
  Script& script = Use<Script>();
  const LogListener strict([&](const LogLine& line) { script.failed |= line.level == LogLevel::Exception; });
  script.failed = false;
  script.Clear();
  std::istringstream all(commands);
  for (std::string command; std::getline(all >> std::ws, command, ';');) script.Play(command);
  script.Play("quit");
  while (script.frame()) {}
  if (script.failed) LogError("apart " + commands + ": failed");
  std::fflush(nullptr);
  PrintLogFrom(LogLevel::Exception); // a worker may just be saving
  // By hand, since _exit runs no destructors.
  saved.reset();
  _exit(script.failed);
}

void Copies::HearFrom(size_t left) {
  for (; atWork_.size() > left; atWork_.pop_front()) {
    int result = 0;
    waitpid(atWork_.front(), &result, 0);
    Use<Script>().failed |= result != 0;
  }
}

SCRIPT_COMMAND(apart, "COMMAND; COMMAND ...",
               "a copy of the game plays them from this moment on; here nothing happens") {
  Use<Copies>().Play(arguments);
}

} // namespace ember
