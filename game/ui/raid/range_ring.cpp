/*
 * Works out how far a building reaches and lays a pooled ring of that radius round it. A RangeMark
 * holds one ring at most, takes it when first needed and gives it back when there is nothing to
 * mark. PlacingRange chooses its building anew every frame, so the ring goes along with one that
 * is being moved.
 */
#include "game/ui/raid/range_ring.h"
#include "engine/world/ground.h"
#include "engine/world/model.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/move_build_contral.h"
#include "game/combat/defense_tower.h"
#include "game/combat/soldier_camp_build.h"
#include "game/framework/pool_mgr.h"
#include "game/production/bonfire.h"

namespace Orbek {
COMPONENT(RangeRing)
COMPONENT(PlacingRange)

float ReachOf(const BuildingBase& building) {
  const BuildInfoBase& behaviour = *building.m_BuildInfoBase;
  if (const auto* tower = behaviour.Get<DefenseTower>()) return tower->radius();
  if (const auto* camp = behaviour.Get<SoldierCamp_build>()) return camp->radius();
  return behaviour.Get<NewBonfire>() ? float(building.g_DataLvInfo()->SafetyDistance) : 0;
}

void RangeMark::Lie(const BuildingBase* round) { Lie(round, round ? round->Where().Position() : vec3(0)); }
void RangeMark::Lie(const BuildingBase* round, vec3 at) {
  const BuildInfoBase* behaviour = round ? round->m_BuildInfoBase.get() : nullptr;
  // A bonfire has a reach but gets no ring.
  const bool armed = behaviour && (behaviour->Get<DefenseTower>() || behaviour->Get<SoldierCamp_build>());
  auto* pool = PoolMgr::InsIfAny();
  if (!pool) return;
  // ring_ is emptied in the same step, so a later call can't hand the same ring back twice.
  if (!armed) return pool->Despawn(std::exchange(ring_, nullptr).get());
  if (!ring_) ring_ = pool->Spwan("Radius");
  if (!ring_) return;
  const float radius = ReachOf(*round);
  ring_->Get<Model>()->OwnMaterial().Set("BoundWidth", 0.03f);
  ring_->transform.SetPosition(at - vec3(0, GroundHeight(at.x, at.z), 0)); // a beach lies lower than the land round it
  ring_->transform.SetLocalScale({radius, 1, radius});
}

void PlacingRange::OnFrame() {
  const auto* all = BuildingMgr::InsIfAny();
  if (!all || !all->g_IsSelectPattern()) return mark_.Lie(nullptr);
  // The position comes from the move control, not from the building.
  if (const auto& moves = all->m_MoveBuildContral)
    return mark_.Lie(moves->g_BuildingBase().get(), moves->Where().Position());
  const auto& placed = all->m_CurrOperation;
  mark_.Lie(placed && !placed->m_BuildSave ? placed.get() : nullptr);
}

} // namespace Orbek
