/*
 * Orders collected mistakes, drops repeats and prints them to stderr, one a line.
 */
#include "tools/pack/mistake.h"
#include <algorithm>
#include <cstdio>

namespace ember::pack {

void Sort(std::vector<Mistake>& mistakes) {
  std::sort(mistakes.begin(), mistakes.end());
  // `unique` sees only equal neighbours, so the sort must come first.
  mistakes.erase(std::unique(mistakes.begin(), mistakes.end()), mistakes.end());
}

void Print(const std::vector<Mistake>& mistakes) {
  for (auto& [file, line, what] : mistakes)
    std::fprintf(stderr, "%s%s: %s\n", file.c_str(), line ? (":" + std::to_string(line)).c_str() : "", what.c_str());
}

} // namespace ember::pack
