#include "engine/core/files.h"
#include "engine/core/log.h"
#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <mutex>
#include <sys/stat.h>
#include <unistd.h>

namespace ember {
namespace {

Path DefaultFolder() {
  if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return Path(data) / "embershore";
  if (const char* home = std::getenv("HOME"); home && *home) return Path(home) / ".local/share/embershore";
  return "saved";
}
Path& Folder() {
  static Path folder = DefaultFolder();
  return folder;
}

// Opens a new file beside this one, under a name that no other has.
int OpenBeside(const Path& file, Path& temporary) {
  for (int number = 0;; ++number) {
    temporary = file.string() + ".new" + std::to_string(number);
    const int opened = ::open(temporary.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0644);
    if (opened >= 0 || errno != EEXIST) return opened;
  }
}

// Writes everything, makes sure that it has reached the disk, and closes the file.
bool WriteAndClose(int opened, std::string_view bytes) {
  while (!bytes.empty()) {
    const ssize_t written = ::write(opened, bytes.data(), bytes.size());
    if (written < 0 && errno == EINTR) continue;
    if (written <= 0) break;
    bytes.remove_prefix(size_t(written));
  }
  const bool whole = bytes.empty() && ::fsync(opened) == 0;
  const int error = errno;
  const bool closed = ::close(opened) == 0;
  if (!whole) errno = error;
  return whole && closed;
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
  std::error_code ignored;
  if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path(), ignored);
  Path temporary;
  const int opened = OpenBeside(file, temporary);
  if (opened >= 0 && WriteAndClose(opened, bytes) && ::rename(temporary.c_str(), file.c_str()) == 0) return true;
  LogError("Can't write " + file.string() + ": " + std::strerror(errno));
  if (opened >= 0) ::unlink(temporary.c_str());
  return false;
}

} // namespace ember
