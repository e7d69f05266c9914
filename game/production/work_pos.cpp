#include "game/production/work_pos.h"
#include "engine/core/log.h"

namespace Orbek {

PlotWorkPosParm PlotWorkPosParm::Read(const SceneObject& building, int level) {
  PlotWorkPosParm all;
  const SceneObject* levels = building.Child("WorkerPos");
  if (!levels || levels->ChildCount() == 0) return LogError("该建筑找不到WorkerPos预制体：" + building.name), all;
  const SceneObject& at = *levels->Child(std::clamp(level, 1, levels->ChildCount()) - 1);
  const auto points = [&](std::string_view marker) {
    std::vector<vec3> places;
    if (const SceneObject* parent = at.Child(marker))
      for (const auto& child : parent->Children()) places.push_back(child->transform.Position());
    return places;
  };
  all.enterHousePos = at.Child("EnterHousePos");
  all.resourcePos = at.Child("ResourcePos");
  all.plotPos = points("PlotPos");
  all.workInPos = points("Road/WorkIn");
  all.workOutPos = points("Road/WorkOut");
  all.plantPos = points("PlantPos");
  all.stand = points("WorkerStandPos");
  const SceneObject* first = at.Child("WokerStandOffset"); // of the first plot; the others lie alike
  if (all.stand.empty() && first)
    for (vec3 plot : all.plotPos) all.stand.push_back(plot - all.plotPos[0] + first->transform.Position());
  return all;
}

} // namespace Orbek
