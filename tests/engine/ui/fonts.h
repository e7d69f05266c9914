// The game's font for tests that need no packed content.
#pragma once
#include "engine/ui/font.h"
#include <cstdio>
#include <fstream>
#include <iterator>

namespace ember {

inline const std::shared_ptr<const Font>& TestFont() {
  static const std::shared_ptr<const Font> font = [] {
    std::vector<Font::File> files;
    for (const char* pattern : {"Dosis:weight=205", "Noto Sans CJK SC:bold", "Noto Sans Thai:bold"}) {
      const std::string command = std::string("fc-match --format='%{index} %{file}' '") + pattern + "'";
      char path[1000] = "";
      int face = 0;
      if (FILE* answer = popen(command.c_str(), "r")) {
        if (std::fscanf(answer, "%d %999[^\n]", &face, path) != 2) path[0] = 0;
        pclose(answer);
      }
      std::ifstream file(path, std::ios::binary);
      files.push_back(
          {std::make_shared<std::string>(std::istreambuf_iterator<char>(file), std::istreambuf_iterator<char>()),
           face});
    }
    return std::make_shared<Font>(files);
  }();
  return font;
}

} // namespace ember
