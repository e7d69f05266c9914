#include "engine/render/still_picture.h"
#include <gtest/gtest.h>

namespace ember {

TEST(StillPictureTest, IsOfUseWhereTheViewStaysWithinIt) {
  const auto seen = [](vec3 from, float wider = 1) {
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
      {"so far that all is tiny", seen(eye * 2.f), false},
      {"elsewhere", seen(eye + vec3(60, 0, 0)), false},
  };
  for (const auto& one : cases) EXPECT_EQ(Covers(one.picture, view), one.covers) << one.name;
}

} // namespace ember
