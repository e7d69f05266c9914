// A folder that lasts as long as this object and serves as the persistent folder meanwhile: for tests and simulated
// runs.
#pragma once
#include "engine/core/files.h"
#include <cstdlib>

namespace ember {

struct TemporaryFolder {
  Path path, before = PersistentFolder();
  TemporaryFolder() {
    std::string name = std::filesystem::temp_directory_path() / "ember-test-XXXXXX";
    path = mkdtemp(name.data());
    SetPersistentFolder(path);
  }
  ~TemporaryFolder() {
    SetPersistentFolder(before);
    std::error_code ignored;
    std::filesystem::remove_all(path, ignored);
  }
  TemporaryFolder(const TemporaryFolder&) = delete;
};

} // namespace ember
