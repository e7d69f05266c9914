// What scripts can do with the game, on top of the engine's taps and pictures:
//
//   build/embershore --offscreen --do "chapter 2" --do 'show UITips {"showTxt": "Hello"}' --shot tip.png
//
// A command stands in a source file of whoever it serves:
//
//   SCRIPT_COMMAND(light, "day|dusk|night|dawn", "another time of day") { light->Turn(arguments); }
#pragma once
#include "game/framework/orbek.h"
#include <functional>
#include <string>
#include <vector>

namespace ember {
class App;
}

namespace Orbek {

struct ScriptCommand {
  const char* name;
  const char* takes; // what to write behind the name
  const char* does;
  void (*run)(const std::string& arguments);

  // For a command that takes its time: the script goes on when this says false.
  inline static std::function<bool()> busy;

  inline static std::string next; // commands that the script plays before it goes on

  static std::vector<ScriptCommand>& All();
  static bool Add(ScriptCommand command) { return All().push_back(command), true; }
  static void Play(std::string_view name, const std::string& arguments = {}); // for buttons that do the same
};

// The body runs once the chapter is on the screen.
#define SCRIPT_COMMAND(NAME, takes, does)                                                                              \
  static void Command_##NAME(const std::string& arguments);                                                            \
  [[maybe_unused]] static const bool added_##NAME = ScriptCommand::Add({#NAME, takes, does, Command_##NAME});          \
  static void Command_##NAME([[maybe_unused]] const std::string& arguments)

void AddGameCommands(App& app);
void PrintGameCommands(); // for --help

} // namespace Orbek
