#include "game/buildings/next_level_order.h"
#include "game/buildings/building_base.h"
#include "game/state/global_function.h"

namespace Orbek {

Refusal MayUpgrade(const BuildingBase& building) {
  if (!building.m_IsFillEndurance()) return Refusal::Busy;
  if (building.g_isMaxLevel()) return Refusal::Top;
  if (!GlobalFunction::UseHonor(building.g_NextDataLvInfo()->HonorNum)) return Refusal::Fame;
  return GlobalFunction::UseProp(building.AllMats(), false) ? Refusal::None : Refusal::Goods;
}

Refusal OrderUpgrade(BuildingBase& building) {
  const Refusal refusal = MayUpgrade(building);
  if (refusal != Refusal::None) return refusal;
  GlobalFunction::UseProp(building.AllMats(), true);
  building.UpLevelBuild();
  return refusal;
}

} // namespace Orbek
