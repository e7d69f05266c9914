// Saved games in the player's cloud. On a desk a folder stands in for it.
#pragma once
#include "engine/core/files.h"
#include "engine/core/task.h"

namespace ember {

// Not being able to ask is no proof that there is nothing: a new game would overwrite the player's progress.
enum class CloudSave { None, Present, Unknown };

class Cloud : public System {
public:
  static constexpr std::array<Step, 0> Steps = {};
  void OnStep(Step) override {}

  Task<CloudSave> Find(std::string key);
  // Replaces the local file in one step; false leaves it as it was.
  Task<bool> Download(std::string key, Path to);
  // Sends what the file holds when its turn comes.
  Task<bool> Upload(std::string key, Path from);

  bool reachable = true; // for tests and developers
  Path folder = PersistentFolder() / "cloud";

private:
  Path Place(const std::string& key) const;
};

} // namespace ember
