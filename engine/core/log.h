// The log. Listeners (the developer console, tests) get every line on the main thread.
#pragma once
#include <functional>
#include <string>

namespace ember {

enum class LogLevel : int { Information, Warning, Error, Assert, Exception };

// Where a line was logged; filled in by itself.
struct SourcePlace {
  const char* file;
  int line;
  static constexpr SourcePlace Here(const char* file = __builtin_FILE(), int line = __builtin_LINE()) {
    return {file, line};
  }
};

struct LogLine {
  LogLevel level;
  std::string text;
  std::string place; // file:line
};

void Log(LogLevel level, std::string text, SourcePlace at = SourcePlace::Here());
inline void LogInfo(std::string text, SourcePlace at = SourcePlace::Here()) {
  Log(LogLevel::Information, std::move(text), at);
}
inline void LogWarning(std::string text, SourcePlace at = SourcePlace::Here()) {
  Log(LogLevel::Warning, std::move(text), at);
}
inline void LogError(std::string text, SourcePlace at = SourcePlace::Here()) {
  Log(LogLevel::Error, std::move(text), at);
}
// Logs the exception that is being handled, with what was running.
void LogException(std::string_view during);

// Listens until it is destroyed. A line logged inside a listener is printed but not sent again.
class LogListener {
public:
  explicit LogListener(std::function<void(const LogLine&)> hear);
  ~LogListener();
  LogListener(const LogListener&) = delete;

private:
  friend void Log(LogLevel, std::string, SourcePlace);
  friend void DeliverLog();
  static void Send(const LogLine& line); // to all of them
  std::function<void(const LogLine&)> hear_;
};

// Lines of lower levels aren't printed; listeners still get them.
void PrintLogFrom(LogLevel level);
// Sends what other threads have logged to the listeners; the frame loop calls it.
void DeliverLog();

} // namespace ember
