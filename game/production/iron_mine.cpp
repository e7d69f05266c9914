#include "game/production/iron_mine.h"
#include "engine/core/rounding.h"
#include "engine/core/timers.h"
#include "game/buildings/building_mgr.h"
#include "game/map/obstacles.h"
#include "game/state/game_mgr.h"

namespace Orbek {
COMPONENT(IronBuildInfo)

float IronBuildInfo::HarvestResNum() const {
  return Round2(1 + GameMgr::GetTyBuff(TyType::IronUP) + Card()) * float(m_DataLvInfo()->CreatNum);
}

void IronBuildInfo::Cover(bool cover) {
  if (m_OccupyIron) m_OccupyIron->Object().SetActive(true);
  m_OccupyIron = nullptr;
  if (!cover) return;
  float nearest = std::numeric_limits<float>::infinity();
  for (const auto& iron : BuildingMgr::Ins().m_MapIrons) {
    const float away = iron ? glm::distance(iron->Where().Position(), Where().Position()) : nearest;
    if (away < nearest) nearest = away, m_OccupyIron = iron;
  }
  if (m_OccupyIron) m_OccupyIron->Object().SetActive(false);
}

void IronBuildInfo::OnCreatSave() {
  WorkshopBuildInfo::OnCreatSave();
  After(*this, 0.1, [this] { Cover(!g_IsDestory); }); // the map's deposits are known by then
}
void IronBuildInfo::OnCompleteMoveBuild() {
  WorkshopBuildInfo::OnCompleteMoveBuild();
  Cover(true);
}
void IronBuildInfo::OnDestory() {
  Cover(false);
  WorkshopBuildInfo::OnDestory();
}

} // namespace Orbek
