#pragma once
#include <csignal>
#include <sys/resource.h>

namespace ember {

// While it lives, no file of this process can grow beyond so many bytes.
class FullDisk {
public:
  explicit FullDisk(rlim_t room) : ignored_(std::signal(SIGXFSZ, SIG_IGN)) {
    getrlimit(RLIMIT_FSIZE, &before_);
    const rlimit full{room, before_.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
  }
  ~FullDisk() {
    setrlimit(RLIMIT_FSIZE, &before_);
    std::signal(SIGXFSZ, ignored_);
  }

private:
  rlimit before_{};
  void (*ignored_)(int);
};

} // namespace ember
