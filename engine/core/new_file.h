// Writes a file piece by piece. It takes the place of the old one when it is whole: whatever goes wrong, either the old
// content is there or the new one.
#pragma once
#include "engine/core/files.h"

namespace ember {

class NewFile {
public:
  explicit NewFile(Path file); // folders on the way are created
  ~NewFile();                  // without Finish nothing has changed
  NewFile(const NewFile&) = delete;

  bool Write(std::string_view bytes); // false: there is no use in going on
  bool Finish();                      // logs a failure, also an earlier one

private:
  Path file_, temporary_;
  int opened_ = -1, error_ = 0;
};

} // namespace ember
