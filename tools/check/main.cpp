// check CONTENT OUT: looks for mistakes in the sources CONTENT and in OUT, to which they were packed.
#include "engine/core/log.h"
#include "tools/check/check.h"

int main(int count, char** arguments) {
  using namespace ember;
  if (count != 3) {
    std::fprintf(stderr, "check CONTENT OUT\nLooks for mistakes in the sources CONTENT, packed to OUT.\n");
    return 2;
  }
  World world;
  Use<Content>().SetFolder(arguments[2]);
  check::Checker checker(arguments[1]);
  // What is logged on the way is a mistake of the content, too.
  const LogListener listener([&](const LogLine& line) {
    if (line.level != LogLevel::Information) checker.Error(line.place, 0, line.text);
  });
  PrintLogFrom(LogLevel::Exception);
  check::CheckAll(checker);
  return checker.Print() == 0 ? 0 : 1;
}
