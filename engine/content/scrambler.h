// Keeps table texts out of plain sight.
#pragma once
#include <string>

namespace ember {

// The one value for scrambling texts, and for how many bytes stand in front of every archive. Stored settings can't be
// read without it, so it is a setting of the build: EMBER_SCRAMBLER_KEY.
extern const int ScramblerKey;

// Scrambles, and unscrambles, the bytes in place.
inline void Scramble(std::string& bytes, int key = ScramblerKey) {
  for (char& byte : bytes) byte = char(byte ^ key);
}

} // namespace ember
