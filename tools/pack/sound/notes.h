// Names of notes: C4 is the middle one, F#3 and Bb5 have their signs.
#pragma once
#include <cmath>
#include <optional>
#include <string_view>

namespace ember::pack {

// As a MIDI key, 0 to 127.
inline std::optional<int> NoteKey(std::string_view name) {
  constexpr int Steps[] = {9, 11, 0, 2, 4, 5, 7}; // A to G
  if (name.size() < 2 || name[0] < 'A' || name[0] > 'G') return std::nullopt;
  int key = Steps[name[0] - 'A'];
  const bool sign = name[1] == '#' || name[1] == 'b';
  if (sign) key += name[1] == '#' ? 1 : -1;
  const std::string_view octave = name.substr(sign ? 2 : 1);
  if (octave.size() != 1 || octave[0] < '0' || octave[0] > '8') return std::nullopt;
  return key + 12 * (octave[0] - '0' + 1);
}

inline float KeyFrequency(float key) { return 440 * std::exp2((key - 69) / 12); }

} // namespace ember::pack
