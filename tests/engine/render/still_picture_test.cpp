/*
 * Checks when a picture drawn from one view can stand in for another view. The first test puts
 * single pairs of matrices to Covers. The second drives a StillPicture frame by frame: Follow
 * tells it the current view, Ready says whether there is a picture to show, and Begin and Turn
 * start a picture and swap it in. The test counts the frames in which none was ready.
 */
#include "engine/render/still_picture.h"
#include <gtest/gtest.h>

namespace ember {

TEST(StillPictureTest, IsOfUseWhereTheViewStaysWithinIt) {
  const auto seen = [](vec3 from, float wider = 1) {
    // At wider 1 the field of view is 34 degrees high, at 1.25 it is 42.5, which gives the picture
    // a margin. The direction of sight is fixed, so the cases differ only in the eye's place and
    // this angle.
    return glm::perspective(glm::radians(34.f) * wider, .5625f, 1.f, 120.f) *
           glm::lookAt(from, from + vec3(0, -1, -.7f), vec3(0, 1, 0));
  };
  const vec3 eye(0, 40, 28);
  const mat4 view = seen(eye);
  const struct {
    const char* name;
    mat4 picture;
    bool covers;
  } cases[] = {
      {"the same", view, true},
      {"a step aside", seen(eye + vec3(1, 0, 0)), false},
      {"a step aside, with a margin", seen(eye + vec3(1, 0, 0), 1.25f), true},
      {"a step back", seen(eye + vec3(0, 0, 2)), false},
      {"nearer", seen(eye * .9f), false},
      {"so far that all is tiny", seen(eye * 2.5f), false},
      {"elsewhere", seen(eye + vec3(60, 0, 0)), false},
  };
  for (const auto& one : cases) EXPECT_EQ(Covers(one.picture, view), one.covers) << one.name;
}

// Where there is none all is drawn at once, which takes long.
TEST(StillPictureTest, IsThereThroughoutAFlightToABuilding) {
  const vec3 sight = glm::normalize(vec3(0, -1, -.97f));
  const auto seen = [&](vec3 target, float distance) {
    const vec3 eye = target - sight * distance;
    return View(glm::lookAt(eye, target, vec3(0, 1, 0)), glm::perspective(glm::radians(34.f), .5625f, 1.f, 120.f),
                target);
  };
  for (vec2 way : {vec2(0, 0), vec2(-7, -5), vec2(7, 5), vec2(2, 11)})
    for (float near : {26.f, 52.f}) {
      StillPicture picture;
      size_t grown = 0; // frames
      int missing = 0;
      const auto show = [&](float aside, float nearer) {
        picture.Follow(seen(vec3(way.x, 0, way.y) * aside, glm::mix(52.f, near, nearer)));
        missing += !picture.Ready();
        grown = picture.Begin() ? 1 : grown + 1;
        // With no picture ready the swap comes at once; otherwise only in the frame in which grown
        // reaches Frames().
        if (!picture.Ready() || grown == picture.Frames()) picture.Turn();
      };
      for (int frame = 0; frame < 60; ++frame) show(0, 0);
      // Misses while the first picture was being made don't count, only those after the camera
      // sets off.
      missing = 0;
      for (int frame = 1; frame <= 30; ++frame) {
        // Fast at first, then slower: after 15 of 30 frames the way is 1 - 0.5^3 = 0.875 done.
        const float part = 1 - std::pow(1 - float(frame) / 30, 3.f);
        show(part, part);
      }
      for (int frame = 0; frame < 60; ++frame) show(1, 1);
      for (int frame = 1; frame <= 30; ++frame) show(1, std::pow(1 - float(frame) / 30, 2.f));
      EXPECT_EQ(missing, 0) << way.x << ", " << way.y << ", as near as " << near;
    }
}

} // namespace ember
