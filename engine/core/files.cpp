/*
 * Reads and writes whole files and keeps the folder in which the game stores its data. ReadFile
 * goes straight to the system calls, while WriteFile hands its bytes to a NewFile under one lock
 * shared by all callers. The folder is worked out on first use and stays until SetPersistentFolder
 * replaces it.
 */
#include "engine/core/files.h"
#include "engine/core/new_file.h"
#include <cerrno>
#include <fcntl.h>
#include <mutex>
#include <sys/stat.h>
#include <unistd.h>

namespace ember {
namespace {

Path DefaultFolder() {
  // An empty variable counts as unset, hence the look at its first character.
  if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return Path(data) / "embershore";
  if (const char* home = std::getenv("HOME"); home && *home) return Path(home) / ".local/share/embershore";
  return "saved";
}
Path& Folder() {
  static Path folder = DefaultFolder();
  return folder;
}

} // namespace

Path PersistentFolder() { return Folder(); }
void SetPersistentFolder(Path folder) { Folder() = std::move(folder); }

std::optional<std::string> ReadFile(const Path& file) {
  const int opened = ::open(file.c_str(), O_RDONLY | O_CLOEXEC);
  if (opened < 0) return std::nullopt;
  struct stat about {};
  const size_t expected = ::fstat(opened, &about) == 0 ? size_t(about.st_size) : 0;
  std::string bytes;
  ssize_t read = 0;
  do {
    const size_t before = bytes.size();
    // A file of 10000 bytes gets a buffer of 10000, then one of 14096 whose read returns 0; the
    // resize below cuts it back to 10000.
    bytes.resize(before < expected ? expected : before + 4096); // it may be longer, or not know its size
    do read = ::read(opened, bytes.data() + before, bytes.size() - before);
    while (read < 0 && errno == EINTR);
    bytes.resize(before + size_t(std::max<ssize_t>(read, 0)));
  } while (read > 0);
  ::close(opened);
  if (read < 0) return std::nullopt;
  return bytes;
}

bool WriteFile(const Path& file, std::string_view bytes) {
  static std::mutex writing;
  std::lock_guard lock(writing);
  NewFile made(file);
  made.Write(bytes);
  return made.Finish();
}

} // namespace ember
