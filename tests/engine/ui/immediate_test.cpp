/*
 * Presses a button that exists only while code asks for it in a frame. Each call of Frame reports
 * touches, lets a short-lived component ask for the button during one world frame, and returns
 * whether it was pressed.
 */
#include "engine/input/input.h"
#include "engine/ui/immediate.h"
#include "engine/ui/pointer.h"
#include "tests/engine/in_world.h"

namespace ember {
namespace {

struct ImmediateTest : InWorld {
  static constexpr Immediate::Box Box{100, 200, 100, 40};
  ImmediateTest() { world.Use<Pointers>(); }
  bool Frame(std::initializer_list<TouchPhase> touches = {}, vec2 fromTopLeft = {150, 220}) {
    // Places are given from the top left, but Input counts from the bottom, so y is turned over.
    for (TouchPhase phase : touches)
      world.Use<Input>().Report(0, phase, {fromTopLeft.x, world.Use<Input>().ScreenSize().y - fromTopLeft.y});
    bool pressed = false;
    struct Tool : Component {
      std::function<void()> run;
      void OnFrame() override { run(); }
    };
    SceneObject& object = Make("tool");
    object.Add<Tool>().run = [&] { pressed = world.Use<Immediate>().Button(Box, "Hide"); };
    world.Frame(1 / 60.0);
    object.Destroy();
    return pressed;
  }
};

TEST_F(ImmediateTest, AButtonIsPressedOnceAndHidesWhatLiesBelow) {
  Frame();
  EXPECT_FALSE(Frame({TouchPhase::Began}));
  EXPECT_TRUE(world.Use<Pointers>().OverInterface());
  EXPECT_TRUE(Frame({TouchPhase::Ended}));
  EXPECT_FALSE(Frame());
}

TEST_F(ImmediateTest, APressThatBeganElsewhereDoesNotCount) {
  Frame();
  // This lies outside the box, while the release at the default (150, 220) is in its middle.
  Frame({TouchPhase::Began}, {10, 10});
  EXPECT_FALSE(world.Use<Pointers>().OverInterface());
  EXPECT_FALSE(Frame({TouchPhase::Ended}));
}

} // namespace
} // namespace ember
