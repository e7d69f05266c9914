// pack CONTENT OUT: packs the folder of sources CONTENT for the game.
// pack --sheet ARCHIVE FILE.png: draws an archive's pictures with their names, to choose from.
#include "tools/pack/packer.h"
#include "tools/pack/picture/sheet.h"
#include <chrono>

int main(int count, char** arguments) {
  const std::vector<std::string> words(arguments + 1, arguments + count);
  if (words.size() == 3 && words[0] == "--sheet") return ember::pack::DrawSheet(words[1], words[2]) ? 0 : 1;
  if (words.size() != 2) {
    std::fprintf(stderr, "pack CONTENT OUT               turns the sources in CONTENT into the archives in OUT\n"
                         "pack --sheet ARCHIVE FILE.png  draws all pictures of a packed archive with their names\n");
    return 2;
  }
  const auto begin = std::chrono::steady_clock::now();
  try {
    const auto outcome = ember::pack::PackAll(words[0], words[1]);
    Print(outcome.mistakes);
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
