// Thai has no blanks between its words. Here they are parted by an invisible one, so that a line ends between two
// words.
#pragma once
#include <string>
#include <string_view>

namespace ember::pack {

std::string PartThaiWords(std::string_view text);

} // namespace ember::pack
