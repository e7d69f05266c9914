// What scripts and the developers' buttons promise.
#include "game/devtools/develop_btn_panel.h"
#include "game/rewards/adv_control.h"
#include "game/start/game_command.h"
#include "game/state/day_clock.h"
#include "game/ui/cave/play_new_level.h"
#include "game/villagers/ai_mgr.h"
#include "tests/game/game_test.h"

namespace Orbek {
namespace {

TEST(Commands, WaitUntilThereIsAVillage) {
  Game game(Game::NotYet);
  game.Start();
  EXPECT_EQ(game.Play("settle 3\nquit"), 0);
  EXPECT_GE(AIMgr::Ins()._AllAI.size(), 3u);
}

TEST_F(GameTest, ANightByCommandIsOneForEverybody) {
  Span listener;
  std::string heard;
  DayClock::turned.Listen(listener, [&](bool day) { heard += day ? 'D' : 'N'; });
  for (const char* part : {"dusk", "night", "dawn", "day"}) ScriptCommand::Play("light", part);
  EXPECT_EQ(heard, "ND");
}

TEST_F(GameTest, WhatBelongsToTheIslandIsNotTakenAway) {
  ScriptCommand::Play("open", "Lighthouse");
  EXPECT_THROW(ScriptCommand::Play("demolish"), std::runtime_error);
}

TEST_F(GameTest, TheDevelopersButtonsShowWhatTheyDo) {
  const auto press = [](const char* name) { (*DevelopBtnResgiter::GetDevelopResgiterBtnDic().Find(name))(); };
  press("丰衣足食");
  game.Run(3s);
  EXPECT_EQ(AdvControl::Ins().adv_show_id, 1);
  const PlayNewLevel* cave = game.Show<PlayNewLevel>();
  press("关卡100");
  EXPECT_TRUE(cave->GameLevel_obj->Node(100)->arrowTips_obj->Active());
}

} // namespace
} // namespace Orbek
