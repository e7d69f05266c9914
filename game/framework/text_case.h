/*
 * Lowers a copy byte by byte; unsigned char keeps negative values out of tolower.
 */
#pragma once
#include <algorithm>
#include <string>

namespace Orbek {

inline std::string LowerCase(std::string text) {
  std::transform(text.begin(), text.end(), text.begin(), [](unsigned char c) { return char(std::tolower(c)); });
  return text;
}

} // namespace Orbek
