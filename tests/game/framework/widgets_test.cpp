// Small parts of windows that move, repeat and hide by themselves.
#include "engine/ui/button.h"
#include "game/framework/auto_hide.h"
#include "game/framework/button_extension.h"
#include "tests/engine/in_world.h"

namespace Orbek {

struct Widgets : InWorld {
  SceneObject& widget = Make("widget");
  void Run(double seconds) { InWorld::Run(seconds, 50); }
};

TEST_F(Widgets, AHeldButtonRepeats) {
  widget.Add<Rect>();
  ComButton& button = widget.Add<ComButton>();
  button.m_IsLinking = true;
  int calls = 0;
  button.AddListener([&] { ++calls; });
  button.OnDown({});
  EXPECT_EQ(calls, 1);
  Run(1.2);
  EXPECT_EQ(calls, 1);
  Run(0.8); // at 1.3, 1.6 and 1.9 seconds
  EXPECT_EQ(calls, 4);
  button.SetGray();
  Run(1);
  button.OnDown({});
  EXPECT_EQ(calls, 4);
  button.SetNormal();
  button.OnDown({});
  EXPECT_EQ(calls, 5);
  widget.GetOrAdd<Group>().interactable = false; // its window closes under the finger
  Run(2);
  EXPECT_EQ(calls, 5);
}

TEST_F(Widgets, AButtonStopsRepeatingWhenItMayNotBePressed) {
  Button& button = widget.Add<Button>();
  ButtonClick& held = widget.Add<ButtonClick>();
  int clicks = 0;
  button.clicked.Listen(button, [&] { ++clicks; });
  held.OnDown({});
  Run(0.36);
  EXPECT_EQ(clicks, 0);
  Run(0.3);
  EXPECT_GE(clicks, 2);
  button.interactable = false;
  const int before = clicks;
  Run(0.5);
  button.interactable = true;
  Run(0.5);
  EXPECT_EQ(clicks, before);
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
