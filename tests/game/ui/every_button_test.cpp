// Whatever looks like a button can be pressed: nothing lies over it, and nothing breaks. docs/windows knows all windows
// in all their states; "DO=buttons docs/windows FOLDER" draws what each button does.
#include "tests/game/game_test.h"
#include <cstdio>

namespace Orbek {
namespace {

struct EveryButtonTest : GameTest, testing::WithParamInterface<const char*> {};

TEST_P(EveryButtonTest, AnswersAFinger) {
  const std::string ask = std::string("DO=buttons docs/windows --script ") + GetParam();
  FILE* printed = popen((ask + " | sed 's/^buttons .*/buttons/; /^shot/d'").c_str(), "r"); // without pictures
  ASSERT_TRUE(printed);
  std::string script;
  for (int sign; (sign = std::fgetc(printed)) != EOF;) script += char(sign);
  pclose(printed);
  ASSERT_THAT(script, testing::HasSubstr("buttons"));
  EXPECT_EQ(game.Play(script), 0);
}
INSTANTIATE_TEST_SUITE_P(Windows, EveryButtonTest,
                         testing::Values("island1", "island2", "island3", "practice", "heroes", "cave", "store",
                                         "raid"),
                         [](const auto& part) { return std::string(part.param); });

} // namespace
} // namespace Orbek
