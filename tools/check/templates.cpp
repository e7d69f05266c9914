// Builds every template as the game would, and asks each component what else it needs.
#include "engine/content/check.h"
#include "engine/core/template.h"
#include "engine/world/model.h"
#include "tools/check/check.h"

namespace ember::check {
namespace {

void AskComponents(const Node& node, SceneObject& object, Checker& checker) {
  for (auto& [key, value] : node.fields) {
    const ComponentType* type = FindComponentType(key == "rect" ? "Rect" : key);
    if (!type) continue;
    ContentCheck check([&, &value = value](const std::string& what) { checker.Error(value, what); });
    for (const auto& component : object.Components())
      if (&component->GetType() == type) component->Check(check);
  }
  if (const Node* children = node.Find("children"))
    for (size_t i = 0; i < children->items.size() && int(i) < object.ChildCount(); ++i)
      AskComponents(children->items[i], *object.Child(int(i)), checker);
}

void CheckTemplates(Checker& checker) {
  for (const auto& [address, node] : checker.Templates()) {
    const auto object =
        Build(World::Get(), *node, [&](const Node& where, const std::string& what) { checker.Error(where, what); });
    for (Model* model : object->GetAllBelow<Model>(true)) model->OnCreate(); // players look for clips there
    AskComponents(*node, *object, checker);
  }
}
CHECKS(CheckTemplates)

} // namespace
} // namespace ember::check
