#include "game/villagers/build_pos.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_base.h"

namespace Orbek {

std::optional<PlotPos> BuildPos::Of(BuildingBase& building) {
  SceneObject* doors = building.m_BuildInfoBase ? building.m_BuildInfoBase->Object().Child("WorkerPos") : nullptr;
  if (!doors || doors->ChildCount() == 0) return {};
  const SceneObject& level = *doors->Child(std::clamp(building.g_BuildLevel(), 1, doors->ChildCount()) - 1);
  const auto at = [&](const char* name) {
    const SceneObject* place = level.Child(name);
    return place ? place->transform.Position() : building.Where().Position();
  };
  PlotPos found{at("enter_pos"), at("start_pos"), at("end_pos"), {}};
  if (const SceneObject* line = level.Child("lineUp"))
    for (const auto& place : line->Children()) found.lineUp.push_back(place->transform.Position());
  return found;
}

} // namespace Orbek
