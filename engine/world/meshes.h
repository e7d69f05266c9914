// The meshes that models share, by name and paint.
#pragma once
#include "engine/core/world.h"
#include "engine/render/mesh.h"

namespace ember {

// Colours exchanged by name, on a part and all below it, or on the whole for -1.
struct Coat {
  int part = -1;
  OrderedMap<std::string, std::string> paint;
};

class Meshes : public System {
public:
  static constexpr std::array<Step, 0> Steps{};
  void OnStep(Step) override {}

  // From the archive "models" unless the name has one of its own. Null for an unknown one, with a line in the log.
  std::shared_ptr<const Mesh> Get(const std::string& name, const std::vector<Coat>& coats = {});
  // For meshes that code makes.
  void Put(const std::string& name, std::shared_ptr<const Mesh> mesh) { known_[name] = std::move(mesh); }

private:
  std::unordered_map<std::string, std::shared_ptr<const Mesh>> known_;
};

} // namespace ember
