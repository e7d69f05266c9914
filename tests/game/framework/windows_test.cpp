// Windows as players meet them: they open, close by themselves or at a tap, and close once.
#include "engine/ui/group.h"
#include "game/framework/introduce.h"
#include "game/framework/pop_anim.h"
#include "game/framework/tips.h"
#include "tests/game/game_test.h"

namespace Orbek {

TEST_F(GameTest, ATipClosesByItselfAfterTwoSeconds) {
  UITips* tip = game.Show<UITips>({.showTxt = "hello"});
  ASSERT_TRUE(tip);
  EXPECT_EQ(tip->Tips_Text->Get(), "hello");
  game.Run(0.5s);
  EXPECT_EQ(tip->Get<Group>()->opacity, 1);
  game.Run(1.4s);
  EXPECT_TRUE(game.Showing<UITips>());
  game.Run(0.2s);
  EXPECT_FALSE(game.Showing<UITips>());
  game.Run(1s);
  EXPECT_FALSE(tip->Object().Active());
}

} // namespace Orbek
