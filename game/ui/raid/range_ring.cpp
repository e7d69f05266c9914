#include "game/ui/raid/range_ring.h"
#include "engine/world/model.h"
#include "game/combat/defense_tower.h"
#include "game/combat/soldier_camp_build.h"
#include "game/framework/pool_mgr.h"

namespace Orbek {
COMPONENT(RangeRing)

void RangeRing::Show() {
  const BuildInfoBase& behaviour = *Building().m_BuildInfoBase;
  const auto* tower = behaviour.Get<DefenseTower>();
  const auto* camp = behaviour.Get<SoldierCamp_build>();
  const float radius = tower ? tower->radius() : camp ? camp->radius() : 0;
  if (!ring_) ring_ = PoolMgr::Ins().Spwan("Radius");
  if (!ring_) return;
  ring_->Get<Model>()->OwnMaterial().Set("BoundWidth", 0.02f);
  ring_->transform.SetPosition(Building().Where().Position());
  ring_->transform.SetLocalScale({radius, 1, radius});
}
void RangeRing::OnDisable() {
  if (auto* pool = PoolMgr::InsIfAny()) pool->Despawn(ring_.get());
}

} // namespace Orbek
