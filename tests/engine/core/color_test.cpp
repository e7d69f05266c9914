/*
 * Checks which texts ReadColor takes, and that the malformed ones here give zero in all four
 * channels, alpha included.
 */
#include "engine/core/color.h"

namespace ember {
namespace {

TEST(Color, IsReadFromText) {
  const struct {
    const char* text;
    glm::vec4 bytes;
  } cases[] = {
      {"#F4573F", {244, 87, 63, 255}},
      {"#f4573f80", {244, 87, 63, 128}},
      {"Red", {255, 0, 0, 255}},
      {"green", {0, 128, 0, 255}},
      {"", {0, 0, 0, 0}},
      {"#FFF", {0, 0, 0, 0}},
      {"#GG0000", {0, 0, 0, 0}},
      {"#-F4573F", {0, 0, 0, 0}},
      {"F4573F", {0, 0, 0, 0}},
      {"reddish", {0, 0, 0, 0}},
  };
  // Compared without tolerance; the digits 80 stand for 128, and a missing alpha for 255.
  for (auto& [text, bytes] : cases) EXPECT_EQ(ReadColor(text) * 255.f, bytes) << text;
}

} // namespace
} // namespace ember
