/*
 * Holds the table of commands and plays scripts with it. Play and PlayFirst queue lines; PlayDue
 * runs as many as it can in one frame and stops at the first that must wait. An exception from a
 * command ends the game as failed, or, when commands are typed in, just drops the rest of the
 * queue.
 */
#include "engine/platform/script.h"
#include "engine/core/log.h"
#include "engine/core/words.h"
#include <algorithm>
#include <cstdio>
#include <iostream>
#include <sstream>
#include <stdexcept>

namespace ember {

std::vector<ScriptCommand>& ScriptCommand::All() {
  // Built at the first call, so commands can be added while other statics are still being set up,
  // in whatever order.
  static std::vector<ScriptCommand> all;
  return all;
}
const ScriptCommand& ScriptCommand::Named(std::string_view name) {
  const auto found = std::ranges::find(All(), name, &ScriptCommand::name);
  if (found == All().end()) throw std::runtime_error("there is no such command; --help lists them");
  return *found;
}
void ScriptCommand::Play(std::string_view name, const std::string& arguments) { Named(name).run(arguments); }

void ScriptCommand::PrintAll() {
  // A copy, so that sorting leaves the table alone.
  auto all = All();
  std::ranges::sort(all, {}, [](auto& command) { return std::string_view(command.name); });
  for (const ScriptCommand& command : all)
    std::printf("  %-44s %s\n", (std::string(command.name) + " " + command.takes).c_str(), command.does);
}

void Script::Play(const std::string& commands) {
  std::istringstream lines(commands);
  for (std::string line; std::getline(lines, line);) {
    // In a blank line nothing is found; npos + 1 is 0, and the whole line goes.
    line.erase(line.find_last_not_of(" \t\r") + 1);
    if (!line.empty() && line[0] != '#') lines_.push_back(line);
  }
}
void Script::PlayFirst(const std::string& commands) {
  // With "c" waiting, "a\nb" gives a, b, c.
  const auto rest = std::exchange(lines_, {});
  Play(commands);
  lines_.insert(lines_.end(), rest.begin(), rest.end());
}

void Script::PlayDue() {
  try {
    while (PlayNext()) {}
  } catch (const std::exception& error) {
    LogError(line_ + ": " + error.what());
    // What the failed command was waiting for must not hold up the next one.
    busy_ = nullptr;
    if (asks) return lines_.clear(); // whoever plays tries something else
    failed = true;
    World::Get().Quit();
  }
}

// False when the next command has to wait for a later frame.
bool Script::PlayNext() {
  // A rest or a command still at work holds up everything behind it.
  if (World::Get().clock.UnscaledNow() < restsUntil || (busy_ && busy_())) return false;
  busy_ = nullptr;
  if (asks && lines_.empty() && !World::Get().Quitting()) Ask();
  if (lines_.empty()) return false;
  line_ = lines_.front();
  const size_t space = line_.find(' ');
  const ScriptCommand& command = ScriptCommand::Named(std::string_view(line_).substr(0, space));
  // The line stays at the front and is tried again in the next frame.
  if (command.ready && !command.ready()) return false;
  // Before it runs, so that lines which the command adds with PlayFirst come next and a command
  // that throws isn't repeated.
  lines_.pop_front();
  command.run(space == line_.npos ? "" : line_.substr(space + 1));
  return true;
}

void Script::Ask() {
  // On a line of its own and flushed, so that a program at the other end of a pipe sees that it is
  // its turn.
  std::puts(">");
  std::fflush(stdout);
  std::string line;
  if (std::getline(std::cin, line)) Play(line);
  else World::Get().Quit();
}

void Script::MustBeOver() {
  // After a failure the reason has been logged already.
  if (failed || (!busy_ && lines_.empty())) return;
  // A busy command has left the queue, so its text is in line_; otherwise the first one waiting is
  // named.
  LogError((busy_ ? line_ : lines_.front()) + ": the time was over before this could be done");
  failed = true;
}

double NumberFrom(const std::string& text) {
  if (const auto number = ReadNumber<double>(text)) return *number;
  throw std::runtime_error(Quoted(text) + " should be a number");
}
vec2 PairFrom(const std::string& text, char between, const char* wanted) {
  // Parts at the first separator: "720x1280" with 'x' gives 720 and 1280.
  const size_t middle = text.find(between);
  if (middle == text.npos) throw std::runtime_error(Quoted(text) + " should be " + wanted);
  return {NumberFrom(text.substr(0, middle)), NumberFrom(text.substr(middle + 1))};
}

} // namespace ember
