/*
 * Prints log lines to stderr and passes them to listeners. Log prints on the calling thread at
 * once; lines from the main thread go straight to LogListener::Send, those from others wait until
 * DeliverLog fetches them. `waiting` has a lock, but the list of listeners and `sending` have
 * none, so listeners must be made, destroyed and served on the main thread.
 */
#include "engine/core/log.h"
#include <algorithm>
#include <atomic>
#include <cstdio>
#include <mutex>
#include <thread>
#include <vector>

namespace ember {
namespace {
// Set while the program's statics are initialised, which happens on the thread that goes on to run
// main.
const std::thread::id mainThread = std::this_thread::get_id();
std::atomic<LogLevel> printFrom = LogLevel::Warning;
std::vector<LogListener*> listeners;
bool sending = false;
std::mutex waitingGuard;
std::vector<LogLine> waiting;

// Indexed by LogLevel, so the order must be the same.
constexpr const char* Names[] = {"info", "warning", "error", "assert", "exception"};
} // namespace

void Log(LogLevel level, std::string text, SourcePlace at) {
  LogLine line{level, std::move(text), at.line ? std::string(at.file) + ":" + std::to_string(at.line) : ""};
  // The shorter format has no use for the place; printf ignores arguments left over.
  if (level >= printFrom)
    std::fprintf(stderr, line.place.empty() ? "%s: %s\n" : "%s: %s (%s)\n", Names[int(level)], line.text.c_str(),
                 line.place.c_str());
  if (std::this_thread::get_id() != mainThread) {
    std::lock_guard lock(waitingGuard);
    waiting.push_back(std::move(line));
    return;
  }
  LogListener::Send(line);
}

void LogException(std::string_view during) {
  std::string what = "unknown";
  try {
    // Throws the current exception again to learn its type, so this may be called from within a
    // catch block only; elsewhere it would end the program.
    throw;
  } catch (const std::exception& error) { what = error.what(); } catch (...) {
  }
  Log(LogLevel::Exception, std::string(during) + ": " + what, {"", 0}); // it may have come from anywhere
}

LogListener::LogListener(std::function<void(const LogLine&)> hear) : hear_(std::move(hear)) {
  listeners.push_back(this);
}
LogListener::~LogListener() { std::erase(listeners, this); }

// Whatever a listener logs, also by failing, is not sent again.
void LogListener::Send(const LogLine& line) {
  if (sending) return;
  sending = true;
  // A listener may add or destroy others while it hears a line. The copy keeps the loop steady,
  // and the search skips those that are gone.
  const auto now = listeners;
  for (LogListener* listener : now)
    if (std::find(listeners.begin(), listeners.end(), listener) != listeners.end()) try {
        listener->hear_(line);
      } catch (...) { LogException("a listener of the log"); }
  sending = false;
}

void PrintLogFrom(LogLevel level) { printFrom = level; }

void DeliverLog() {
  std::vector<LogLine> lines;
  {
    std::lock_guard lock(waitingGuard);
    // Takes the lines out first, so that other threads can log while the listeners are at work.
    // What they add then waits for the next call.
    lines.swap(waiting);
  }
  for (const LogLine& line : lines) LogListener::Send(line);
}

} // namespace ember
