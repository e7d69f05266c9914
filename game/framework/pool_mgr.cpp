#include "game/framework/pool_mgr.h"
#include "engine/core/log.h"

namespace Orbek {

SceneObject* PoolMgr::Spwan(const std::string& name, SceneObject* parent, vec3 pos, quat rot) {
  SceneObject* object = Use<Pool>().Spawn(name, parent, pos, rot);
  if (!object) LogError("找不到对应的资源：" + name);
  return object;
}

} // namespace Orbek
