/*
 * Keeps the list of script commands and hands them to the app. A command that is played waits for
 * a chapter, runs once, lets the script play what it left in next, and holds the script for as
 * long as busy says true.
 */
#include "game/devtools/script_command.h"
#include "engine/platform/app.h"
#include "game/framework/chapter_scene.h"
#include <algorithm>
#include <cstdio>
#include <stdexcept>

namespace Orbek {

std::vector<ScriptCommand>& ScriptCommand::All() {
  // Made on first use, so commands can add themselves while static objects of other files are
  // still being set up.
  static std::vector<ScriptCommand> all;
  return all;
}

void ScriptCommand::Play(std::string_view name, const std::string& arguments) {
  for (const ScriptCommand& command : All())
    if (command.name == name) return command.run(arguments);
  throw std::runtime_error("there is no such command");
}

void AddGameCommands(App& app) {
  for (const ScriptCommand& command : ScriptCommand::All())
    app.Command(command.name, [&app, run = command.run](const std::string& arguments) {
      app.Wait([&app, run, arguments, begun = false]() mutable {
        if (!InChapter()) return true;
        // The app asks this function repeatedly, and begun keeps the command to one run. busy is
        // cleared before it, or one left by an earlier command would hold up this one.
        if (!std::exchange(begun, true)) ScriptCommand::busy = nullptr, run(arguments);
        app.PlayFirst(std::exchange(ScriptCommand::next, {}));
        return ScriptCommand::busy && ScriptCommand::busy();
      });
    });
}

void PrintGameCommands() {
  auto all = ScriptCommand::All();
  // Compares the names as text; two plain char pointers would be compared by address.
  std::sort(all.begin(), all.end(), [](auto& a, auto& b) { return std::string_view(a.name) < b.name; });
  for (const ScriptCommand& command : all)
    std::printf("  %-44s %s\n", (std::string(command.name) + " " + command.takes).c_str(), command.does);
}

} // namespace Orbek
