// Objects that come and go often: effects, arrows, floating texts, selection marks.
#pragma once
#include "engine/core/pool.h"
#include "game/framework/singleton.h"

namespace Orbek {

class PoolMgr : public Singleton<PoolMgr> {
public:
  void Init() { Object().Survive(); }
  // Null when there is no such template. Positions and rotations are in the world; without them an object comes where
  // its parent is.
  using Place = std::optional<vec3>;
  SceneObject* Spwan(const std::string& name, SceneObject* parent = nullptr, Place pos = {}, quat rot = NoRotation);
  SceneObject* Spawn(const std::string& name, SceneObject* parent, Place pos = {}) { return Spwan(name, parent, pos); }
  // The first T on the spawned object or below it. A template without one is a mistake: it is logged, and goes at once.
  template <class T> T* Spawn(const std::string& name, SceneObject* parent = nullptr, Place pos = {}) {
    SceneObject* object = Spwan(name, parent, pos);
    T* found = object ? object->GetBelow<T>(true) : nullptr;
    if (object && !found) Refuse(*object, ComponentTypeOf<T>().name);
    return found;
  }
  void Despawn(SceneObject* object) { Use<Pool>().Return(object); }
  void Despawn(SceneObject* object, float delayTime, std::function<void()> action = {}) {
    Use<Pool>().ReturnAfter(object, delayTime, std::move(action));
  }
  void DespawnAll() { Use<Pool>().ReturnAll(); }

private:
  void Refuse(SceneObject& object, std::string_view lacks);
};

} // namespace Orbek
