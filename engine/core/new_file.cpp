/*
 * Writes to a temporary file beside the real one and renames it over that at the end. The
 * constructor opens it, Write may follow many times, and Finish makes the change. The first error
 * stays in `error_` and turns later steps into nothing, so a caller may leave checking to Finish.
 */
#include "engine/core/new_file.h"
#include "engine/core/log.h"
#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <unistd.h>

namespace ember {

// Under a name that no other has.
NewFile::NewFile(Path file) : file_(std::move(file)) {
  // A folder that can't be made shows up in the open below, which gives the reason.
  std::error_code ignored;
  if (file_.has_parent_path()) std::filesystem::create_directories(file_.parent_path(), ignored);
  // O_EXCL refuses a name that exists, so two writers can't share one; EEXIST moves on to the next
  // number. In the first round errno is still stale, hence the test for 0.
  for (int number = 0; opened_ < 0 && (number == 0 || errno == EEXIST); ++number) {
    temporary_ = file_.string() + ".new" + std::to_string(number);
    opened_ = ::open(temporary_.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0644);
  }
  if (opened_ >= 0) return;
  error_ = errno;
  temporary_.clear();
}
NewFile::~NewFile() {
  if (opened_ >= 0) ::close(opened_);
  // Finish clears the name after the rename, so this removes just what was left unfinished.
  if (!temporary_.empty()) ::unlink(temporary_.c_str());
}

bool NewFile::Write(std::string_view bytes) {
  while (!bytes.empty() && !error_) {
    const ssize_t written = ::write(opened_, bytes.data(), bytes.size());
    // The system may take part of the bytes; the loop offers the rest again. An interrupted call
    // sets no error and is simply repeated, whereas 0 written must count as one or the loop could
    // run forever.
    if (written > 0) bytes.remove_prefix(size_t(written));
    else if (written == 0) error_ = ENOSPC;
    else if (errno != EINTR) error_ = errno;
  }
  return !error_;
}

// Only what has reached the disk may replace anything.
bool NewFile::Finish() {
  const auto note = [this](int result) {
    if (result != 0 && error_ == 0) error_ = errno;
  };
  if (opened_ >= 0) {
    note(::fsync(opened_));
    // close can also report a failed write. The exchange keeps the destructor from closing the
    // same number twice.
    note(::close(std::exchange(opened_, -1)));
  }
  if (error_ == 0) note(::rename(temporary_.c_str(), file_.c_str()));
  if (error_ == 0) return temporary_.clear(), true;
  LogError("Can't write " + file_.string() + ": " + std::strerror(error_));
  return false;
}

} // namespace ember
