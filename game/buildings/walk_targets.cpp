// Where villagers, heroes and raiders walk to at a building.
#include "engine/core/random.h"
#include "game/buildings/building_base.h"

namespace Orbek {

vec3 BuildingBase::GetMinimumGrid(vec3 mPos) {
  if (!m_BuildComplete() || !ai_move_pos) return _GetMinimumGrid(mPos);
  const vec3 door = ai_move_pos->transform.Position();
  return _ai_move_pos = {door.x, 0.1f, door.z};
}

vec3 BuildingBase::_GetMinimumGrid(vec3 mPos) {
  vec3 nearest = Where().Position();
  float distance = std::numeric_limits<float>::infinity();
  for (auto& cell : g_CanMoveGrid()) {
    const float away = glm::distance(cell->m_GridPointPos, mPos);
    if (away < distance) distance = away, nearest = cell->m_GridPointPos;
  }
  return nearest;
}

vec3 BuildingBase::GetMinimumGrid_rand() {
  const MapGridList& rim = g_CanMoveGrid();
  return rim.empty() ? Where().Position() : ruleRandom.Pick(rim)->m_GridPointPos;
}

// A little beside the middle of a cell, towards the sea and the left.
vec3 BuildingBase::SPNpcMovePos() {
  if (g_CanMoveGrid().empty()) return Where().Position();
  const vec3 cell = GetMinimumGrid_rand();
  return cell + vec3(-ruleRandom.Float(0, 0.4f), 0, ruleRandom.Float(0, 0.4f));
}

vec3 BuildingBase::GetBuildGrid(vec3 mPos, AIBuild_Type aIBuild_Type) {
  const Villagers crew = aIBuild_Type == AIBuild_Type::garrison ? _MonkeyGarr : _MonkeyHelp();
  const MapGridList& rim = g_CanMoveGrid();
  if (crew.size() <= 1 || rim.empty()) return GetMinimumGrid(mPos);
  isMonkeyNum = (isMonkeyNum + 1) % int(rim.size());
  return rim[size_t(isMonkeyNum)]->m_GridPointPos;
}

} // namespace Orbek
