#pragma once
#include <bit>
#include <string_view>

namespace ember::pack {

// Takes the first sign off a UTF-8 text.
inline char32_t TakeSign(std::string_view& text) {
  const auto first = static_cast<unsigned char>(text[0]);
  text.remove_prefix(1);
  const int length = std::countl_one(first);
  char32_t sign = first & (0xFFu >> (length + 1));
  for (int i = 1; i < length && !text.empty(); ++i) {
    sign = sign << 6 | (static_cast<unsigned char>(text[0]) & 0x3Fu);
    text.remove_prefix(1);
  }
  return sign;
}

} // namespace ember::pack
