// The work on a building, or on its next level.
#pragma once
#include "game/buildings/building_base.h"

namespace Orbek {

// How much of it is done, 0 to 1.
inline float WorkDone(const BuildingBase& building) {
  return float(building.m_CurrEndurance()) / float(std::max(1, building.m_CreatEndurance()));
}
inline bool NobodyBuilds(const BuildingBase& building) {
  return building._MonkeyGarr.empty() && building._MonkeyHelp.empty() && building.m_NpcHelp.empty();
}
// The line that says so, and who would come.
void ShowIfNobodyBuilds(SceneObject& line, const BuildingBase& building);

} // namespace Orbek
