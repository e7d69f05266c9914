#include "engine/platform/cloud.h"
#include "engine/core/log.h"
#include <mutex>

namespace ember {

// Questions are answered at once, so that simulated time needs no patience.

Task<CloudSave> Cloud::Find(std::string key) {
  std::error_code error;
  if (!reachable) co_return CloudSave::Unknown;
  const bool present = std::filesystem::exists(Place(key), error);
  co_return error ? CloudSave::Unknown : present ? CloudSave::Present : CloudSave::None;
}

Task<bool> Cloud::Download(std::string key, Path to) {
  if (const auto bytes = reachable ? ReadFile(Place(key)) : std::nullopt) co_return WriteFile(to, *bytes);
  LogError("The cloud doesn't give " + key + ".");
  co_return false;
}

// One after the other, so that none puts an older file over a newer one.
Task<bool> Cloud::Upload(std::string key, Path from) {
  const auto send = [from, to = Place(key)] {
    static std::mutex sending;
    std::lock_guard lock(sending);
    const auto bytes = ReadFile(from);
    return bytes && WriteFile(to, *bytes);
  };
  bool sent = false;
  if (reachable) sent = co_await InBackground(send);
  if (!sent) LogError("The cloud doesn't take " + key + ".");
  co_return sent;
}

Path Cloud::Place(const std::string& key) const { return folder / Path(key).filename(); }

} // namespace ember
