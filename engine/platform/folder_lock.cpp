#include "engine/platform/folder_lock.h"
#include <cerrno>
#include <fcntl.h>
#include <stdexcept>
#include <sys/file.h>
#include <thread>
#include <unistd.h>

namespace ember {

using namespace std::chrono_literals;

FolderLock::FolderLock(const Path& folder, std::chrono::seconds patience) {
  std::error_code ignored;
  std::filesystem::create_directories(folder, ignored);
  opened_ = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  const auto end = std::chrono::steady_clock::now() + patience;
  // Any other failure means that there are no locks here, which is no reason not to play.
  while (opened_ >= 0 && ::flock(opened_, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
    if (std::chrono::steady_clock::now() >= end) {
      ::close(opened_);
      throw std::runtime_error("The game is already running in " + folder.string() + ".");
    }
    std::this_thread::sleep_for(10ms);
  }
}
FolderLock::~FolderLock() {
  if (opened_ >= 0) ::close(opened_);
}

} // namespace ember
