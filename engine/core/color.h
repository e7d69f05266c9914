// Colours as text.
#pragma once
#include <glm/glm.hpp>
#include <optional>
#include <string>
#include <string_view>

namespace ember {

// "#RRGGBB", "#RRGGBBAA" or a name, each channel 0 to 1. None for anything else.
std::optional<glm::vec4> ParseColor(std::string_view text);
// The same, with transparent black for anything else.
glm::vec4 ReadColor(std::string_view text);

} // namespace ember
