// The meshes that models share, by name and paint.
#pragma once
#include "engine/core/world.h"
#include "engine/render/mesh.h"

namespace ember {

class Meshes : public System {
public:
  static constexpr std::array<Step, 0> Steps{};
  void OnStep(Step) override {}

  // From the archive "models" unless the name has one of its own. Null for an unknown one, with a line in the log.
  // The paint exchanges colours by name.
  std::shared_ptr<const Mesh> Get(const std::string& name, const OrderedMap<std::string, std::string>& paint = {});
  // For meshes that code makes.
  void Put(const std::string& name, std::shared_ptr<const Mesh> mesh) { known_[name] = std::move(mesh); }

private:
  std::unordered_map<std::string, std::shared_ptr<const Mesh>> known_;
};

} // namespace ember
