/*
 * Components that take their object away, by a countdown in game time or as soon as it starts; all
 * but the pooled and collider ones switch it inactive.
 */
#include "game/framework/auto_hide.h"
#include "engine/physics/physics.h"
#include "game/framework/pool_mgr.h"

namespace Orbek {
COMPONENT(AutoDespawn)
COMPONENT(AutoHide)
COMPONENT(AutoHide_Alpha)
COMPONENT(CloseSelf)
COMPONENT(GameStarHide)
COMPONENT(HideCollider)

void AutoDespawn::OnEnable() { PoolMgr::Ins().Despawn(&Object(), DespawnTime); }

void AutoHide::OnShow() {
  left_ = hideTime;
  Object().SetActive(true);
}
void AutoHide::OnHide() {
  left_ = 0;
  Object().SetActive(false);
}
void AutoHide::OnFrame() {
  left_ -= InWorld().clock.Delta();
  // `left_` begins at 0, so an object that is active without OnShow goes in its first frame.
  if (left_ <= 0) Object().SetActive(false);
}

void AutoHide_Alpha::OnShow() {
  // OnHide sets `left_` to 0, which lets the next call through.
  if (left_ > 0) return;
  Object().GetOrAdd<Group>().opacity = 1;
  AutoHide::OnShow();
}

void CloseSelf::OnStart() {
  if (close) close->clicked.Listen(*this, [this] { Object().SetActive(false); });
}
void CloseSelf::OnFrame() {
  timer_ += InWorld().clock.Delta();
  if (timer_ < CloseTime) return;
  // Back to the initial 1, so the next showing lasts as long.
  timer_ = 1;
  Object().SetActive(false);
}

void GameStarHide::OnStart() { Object().SetActive(false); }
void HideCollider::OnCreate() {
  if (auto* collider = Get<Collider>()) collider->SetEnabled(false);
}

} // namespace Orbek
