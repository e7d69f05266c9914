/*
 * Lets a standing building be moved by dragging a copy of its model, while the building itself
 * stays put. SetData gives up its cells, and both ways out take them again with RecoverGrid:
 * AffirmMovePos at the new place, CancleContral at the old one. In between, OnFrame follows the
 * finger, shows the cells and tints the copy by whether it fits.
 */
#include "game/buildings/move_build_contral.h"
#include "engine/physics/physics.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/map/grid_map_mgr.h"
#include "game/start/game_entry.h"

namespace Orbek {
COMPONENT(MoveBuildContral)

void MoveBuildContral::SetData(BuildingBase& building) {
  m_BuildingBase = &building;
  building.m_BuildGridSelectControl().CancleOccupyCurrGrid();
  Where().SetPosition(building.Where().Position());

  SceneObject& ghost = building.m_BuildInfoBase->m_BuildModelParent->Copy(&Object());
  ghost.transform.Reset();
  // Has to follow Reset, which would undo the small lift.
  ghost.transform.SetLocalPosition({0, 0.1f, 0});
  ghost_ = &ghost;
  for (const auto& part : building.m_BuildInfoBase->Object().Children())
    if (part->name.find("Radius") != std::string::npos) part->Copy(&Object()).SetActive(true);

  // GroundDrag catches this object by its own collider, so it gets the building's shape. The
  // building must have one.
  const Collider* own = building.Get<Collider>();
  Collider& box = Object().GetOrAdd<Collider>();
  box.center = own->center;
  box.size = own->size;
}

bool MoveBuildContral::g_CurrPosCanCreat() const { return m_BuildingBase && m_BuildingBase->m_CurrPosCanCreat(); }

void MoveBuildContral::OnFrame() {
  if (!m_BuildingBase) return CancleContral(); // demolished meanwhile
  drag_.Follow(*this, [this](vec3 point) { SetMovePos(point); });
  m_BuildingBase->ShowCells(Where().Position());
  // The tint starts anew only when the answer changes, so that Step can carry it on in the frames
  // between.
  if (const GameEntry* entry = GameEntry::Present(); entry && fits_ != g_CurrPosCanCreat()) {
    fits_ = g_CurrPosCanCreat();
    tint_.Start(*ghost_, *fits_ ? entry->m_MoveBuildMatColor : TintPulse::NoPlace);
  }
  tint_.Step(InWorld().clock.Delta());
}

void MoveBuildContral::SetMovePos(vec3 _MovePos) { m_BuildingBase->Snap(Where(), _MovePos); }

bool MoveBuildContral::AffirmMovePos() {
  // A refusal leaves the drag and the move as they are, so another place can be tried.
  if (!g_CurrPosCanCreat()) return false;
  drag_.End();
  // Taken before the building moves, because MoveBuildComplete is given the shift and not the new
  // place.
  const vec3 before = m_BuildingBase->Where().Position();
  m_BuildingBase->Where().SetPosition(Where().Position());
  m_BuildingBase->RecoverGrid();
  BuildingMgr::Ins().MoveBuildComplete(m_BuildingBase->Where().Position() - before);
  return true;
}

void MoveBuildContral::CancleContral() {
  drag_.End();
  if (m_BuildingBase) m_BuildingBase->RecoverGrid();
  BuildingMgr::Ins().CancleMoveBuild();
}

} // namespace Orbek
