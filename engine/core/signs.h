// Signs of UTF-8 texts.
#pragma once
#include <bit>
#include <cstdint>
#include <string_view>

namespace ember {

// Takes the first sign off a text that isn't empty; U+FFFD for each byte that makes no sense.
inline char32_t TakeSign(std::string_view& text) {
  const auto first = uint8_t(text[0]);
  text.remove_prefix(1);
  if (first < 0x80) return first;
  const int more = first >= 0xC2 && first < 0xF5 ? std::countl_one(first) - 1 : 0;
  char32_t sign = first & (0x3F >> more);
  for (int i = 0; i < more; ++i) {
    if (size_t(i) >= text.size() || (uint8_t(text[size_t(i)]) & 0xC0) != 0x80) return 0xFFFD;
    sign = sign << 6 | (uint8_t(text[size_t(i)]) & 0x3F);
  }
  if (more == 0) return 0xFFFD;
  text.remove_prefix(size_t(more));
  return sign;
}

inline bool IsThai(char32_t sign) { return sign >= 0x0E01 && sign < 0x0E5C; }

} // namespace ember
