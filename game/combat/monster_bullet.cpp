#include "game/combat/monster_bullet.h"
#include "game/combat/monster_controller.h"
#include "game/framework/pool_mgr.h"

namespace Orbek {
COMPONENT(MonsterBullet)

void MonsterBullet::OnInit(const Blow& blow, const Monsters_PropertyBase& thrower) {
  blow_ = blow;
  hitEffName_ = thrower.hitEffName;
  const vec3 at = *Aim();
  Launch(at, 0.4f * glm::distance(Where().Position(), at), thrower.bulletTrail);
}

std::optional<vec3> MonsterBullet::Aim() const {
  if (!blow_.at.target) return {};
  return blow_.at.target->transform.Position() + vec3(0, blow_.at.Target_Ai ? 0.6f : 1.2f, 0);
}

void MonsterBullet::Arrive(vec3 at) {
  blow_.Land(Object());
  PoolMgr::Ins().Spwan(hitEffName_, MonsterController::Ins()._effParent.get(), at);
  End();
}

} // namespace Orbek
