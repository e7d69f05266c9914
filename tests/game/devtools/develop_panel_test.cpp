#include "game/devtools/develop_console_panel.h"
#include "game/start/game_command.h"
#include "tests/game/game_test.h"

namespace Orbek {
namespace {

TEST_F(GameTest, TheDevelopersLogCollapsesRepeatsAndKeepsWhatIsNew) {
  ScriptCommand::Play("developer");
  DevelopPanelMgr& panel = DevelopPanelMgr::Ins();
  panel.ShowPanel(0);
  const auto& lines = panel.GetConsoleLogDic();
  const size_t before = lines.size();
  for (int i = 0; i < 7; ++i) LogWarning("the same");
  EXPECT_EQ(lines.size(), before + 5);
  EXPECT_EQ(lines[before].count, 6);

  DevelopConsolePanel& console = DevelopConsolePanel::Ins();
  console.filterInput->Set("the same");
  game.Run(0.1s);
  EXPECT_EQ(console.logTextParent.Count(), 5u);
  console.WarningLogToggle->Set(false);
  game.Run(0.1s);
  EXPECT_EQ(console.logTextParent.Count(), 0u);

  for (int i = 0; i < 150; ++i) LogInfo(std::to_string(i));
  EXPECT_EQ(lines.size(), 99u);
  EXPECT_THAT(lines.back().message, testing::HasSubstr("149"));
}

} // namespace
} // namespace Orbek
