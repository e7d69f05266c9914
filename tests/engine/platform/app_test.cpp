/*
 * Checks how the app reads its command line and with which code a run ends. Options are parsed
 * from words as a program would get them; runs are headless, take their commands from a script or
 * from standard input, and give 0 or 1. A mistake in a script ends in 1, the same mistake typed by
 * hand does not.
 */
#include "engine/platform/app.h"
#include "engine/platform/script.h"
#include <gmock/gmock.h>
#include <iostream>
#include <sstream>

namespace ember {
namespace {

std::optional<AppOptions> Parse(std::vector<std::string> words) {
  // Slot 0 stands for the program's name. The words are taken by value because the pointers go
  // into their own, writable characters.
  std::vector<char*> arguments = {nullptr};
  for (std::string& word : words) arguments.push_back(word.data());
  return AppOptions::Parse(int(arguments.size()), arguments.data());
}

TEST(AppTest, MistakesOfTheCommandLineAreNamed) {
  const std::pair<std::vector<std::string>, const char*> cases[] = {{{"fast"}, "\"fast\" is no option"},
                                                                    {{"--seconds"}, "--seconds needs a value"},
                                                                    {{"--seconds", "2s"}, "\"2s\" should be a number"},
                                                                    {{"--size", "720"}, "should be WIDTHxHEIGHT"}};
  for (auto& wrong : cases)
    EXPECT_THAT([&] { Parse(wrong.first); },
                testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr(wrong.second)));
  EXPECT_EQ(Parse({"--light", "night", "--size", "300x600"})->script, "light night\n");
}

SCRIPT_COMMAND(stumble, "", "for this test") {
  // The error is thrown from inside a wait, some frames after the command itself returned, so the
  // run has to catch it there too.
  Use<Script>().Wait([]() -> bool {
    if (World::Get().clock.UnscaledNow() < 0.1) return true;
    throw std::runtime_error("over a stone");
  });
}

TEST(AppTest, AScriptThatFailsEndsTheRunAndSaysSo) {
  // Each run is limited to 1 second. "wait 2" alone may be cut short and gives 0, but with "wait
  // 1" still to come the script counts as unfinished and gives 1. After "quit" the rest does not
  // matter.
  const std::pair<const char*, int> scripts[] = {
      {"wait 0.1\r\nquit", 0},      {"dance", 1},  {"tap here", 1},       {"wait long", 1},   {"stumble later", 1},
      {"shot nobody-draws.png", 1}, {"wait 2", 0}, {"wait 2\nwait 1", 1}, {"quit\nwait 1", 0}};
  for (auto& [script, outcome] : scripts) {
    AppOptions options;
    options.way = AppOptions::Way::Headless;
    options.script = script;
    options.seconds = 1;
    App app(options);
    EXPECT_EQ(app.Run(), outcome) << script;
  }
}

TEST(AppTest, WhoTypesCommandsAsHeGoesMayErr) {
  std::istringstream typed("dance\nwait 0.1\n");
  std::streambuf* keyboard = std::cin.rdbuf(typed.rdbuf());
  AppOptions options;
  options.way = AppOptions::Way::Headless;
  options.asks = true;
  App app(options);
  EXPECT_EQ(app.Run(), 0);
  // The unknown "dance" did not stop the reading: the wait after it was carried out before the
  // input ended.
  EXPECT_GE(app.GetWorld().clock.UnscaledNow(), 0.1);
  // `typed` ends with this test, so std::cin must get its own buffer back.
  std::cin.rdbuf(keyboard);
}

} // namespace
} // namespace ember
