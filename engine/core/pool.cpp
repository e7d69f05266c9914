/*
 * Builds a new object from a named template at each spawn and keeps a weak record of it under its
 * address. The return calls act only on objects found in that record, and take them out of it
 * before ending them.
 */
#include "engine/core/pool.h"
#include "engine/core/log.h"
#include "engine/core/read_fields.h"
#include "engine/core/timed.h"
#include "engine/core/timers.h"

namespace ember {

std::shared_ptr<const Node> Pool::Template(const std::string& name) {
  // A name that the source doesn't know stays as a null entry, so the next call asks again.
  auto& known = templates_[name];
  if (!known && source) known = source(name);
  if (!known) LogError("There is no template \"" + name + "\".");
  return known;
}

// NaN marks a missing position, so the object keeps the placement its template gave it.
SceneObject* Pool::Spawn(const std::string& name, SceneObject* parent) { return Spawn(name, parent, vec3(NAN)); }

SceneObject* Pool::Spawn(const std::string& name, SceneObject* parent, vec3 position, quat rotation) {
  auto pattern = Template(name);
  if (!pattern) return nullptr;
  const Timed timed("things spawned");
  if (!parent) {
    if (!home_) home_ = &World::Get().Persistent().AddChild("Pool");
    parent = home_.get();
  }
  auto object = Build(World::Get(), *pattern, LogMistake);
  object->SetActive(true);
  if (!std::isnan(position.x)) { // in the world, before anything runs
    object->transform.SetLocalPosition(parent->transform.ToLocal(position));
    object->transform.SetLocalRotation(glm::inverse(parent->transform.Rotation()) * rotation);
  }
  const Ref<SceneObject> spawned = object.get();
  // Recorded before Adopt, whose callbacks may already return the object. It also overwrites what
  // an ended object left under a reused address.
  spawned_[object.get()] = spawned;
  parent->Adopt(std::move(object));
  return spawned.get(); // its own callbacks may have returned it
}

void Pool::Return(SceneObject* object) {
  auto found = spawned_.find(object);
  if (found == spawned_.end()) return;
  Ref<SceneObject> ours = found->second;
  // Taken out first, so a second Return from a callback during Destroy finds nothing.
  spawned_.erase(found);
  if (ours) ours->Destroy();
}

void Pool::ReturnAfter(SceneObject* object, double seconds, std::function<void()> then) {
  auto found = spawned_.find(object);
  if (found == spawned_.end()) return;
  // Holds the reference and not the address, where another object may live by then.
  After(*this, seconds, [this, ours = found->second, then = std::move(then)] {
    if (ours) Return(ours.get());
    if (then) then();
  });
}

void Pool::ReturnAll() {
  // Emptied before the loop, since callbacks during Destroy may spawn or return and so change the
  // map.
  const auto all = std::exchange(spawned_, {});
  for (auto& [address, object] : all)
    if (object) object->Destroy();
  templates_.clear();
}

} // namespace ember
