// Lets only one game at a time play in a folder: two would overwrite what the other has saved.
#pragma once
#include "engine/core/files.h"
#include <chrono>

namespace ember {

class FolderLock {
public:
  // Waits a moment for a game that is just ending; throws when one goes on there. A game that dies lets go as well.
  explicit FolderLock(const Path& folder, std::chrono::seconds patience = std::chrono::seconds(3));
  ~FolderLock();
  FolderLock(const FolderLock&) = delete;

private:
  int opened_;
};

} // namespace ember
