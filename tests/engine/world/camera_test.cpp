/*
 * The tests place a camera above the ground and check that its conversions between screen, view
 * and world agree. The fixture hangs the camera into a fresh world for each test, and the screen
 * size comes from the shared Input, so it has to be set before a point is converted.
 */
#include "engine/input/input.h"
#include "engine/world/camera.h"
#include "tests/engine/in_world.h"

namespace ember {
namespace {

struct CameraTest : InWorld {
  Camera& camera = Make("camera").Add<Camera>();
  CameraTest() {
    camera.Where().SetPosition({3, 30, 25});
    camera.Where().LookAt({0, 0, -2});
  }
};

TEST_F(CameraTest, ScreenPointsLeadToTheGroundAndBack) {
  for (const vec2 screen : {vec2(720, 1280), vec2(1536, 2048)})
    for (const bool orthographic : {false, true}) {
      Use<Input>().SetScreenSize(screen);
      camera.orthographic = orthographic;
      // Corners, edge middles and the centre: nine points for each screen and projection.
      for (float x : {0.f, .5f, 1.f})
        for (float y : {0.f, .5f, 1.f}) {
          const vec2 point = vec2(x, y) * screen;
          const auto ground = camera.ToGround(point);
          ASSERT_TRUE(ground);
          EXPECT_NEAR(ground->y, 0, 1e-3);
          const vec3 back = camera.ToScreen(*ground);
          EXPECT_NEAR(back.x, point.x, .1f);
          EXPECT_NEAR(back.y, point.y, .1f);
          EXPECT_GT(back.z, 0);
        }
    }
}

TEST_F(CameraTest, WhatLiesBehindHasANegativeDepthAndRaysAboveTheHorizonMissTheGround) {
  // The camera stands at z 25 and looks towards smaller z, so z 40 is behind it.
  EXPECT_LT(camera.ToView({3, 30, 40}).z, 0);
  // One unit above the eye's height of 30, so the middle ray rises and never comes down to the
  // ground.
  camera.Where().LookAt({3, 31, 0});
  EXPECT_FALSE(camera.ToGround(Use<Input>().ScreenSize() / 2.f));
}

TEST_F(CameraTest, TheMainCameraIsTheActiveOne) {
  Camera& ui = Make("interface").Add<Camera>();
  ui.main = false;
  EXPECT_EQ(Camera::Main(), &camera);
  const Ref<Camera> kept = Camera::Main();
  camera.Object().Destroy();
  EXPECT_FALSE(kept);
  EXPECT_FALSE(Camera::Main());
}

} // namespace
} // namespace ember
