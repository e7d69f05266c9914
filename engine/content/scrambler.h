// Keeps table texts out of plain sight.
#pragma once
#include <string>

namespace ember {

// The one value for scrambling texts, and for how many bytes stand in front of every archive. Below 128, so that
// scrambled ASCII is valid text again. After changing it, pack anew.
inline constexpr int ScramblerKey = 0x2C;

// Scrambles, and unscrambles, the bytes in place.
inline void Scramble(std::string& bytes, int key = ScramblerKey) {
  for (char& byte : bytes) byte = char(byte ^ key);
}

} // namespace ember
