// A script plays the game: commands, one a line. Each stands in a source file of whoever it serves:
//
//   SCRIPT_COMMAND(wheel, "NOTCHES X,Y", "turns the mouse's wheel there") { ... arguments ... }
//
// What it can't do it says with a std::runtime_error; that ends the run.
#pragma once
#include "engine/core/world.h"
#include <array>
#include <deque>
#include <string>
#include <vector>

namespace ember {

struct ScriptCommand {
  const char* name;
  const char* takes; // what to write behind the name
  void (*run)(const std::string& arguments);
  const char* does;
  bool (*ready)() = nullptr; // scripts wait for this

  static std::vector<ScriptCommand>& All();
  static bool Add(ScriptCommand command) { return All().push_back(command), true; }
  static const ScriptCommand& Named(std::string_view name);
  static void Play(std::string_view name, const std::string& arguments = {}); // for buttons that do the same
  static void PrintAll();                                                     // for --help
};

// Behind `does` may stand what scripts wait for before they play it.
#define SCRIPT_COMMAND(NAME, takes, ...)                                                                               \
  static void Command_##NAME(const std::string& arguments);                                                            \
  [[maybe_unused]] static const bool added_##NAME =                                                                    \
      ::ember::ScriptCommand::Add({#NAME, takes, Command_##NAME, __VA_ARGS__});                                        \
  static void Command_##NAME([[maybe_unused]] const std::string& arguments)

class Script : public System {
public:
  static constexpr std::array<Step, 0> Steps{};
  void OnStep(Step) override {}

  void Play(const std::string& commands);      // after what is left
  void PlayFirst(const std::string& commands); // before that
  void Clear() { lines_.clear(); }
  // For commands that take their time: the script goes on when this says false. It is asked once a frame.
  void Wait(std::function<bool()> busy) { busy_ = std::move(busy); }

  double restsUntil = 0; // the run may end meanwhile, for nothing is left undone

  void PlayDue(); // as far as it goes in this frame
  void MustBeOver();

  // It does something, rests, or asks for more: the player is there, though he touches nothing.
  bool Plays() const {
    return alone || asks || busy_ || !lines_.empty() || World::Get().clock.UnscaledNow() < restsUntil;
  }
  bool alone = false; // nobody else can play: there is no window

  bool failed = false;
  bool asks = false;   // when it has played all, it reads the next command from standard input; time stands still
  std::string picture; // the file for the next one; the app saves it and empties this
  std::function<bool()> frame; // the app's, for commands that play some themselves; false: it was the last

private:
  bool PlayNext();
  void Ask();
  std::deque<std::string> lines_;
  std::string line_; // the one that it has come to
  std::function<bool()> busy_;
};

// What arguments say. They complain about anything that isn't written just so.
double NumberFrom(const std::string& text);
vec2 PairFrom(const std::string& text, char between, const char* wanted);

} // namespace ember
