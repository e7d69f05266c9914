/*
 * Flies a shot towards an aim that a subclass may renew each frame, and hands over to Arrive when
 * it gets there.
 */
#include "game/combat/missile.h"
#include "game/combat/monster_controller.h"
#include "game/framework/pool_mgr.h"

namespace Orbek {

void Missile::Launch(vec3 aim, float above, const std::string& trail) {
  begin_ = true;
  aim_ = aim;
  Where().LookAt(arrowType == ArrowType::Parabola ? aim + vec3(0, above, 0) : aim);
  if (trail.empty() || trail == "null") return;
  trailing_ = PoolMgr::Ins().Spwan(trail);
  if (trailing_) trailing_->SetParent(model ? *model : Object(), false);
}

void Missile::OnFrame() {
  if (!begin_) return;
  const float seconds = InWorld().clock.Delta(), step = speed * seconds;
  if (const auto aim = Aim()) aim_ = *aim;
  const vec3 way = aim_ - Where().Position();
  const float left = glm::length(way);
  // Within one step counts as there, or a fast shot would jump past: at speed 14, a frame of 0.05
  // s covers 0.7.
  if (left <= std::max(0.3f, step)) {
    // Before Arrive, so that Arrive can call FlyOn and keep it in the air.
    begin_ = false;
    return Arrive(aim_);
  }
  if (arrowType == ArrowType::Straight) Where().SetForward(way);
  else if (arrowType == ArrowType::Parabola) { // the nearer it comes, the harder it turns
    // At speed 14 this is 48; 12 units from the aim, a frame of 0.02 s turns it by 0.08 of the
    // way.
    const float turn = 20 + speed * (speed > 10 ? 2.f : 1.f);
    Where().SetRotation(Slerp(Where().Rotation(), LookRotation(way), turn / left * seconds));
  }
  Where().SetPosition(Where().Position() + Where().Forward() * step);
}

void Missile::End() {
  begin_ = false;
  auto& pool = PoolMgr::Ins();
  if (trailing_) {
    // Moved off the shot first, so that the trail can fade for a second after the shot is gone.
    MonsterController::Ins().SetEffParent(*trailing_);
    pool.Despawn(trailing_.get(), 1);
  }
  pool.Despawn(&Object());
}

} // namespace Orbek
