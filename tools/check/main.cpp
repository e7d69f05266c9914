// check [OUT]: looks through the packed content for mistakes. Its folder is "content" beside the program unless given.
#include "engine/core/log.h"
#include "tools/check/check.h"

int main(int count, char** arguments) {
  using namespace ember;
  World world;
  if (count > 1) Use<Content>().SetFolder(arguments[1]);
  check::Checker checker;
  // What a component logs while it is being built is a mistake of the content, too.
  const LogListener listener([&](const LogLine& line) {
    if (line.level != LogLevel::Information) checker.Error(line.place, 0, line.text);
  });
  PrintLogFrom(LogLevel::Exception);
  check::CheckAll(checker);
  return checker.Report() == 0 ? 0 : 1;
}
