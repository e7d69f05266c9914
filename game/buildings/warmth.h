// How far a bonfire's warmth reaches.
#pragma once
#include "game/buildings/building_base.h"

namespace Orbek {

// Also one that has gone out: it only needs coal.
inline bool Warms(const BuildingBase& bonfire, vec3 place) {
  return bonfire.m_BuildComplete() && bonfire.g_DataLvInfo() &&
         glm::distance(bonfire.Where().Position(), place) <= float(bonfire.g_DataLvInfo()->SafetyDistance);
}

} // namespace Orbek
