/*
 * Reckons yield and time of a catch; FishingSpeed enlarges the yield, while Fishing shortens the
 * time.
 */
#include "game/production/fishing.h"
#include "engine/core/rounding.h"
#include "game/buildings/building_base.h"
#include "game/state/game_mgr.h"

namespace Orbek {
COMPONENT(FishBuildInfo)
namespace {
constexpr float Cast = 1.2f, PullIn = 1.6f; // seconds, as long as one sees them
}

float FishBuildInfo::HarvestResNum() const {
  return (1 + Card()) * Round2(1 + GameMgr::GetTyBuff(TyType::FishingSpeed)) * float(m_DataLvInfo()->CreatNum);
}
float FishBuildInfo::g_CurrCreatTime() const {
  return Round2(1 - GameMgr::GetTyBuff(TyType::Fishing)) * m_DataLvInfo()->CostTime;
}
// Waiting takes the rest: 20 seconds give 1.2, 17.2 and 1.6. The cycle must be longer than 2.8.
std::vector<float> FishBuildInfo::PhaseTimes() const { return {Cast, GetCurCDTime() - Cast - PullIn, PullIn}; }

} // namespace Orbek
