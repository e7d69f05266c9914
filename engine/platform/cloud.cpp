#include "engine/platform/cloud.h"
#include "engine/core/log.h"

namespace ember {

// It answers at once, so that simulated time needs no patience.

Task<CloudSave> Cloud::Find(std::string key) {
  std::error_code error;
  if (!reachable) co_return CloudSave::Unknown;
  const bool present = std::filesystem::exists(Place(key), error);
  co_return error ? CloudSave::Unknown : present ? CloudSave::Present : CloudSave::None;
}

Task<bool> Cloud::Download(std::string key, Path to) {
  const auto bytes = reachable ? ReadFile(Place(key)) : std::nullopt;
  if (!bytes) LogError("The cloud doesn't give " + key + ".");
  co_return bytes&& WriteFile(to, *bytes);
}

Task<bool> Cloud::Upload(std::string key, Path from) {
  const auto bytes = reachable ? ReadFile(from) : std::nullopt;
  if (!bytes) LogError("The cloud doesn't take " + key + ".");
  co_return bytes&& WriteFile(Place(key), *bytes);
}

Path Cloud::Place(const std::string& key) const { return folder / Path(key).filename(); }

} // namespace ember
