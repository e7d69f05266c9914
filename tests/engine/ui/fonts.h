// The game's font for tests that need no packed content.
#pragma once
#include "engine/text/font.h"
#include "tools/pack/fonts.h"
#include <fstream>
#include <iterator>

namespace ember {

inline const std::shared_ptr<const Font>& TestFont() {
  // Filled by the first call and then shared by all later ones, so the files are found and read
  // once.
  static const std::shared_ptr<const Font> font = [] {
    std::vector<Font::File> files;
    // The files are handed to Font in this order: Latin letters, Chinese, Thai.
    for (const char* pattern : {"Dosis:weight=205", "Noto Sans CJK SC:bold", "Noto Sans Thai:bold"}) {
      const auto [path, face] = pack::FindFont(pattern);
      std::ifstream file(path, std::ios::binary);
      // The bytes are held by a shared pointer, so they outlive the stream, which closes after
      // each round.
      files.push_back(
          {std::make_shared<std::string>(std::istreambuf_iterator<char>(file), std::istreambuf_iterator<char>()),
           face});
    }
    return std::make_shared<Font>(files);
  }();
  return font;
}

} // namespace ember
