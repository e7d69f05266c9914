#include "game/production/wild_yield.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/put_building.h"
#include "game/map/wm_mgr.h"
#include "game/production/production_build_info.h"
#include "game/state/day_clock.h"
#include <limits>

namespace Orbek {

float WildYield(int resource) {
  const int kind = PZBMainRes_DataGetter::GetDataByID(resource).type;
  if (kind <= 0 || kind > GrowsUpTo) return std::numeric_limits<float>::infinity();
  // It stands there for a while until somebody comes again: longer, the farther the light reaches.
  const auto& lighthouse = BuildingMgr::Ins().m_LightHouseBuild;
  const float waits = 4 * float(lighthouse ? lighthouse->g_BuildLevel() - 1 : 0);
  float once = 0, again = 0, grown = 0, nodes = 0, mayGrow = 0;
  for (const auto& node : WMMgr::Ins().Of(WildMinesType(kind))) {
    if (!node || !node->Object().Active()) continue;
    const float holds = node->Holds(resource);
    if (!node->isRepetition) {
      once += holds;
      continue;
    }
    again += holds;
    grown += holds * 60 / (node->CD() + waits);
    mayGrow = float(node->MayGrow());
    ++nodes;
  }
  const float day = DayClock::Minutes();
  // By day and by night only so many grow back; by night each does so once, since nobody comes.
  const float most = nodes > 0 ? again / nodes * (mayGrow + std::min(nodes, mayGrow)) / day : 0;
  return once / day + std::min(grown * ProductionBuildInfo::Awake, most);
}

} // namespace Orbek
