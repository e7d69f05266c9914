// Small parts of windows that move, repeat and hide by themselves.
#include "engine/ui/button.h"
#include "game/framework/auto_hide.h"
#include "game/spare/button_extension.h"
#include "tests/engine/in_world.h"

namespace Orbek {

struct Widgets : InWorld {
  SceneObject& widget = Make("widget");
  void Run(double seconds) { InWorld::Run(seconds, 50); }
};

TEST_F(Widgets, AHeldButtonRepeats) {
  Button& button = widget.Add<Button>();
  button.repeats = true;
  int clicks = 0;
  button.clicked.Listen(button, [&] { ++clicks; });
  button.OnDown({});
  Run(0.45);
  EXPECT_EQ(clicks, 0);
  Run(0.3); // at 0.5, 0.6 and 0.7 seconds
  EXPECT_EQ(clicks, 3);
  button.OnUp({});
  button.OnClick({}); // letting go is no fourth click
  Run(1);
  EXPECT_EQ(clicks, 3);

  button.OnDown({}); // each press begins with the long wait again, or a slow tap would buy twice
  Run(0.2);
  button.OnUp({});
  button.OnClick({});
  EXPECT_EQ(clicks, 4);

  button.OnDown({});
  widget.SetActive(false); // its window closes under the finger
  widget.SetActive(true);
  Run(2);
  EXPECT_EQ(clicks, 4);
}

TEST_F(Widgets, TextsGreyWithTheirButton) {
  Button& button = widget.Add<Button>();
  Text& text = widget.AddChild("text").Add<Text>();
  text.color = vec4(1, 0, 0, 1);
  widget.Add<ButtonExtension>().graysTxt = {&text};
  Run(0.04);
  button.interactable = false;
  Run(0.04);
  EXPECT_EQ(text.color, vec4(184, 180, 181, 255) / 255.f);
  button.interactable = true;
  Run(0.04);
  EXPECT_EQ(text.color, vec4(1, 0, 0, 1));
}

// Its timer starts at 1, and a tap doesn't wind it up again.
TEST_F(Widgets, WhatClosesByItselfKeepsItsTime) {
  Button& button = widget.Add<Button>();
  widget.Add<CloseSelf>().close = &button;
  Run(1.5);
  button.clicked();
  EXPECT_FALSE(widget.Active());
  widget.SetActive(true);
  Run(0.4);
  EXPECT_TRUE(widget.Active());
  Run(0.2);
  EXPECT_FALSE(widget.Active());
}

TEST_F(Widgets, ACountdownIsNotBegunAnew) {
  AutoHide_Alpha& hide = widget.Add<AutoHide_Alpha>();
  hide.OnShow();
  Run(2);
  hide.OnShow();
  EXPECT_TRUE(widget.Active());
  Run(1.1);
  EXPECT_FALSE(widget.Active());
}

} // namespace Orbek
