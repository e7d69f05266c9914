/*
 * Takes objects from the engine's pool by template name and logs a missing template; an object
 * lacking the wanted component is logged and returned at once.
 */
#include "game/framework/pool_mgr.h"
#include "engine/core/log.h"

namespace Orbek {

SceneObject* PoolMgr::Spwan(const std::string& name, SceneObject* parent, Place pos, quat rot) {
  Pool& pool = Use<Pool>();
  SceneObject* object = pos ? pool.Spawn(name, parent, *pos, rot) : pool.Spawn(name, parent);
  if (!object) LogError("找不到对应的资源：" + name);
  return object;
}

void PoolMgr::Refuse(SceneObject& object, std::string_view lacks) {
  LogError(object.name + " has no " + std::string(lacks));
  Despawn(&object);
}

} // namespace Orbek
