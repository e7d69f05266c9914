#include "engine/world/meshes.h"
#include "engine/content/content.h"

namespace ember {

std::shared_ptr<const Mesh> Meshes::Get(const std::string& name, const std::vector<Coat>& coats) {
  std::string key = name;
  for (const Coat& coat : coats)
    for (auto& [color, with] : coat.paint) key += "|" + std::to_string(coat.part) + color + "=" + with;
  if (const auto found = known_.find(key); found != known_.end()) return found->second;
  std::shared_ptr<const Mesh> mesh;
  if (key != name) {
    if (const auto plain = Get(name)) {
      auto painted = std::make_shared<Mesh>(*plain);
      for (const Coat& coat : coats) painted->Paint(coat.paint, coat.part);
      mesh = std::move(painted);
    }
  } else if (const auto bytes = Use<Content>().Read((name.find('/') == name.npos ? "models/" : "") + name + ".mesh")) {
    mesh = Mesh::Unpack(*bytes);
    if (!mesh) LogError("The model " + name + " is damaged.");
  }
  return known_[key] = mesh;
}

} // namespace ember
