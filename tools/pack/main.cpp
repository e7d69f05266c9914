// pack CONTENT OUT: packs the folder of sources CONTENT for the game.
#include "tools/pack/packer.h"
#include <chrono>

int main(int count, char** arguments) {
  if (count != 3) {
    std::fprintf(stderr, "pack CONTENT OUT\nTurns the sources in the folder CONTENT into the archives in OUT.\n");
    return 2;
  }
  const auto begin = std::chrono::steady_clock::now();
  try {
    const auto outcome = ember::pack::PackAll(arguments[1], arguments[2]);
    for (auto& [file, line, what] : outcome.mistakes)
      std::fprintf(stderr, "%s%s: %s\n", file.c_str(), line ? (":" + std::to_string(line)).c_str() : "", what.c_str());
    const std::chrono::duration<double> seconds = std::chrono::steady_clock::now() - begin;
    if (!outcome.ran.empty())
      std::printf("Packed %zu sources into %zu archives in %.2f s.\n", outcome.ran.size(), outcome.written.size(),
                  seconds.count());
    return outcome.mistakes.empty() ? 0 : 1;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
