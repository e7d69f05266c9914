// The machine on which the game runs, as texts for developers.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace ember {

struct Fact {
  std::string name, value;
};
// What draws, on how large a screen, and what there is to count with.
std::vector<Fact> DeviceFacts();

// Bytes of main memory that this program holds now.
int64_t UsedMemory();
int64_t MostMemory(); // that it ever held

} // namespace ember
