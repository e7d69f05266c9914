/*
 * Turns text into a colour by way of one packed number, red in the highest byte and alpha in the
 * lowest. Text without a leading # is looked up among fixed names, the rest is read as hexadecimal
 * digits. ParseColor tells failure apart from a colour, while ReadColor hides it behind
 * transparent black.
 */
#include "engine/core/color.h"
#include <algorithm>
#include <charconv>

namespace ember {
namespace {

constexpr struct {
  std::string_view name;
  uint32_t rgb;
} Names[] = {
    // the kit's
    {"ink", 0x16304A},
    {"soft", 0x4D6377},
    {"sail", 0xFFF6E0},
    {"foam", 0xFFFBF0},
    {"sand", 0xF6E5BF},
    {"hull", 0x25A0A3},
    {"lamp", 0xFFBE2E},
    {"coral", 0xF4573F},
    {"leaf", 0x5DBB46},
    {"sky", 0x35A4E6},
    {"violet", 0x9868E6},
    {"good", 0x2C7424},
    {"short", 0xC23526},
    {"normal", 0x1B6DAA},
    {"advanced", 0x6439AE},
    {"rare", 0xA05A0C},
    // everyone's
    {"white", 0xFFFFFF},
    {"yellow", 0xFFFF00},
    {"red", 0xFF0000},
    {"green", 0x008000},
    {"black", 0x000000},
    {"blue", 0x0000FF},
    {"aqua", 0x00FFFF},
    {"cyan", 0x00FFFF},
    {"fuchsia", 0xFF00FF},
    {"magenta", 0xFF00FF},
    {"gray", 0x808080},
    {"grey", 0x808080},
    {"silver", 0xC0C0C0},
    {"lime", 0x00FF00},
    {"maroon", 0x800000},
    {"navy", 0x000080},
    {"olive", 0x808000},
    {"orange", 0xFFA500},
    {"purple", 0x800080},
    {"teal", 0x008080},
    {"brown", 0xA52A2A},
};

glm::vec4 FromBytes(uint32_t rgba) {
  return glm::vec4(rgba >> 24, rgba >> 16 & 255, rgba >> 8 & 255, rgba & 255) / 255.f;
}

} // namespace

std::optional<glm::vec4> ParseColor(std::string_view text) {
  if (text.empty()) return {};
  // The one name with an alpha of its own, so it stands outside the table, whose colours are all
  // opaque. It must be written in small letters.
  if (text == "dim") return FromBytes(0x0E1F33B3); // behind every window
  if (text[0] != '#') {
    // Only the text's capitals are lowered, so names in the table must be in small letters or they
    // never match.
    for (auto& [name, rgb] : Names)
      if (std::equal(text.begin(), text.end(), name.begin(), name.end(),
                     [](char a, char b) { return (a >= 'A' && a <= 'Z' ? a + 32 : a) == b; }))
        return FromBytes(rgb << 8 | 255);
    return {};
  }
  text.remove_prefix(1);
  uint32_t value = 0;
  // Parsing stops at the first character that isn't a digit, so the end is compared too: "12345G"
  // would otherwise pass as 0x12345.
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value, 16);
  if (error != std::errc() || end != text.data() + text.size()) return {};
  // Six digits get full alpha: FF8000 becomes 0xFF8000FF, about (1, 0.5, 0, 1).
  if (text.size() == 6) return FromBytes(value << 8 | 255);
  if (text.size() == 8) return FromBytes(value);
  return {};
}

glm::vec4 ReadColor(std::string_view text) { return ParseColor(text).value_or(glm::vec4(0)); }

} // namespace ember
