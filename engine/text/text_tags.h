// Reads a text with tags into its signs.
#pragma once
#include <glm/glm.hpp>
#include <optional>
#include <string_view>
#include <vector>

namespace ember {

struct TextSign {
  char32_t sign;
  float size = 0; // 0: that of the whole text
  std::optional<glm::vec4> color;
};

// Understands <color=#RRGGBB>, <color=name> and <size=n>, nested and closed in order. All others stay in the text, and
// so does a tag that is never closed.
std::vector<TextSign> ReadTags(std::string_view text);

} // namespace ember
