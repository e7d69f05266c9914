// The compiler never sees a header that no source includes, so nobody would notice that it no longer builds.
#include "engine/core/files.h"
#include "tests/precompiled.h"
#include <set>
#include <sstream>

namespace ember {
namespace {

TEST(HeadersTest, EachIsIncludedBySomeSource) {
  std::set<Path> unseen;
  std::vector<Path> toRead;
  for (const char* folder : {"bench", "engine", "game", "tests", "tools"})
    for (const Path& file : std::filesystem::recursive_directory_iterator(folder)) {
      if (file.extension() == ".h") unseen.insert(file);
      if (file.extension() == ".cpp") toRead.push_back(file);
    }

  while (!toRead.empty()) {
    std::istringstream lines(ReadFile(toRead.back()).value());
    toRead.pop_back();
    for (std::string line; std::getline(lines, line);) {
      constexpr std::string_view Include = "#include \"";
      if (!line.starts_with(Include)) continue;
      const Path header = line.substr(Include.size(), line.find('"', Include.size()) - Include.size());
      if (unseen.erase(header)) toRead.push_back(header);
    }
  }
  EXPECT_THAT(unseen, testing::IsEmpty()) << "Use it or test it, by its path from the top; or delete it.";
}

} // namespace
} // namespace ember
