#include "game/ui/raid/range_ring.h"
#include "engine/world/model.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/move_build_contral.h"
#include "game/combat/defense_tower.h"
#include "game/combat/soldier_camp_build.h"
#include "game/framework/pool_mgr.h"

namespace Orbek {
COMPONENT(RangeRing)
COMPONENT(PlacingRange)

void RangeMark::Lie(const BuildingBase* round) { Lie(round, round ? round->Where().Position() : vec3(0)); }
void RangeMark::Lie(const BuildingBase* round, vec3 at) {
  const BuildInfoBase* behaviour = round ? round->m_BuildInfoBase.get() : nullptr;
  const auto* tower = behaviour ? behaviour->Get<DefenseTower>() : nullptr;
  const auto* camp = behaviour ? behaviour->Get<SoldierCamp_build>() : nullptr;
  auto* pool = PoolMgr::InsIfAny();
  if (!pool) return;
  if (!tower && !camp) return pool->Despawn(std::exchange(ring_, nullptr).get());
  if (!ring_) ring_ = pool->Spwan("Radius");
  if (!ring_) return;
  const float radius = tower ? tower->radius() : camp->radius();
  ring_->Get<Model>()->OwnMaterial().Set("BoundWidth", 0.02f);
  ring_->transform.SetPosition(at);
  ring_->transform.SetLocalScale({radius, 1, radius});
}

void PlacingRange::OnFrame() {
  const auto* all = BuildingMgr::InsIfAny();
  if (!all || !all->g_IsSelectPattern()) return mark_.Lie(nullptr);
  if (const auto& moves = all->m_MoveBuildContral)
    return mark_.Lie(moves->g_BuildingBase().get(), moves->Where().Position());
  const auto& placed = all->m_CurrOperation;
  mark_.Lie(placed && !placed->m_BuildSave ? placed.get() : nullptr);
}

} // namespace Orbek
