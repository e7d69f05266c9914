/*
 * Loads each mesh once and shares it, keeping one entry for each name and paint.
 */
#include "engine/world/meshes.h"
#include "engine/content/content.h"

namespace ember {

std::shared_ptr<const Mesh> Meshes::Get(const std::string& name, const OrderedMap<std::string, std::string>& paint) {
  std::string key = name;
  // For example "fox|fur=fur_gold"; without paint the key is the name.
  for (auto& [color, with] : paint) key += "|" + color + "=" + with;
  if (const auto found = known_.find(key); found != known_.end()) return found->second;
  std::shared_ptr<const Mesh> mesh;
  if (key != name) {
    if (const auto plain = Get(name)) {
      // The plain mesh is shared, so a copy is painted.
      auto painted = std::make_shared<Mesh>(*plain);
      painted->Paint(paint);
      mesh = std::move(painted);
    }
  } else if (const auto bytes = Use<Content>().Read((name.find('/') == name.npos ? "models/" : "") + name + ".mesh")) {
    mesh = Mesh::Unpack(*bytes);
    if (!mesh) LogError("The model " + name + " is damaged.");
  }
  // Null is kept too, so a failed name isn't read again.
  return known_[key] = mesh;
}

} // namespace ember
