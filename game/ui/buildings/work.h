// The work on a building, or on its next level.
#pragma once
#include "engine/ui/image.h"
#include "game/buildings/building_base.h"

namespace Orbek {

// How much of it is done, 0 to 1.
inline float WorkDone(const BuildingBase& building) {
  return float(building.m_CurrEndurance()) / float(std::max(1, building.m_CreatEndurance()));
}
// Moves the bar there, or puts it there at once.
void ShowWork(Component& owner, Image& bar, const BuildingBase& building, float seconds = 0);
// "2/4": who builds or is on his way, and how many can.
std::string Builders(const BuildingBase& building);
// Whoever has his work in it doesn't build, as a rule.
bool NobodyBuilds(const BuildingBase& building);
// The line that says so, and who would come.
void ShowIfNobodyBuilds(SceneObject& line, const BuildingBase& building);

} // namespace Orbek
