// What is wrong with the content, and where.
#pragma once
#include <string>
#include <vector>

namespace ember::pack {

struct Mistake {
  std::string file;
  int line; // 0: the file as a whole
  std::string what;
  auto operator<=>(const Mistake&) const = default;
};

void Sort(std::vector<Mistake>& mistakes); // by place, and each only once
void Print(const std::vector<Mistake>& mistakes);

} // namespace ember::pack
