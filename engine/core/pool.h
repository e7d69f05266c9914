// Objects made from templates by name. A pool is a parsed template: every spawned object is new, and returning it ends
// it, so nothing of one life leaks into the next.
#pragma once
#include "engine/core/template.h"
#include "engine/core/world.h"

namespace ember {

class Pool : public System {
public:
  static constexpr std::array<Step, 0> Steps = {};
  void OnStep(Step) override {}

  // Where templates come from; null for unknown names.
  std::function<std::shared_ptr<const Node>(const std::string& name)> source;

  // An unknown name logs and gives none. Without parent the object hangs under one that survives scene changes.
  SceneObject* Spawn(const std::string& name, SceneObject* parent = nullptr);
  SceneObject* Spawn(const std::string& name, SceneObject* parent, vec3 position, quat rotation = NoRotation);
  // Objects that weren't spawned here, or were returned before, are left alone.
  void Return(SceneObject* object);
  // The return belongs to this life: another one isn't cut short when this one has ended earlier. `then` is called in
  // any case, after that time.
  void ReturnAfter(SceneObject* object, double seconds, std::function<void()> then = {});
  // Ends everything spawned and forgets the templates.
  void ReturnAll();

private:
  std::shared_ptr<const Node> Template(const std::string& name);
  std::unordered_map<std::string, std::shared_ptr<const Node>> templates_;
  std::unordered_map<SceneObject*, Ref<SceneObject>> spawned_;
  Ref<SceneObject> home_;
};

} // namespace ember
