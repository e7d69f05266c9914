#pragma once
#include <string>

namespace ember::pack {

struct FontFile {
  std::string path;
  int face = 0; // in a collection
};
// The installed font that fits a pattern such as "Dosis:weight=205". Throws when its family isn't there.
FontFile FindFont(const std::string& pattern);

} // namespace ember::pack
