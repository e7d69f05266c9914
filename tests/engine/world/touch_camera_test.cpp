// The camera under the player's fingers.
#include "engine/world/touch_camera.h"
#include "engine/ui/button.h"
#include "tests/engine/ui/interface_fixture.h"

namespace ember {
namespace {

// A tilted camera above the ground with a TouchCamera on the same object. The constructor runs one
// frame, so that the first touch meets a world that has already started.
struct TouchCameraTest : InterfaceTest {
  SceneObject& object = world.Scene().AddChild("camera");
  Camera& camera = object.Add<Camera>();
  TouchCamera& touch = object.Add<TouchCamera>();
  vec2 middle = input.ScreenSize() * 0.5f;

  TouchCameraTest() {
    object.transform.SetPosition({0, 36, -31});
    object.transform.SetEuler({49, 0, 0});
    world.Frame(Step);
  }
  static constexpr double Step = 1 / 60.0;
  // Reports one finger and runs a frame. To move two fingers within the same frame, report the
  // first straight to the input and only the second through here.
  void Finger(TouchPhase phase, vec2 at, int id = 0) {
    input.Report(id, phase, at);
    world.Frame(Step);
  }
  // Presses and moves in equal steps but doesn't lift the finger. The caller has to send Ended, or
  // go on with the drag.
  void Drag(vec2 from, vec2 to, int frames = 10) {
    Finger(TouchPhase::Began, from);
    for (int i = 1; i <= frames; ++i) Finger(TouchPhase::Moved, from + (to - from) * (float(i) / float(frames)));
  }
  // Expects the middle of the view to meet the ground, as the result is used without a check.
  vec3 LookedAt() const { return *camera.ToGround(middle); }
};

TEST_F(TouchCameraTest, TheGroundFollowsTheFingerButNotATap) {
  const vec3 start = object.transform.Position();
  // 20 pixels away and back still count as a tap, 21 as a drag.
  Drag(middle, middle + vec2(0, 20), 1);
  Finger(TouchPhase::Moved, middle);
  Finger(TouchPhase::Ended, middle);
  EXPECT_EQ(object.transform.Position(), start);
  Drag(middle, middle + vec2(21, 0), 1);
  // From here on, this spot of the ground has to stay under the finger, however far it goes. The
  // height of the camera must not change.
  const vec3 held = *camera.ToGround(middle + vec2(21, 0));
  Finger(TouchPhase::Moved, middle + vec2(200, 300));
  EXPECT_LT(glm::distance(*camera.ToGround(middle + vec2(200, 300)), held), 0.01f);
  EXPECT_FLOAT_EQ(object.transform.Position().y, start.y);
}

TEST_F(TouchCameraTest, AFlingDiesDownEvenWhileTheGameStandsStill) {
  // The fling must run on real time: the clock of the camera's own component stands still here.
  world.clock.Pause(touch);
  Drag(middle, middle + vec2(0, 300));
  Finger(TouchPhase::Ended, middle + vec2(0, 300));
  const vec3 released = LookedAt();
  Run(0.2);
  const float first = glm::distance(LookedAt(), released);
  EXPECT_GT(first, 1);
  Run(3);
  const vec3 rest = LookedAt();
  // All that follows the first 0.2 seconds must be shorter than the way covered in them, so the
  // fling slows down quickly.
  EXPECT_LT(glm::distance(rest, released), first * 2);
  Run(0.1);
  // Exactly equal: the fling has ended and doesn't creep on.
  EXPECT_EQ(LookedAt(), rest);
}

TEST_F(TouchCameraTest, AMoveFromCodeStopsAFling) {
  Drag(middle, middle + vec2(0, 300));
  Finger(TouchPhase::Ended, middle + vec2(0, 300));
  // Set between two frames while the fling still runs. Its remaining speed must be dropped, or the
  // position would drift from the one given.
  object.transform.SetPosition({5, 36, -31});
  Run(0.5);
  EXPECT_EQ(object.transform.Position(), vec3(5, 36, -31));
}

TEST_F(TouchCameraTest, BoundsHoldThePlayerButNotTheGame) {
  // The bounds hold the point looked at, not the camera itself, which stands far behind it.
  touch.min = vec2(-2);
  touch.max = vec2(2);
  for (int i = 0; i < 3; ++i) {
    Drag(middle, middle + vec2(0, -500));
    Finger(TouchPhase::Ended, middle);
    Run(0.5);
  }
  EXPECT_NEAR(LookedAt().z, 2, 0.01f);
  // The game may go beyond the bounds: 2 + 10 = 12, and the next frames must not pull the view
  // back.
  object.transform.SetPosition(object.transform.Position() + vec3(0, 0, 10));
  Run(0.1);
  EXPECT_NEAR(LookedAt().z, 12, 0.01f);
  Drag(middle, middle + vec2(0, -100)); // farther out: no
  EXPECT_NEAR(LookedAt().z, 12, 0.01f);
  Finger(TouchPhase::Ended, middle);
  Drag(middle, middle + vec2(0, 100)); // back: yes, and without a jump
  EXPECT_LT(LookedAt().z, 11.9f);
  // A view snapped to the bounds would be at 2; this one has only followed the finger.
  EXPECT_GT(LookedAt().z, 8);
}

TEST_F(TouchCameraTest, TwoFingersAndTheWheelZoomAboutTheirPlace) {
  const float start = touch.Zoom();
  // The fingers' middle lies beside the middle of the screen, so a zoom about the screen's middle
  // would be noticed.
  const vec2 a = middle + vec2(-100, 50), b = middle + vec2(100, 50), between = middle + vec2(0, 50);
  const vec3 below = *camera.ToGround(between);
  Finger(TouchPhase::Began, a, 0);
  Finger(TouchPhase::Began, b, 1);
  // Only reported, so both fingers move in one frame. They go from 200 to 250 pixels apart, and
  // 200 / 250 makes the zoom 0.8 of what it was.
  input.Report(0, TouchPhase::Moved, a - vec2(25, 0));
  Finger(TouchPhase::Moved, b + vec2(25, 0), 1);
  EXPECT_NEAR(touch.Zoom(), start * 0.8f, 0.1f);
  EXPECT_LT(glm::distance(*camera.ToGround(between), below), 0.05f);
  input.Report(0, TouchPhase::Ended, a);
  Finger(TouchPhase::Ended, b, 1);
  // Enough steps to run into the farthest zoom, where the place under the pointer must hold as
  // well.
  for (int i = 0; i < 30; ++i) {
    input.ReportWheel(-1, between);
    world.Frame(Step);
  }
  EXPECT_NEAR(touch.Zoom(), touch.farthest, 0.01f);
  EXPECT_LT(glm::distance(*camera.ToGround(between), below), 0.05f);
}

TEST_F(TouchCameraTest, APressThatBeginsOverTheInterfaceMovesNothing) {
  Load(R"({"name": "window", "rect": [200, 100], "Image": {}})");
  world.Frame(Step);
  const vec3 start = object.transform.Position();
  Drag(middle, middle + vec2(0, 400));
  Finger(TouchPhase::Ended, middle);
  // The wheel over the interface is left alone just like the press.
  input.ReportWheel(-1, middle);
  Run(0.5);
  EXPECT_EQ(object.transform.Position(), start);
  Drag(middle + vec2(0, 400), middle); // onto it: that is fine
  EXPECT_NE(object.transform.Position(), start);
}

TEST_F(TouchCameraTest, ADragThatBeginsOnASignMovesTheViewAndPressesNothing) {
  // MovesView on the parent lets drags through its signs, although the sign has a button that
  // takes presses.
  SceneObject& sign = Load(
      R"({"name": "signs", "rect": "fill", "MovesView": {}, "children": [{"name": "sign", "rect": [200, 100], "Image": {}, "Button": {}}]})");
  int clicks = 0;
  sign.GetBelow<Button>()->clicked.Listen(touch, [&] { ++clicks; });
  world.Frame(Step);
  const vec3 start = object.transform.Position();
  Drag(middle, middle + vec2(0, 100));
  const vec3 held = *camera.ToGround(middle + vec2(0, 100));
  // The finger returns to the sign before it is lifted. Without the drag in between, that would be
  // a click.
  Finger(TouchPhase::Moved, middle);
  EXPECT_NE(object.transform.Position(), start);
  EXPECT_LT(glm::distance(*camera.ToGround(middle), held), 0.01f);
  Finger(TouchPhase::Ended, middle);
  EXPECT_EQ(clicks, 0);
}

TEST_F(TouchCameraTest, ItStandsStillWhileSomethingIsDraggedOrItIsDisabled) {
  const vec3 start = object.transform.Position();
  touch.SetDragging(true);
  Drag(middle, middle + vec2(0, 300));
  // Released before the finger is lifted: a press that began during the dragging must not start a
  // fling now.
  touch.SetDragging(false);
  Finger(TouchPhase::Ended, middle);
  Run(0.5);
  touch.SetEnabled(false);
  Drag(middle, middle + vec2(0, 300), 5);
  touch.SetEnabled(true); // in the middle of a drag, which doesn't count any more
  Finger(TouchPhase::Moved, middle);
  Finger(TouchPhase::Ended, middle);
  Run(0.5);
  EXPECT_EQ(object.transform.Position(), start);
}

} // namespace
} // namespace ember
