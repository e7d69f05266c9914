/*
 * Runs workshops whose workers need a load in hand before a batch. Begin either consumes the load
 * counted in the place or sends the worker off through Crew::Fetch, and is asked again once he is
 * back at his place. The way to the stores therefore enters both PerMinute and SongAdds.
 */
#include "game/production/converter.h"
#include "engine/core/rounding.h"
#include "game/buildings/building_base.h"
#include "game/state/game_mgr.h"
#include "game/state/global_function.h"
#include "game/state/stores.h"
#include "game/tables/constants.h"
#include "game/villagers/ai_attribute.h"
#include <cmath>
#include <limits>

namespace Orbek {
COMPONENT(SmeltingPlantBuildInfo)
COMPONENT(SwaWoodBuildInfo)

float SmeltBuildInfo::ToStores() const {
  constexpr float Usual = 15, Around = 1.35f; // without a store yet; the way leads round other buildings
  const PlotWorkPosParm& places = Get<Crew>()->GetWorkPos();
  if (!places.resourcePos || !places.enterHousePos) return Usual;
  const vec3 out = places.resourcePos->transform.Position(); // there the figure ends, and the villager goes on
  // Stays infinite when no store takes this material, and the usual time is used then.
  float nearest = std::numeric_limits<float>::infinity();
  for (const ISaveResBuildable* store : Stores::Of(m_NeedMatID()))
    nearest = std::min(nearest, glm::distance(store->Position(), out));
  if (!std::isfinite(nearest)) return Usual;
  const float inside = glm::distance(places.enterHousePos->transform.Position(), out) / WorkerBase::Steps;
  const float outside = nearest * Around / (AIAttribute::PZBData().moveSpeed * AIAttribute::Sandals());
  // carrySpeed is added as seconds, once each way: 2 inside, 9 outside and 1 for it make 24.
  return 2 * (inside + outside + Const_DataGetter::Data().carrySpeed);
}

// What a full load brings beyond one batch is lost.
bool SmeltBuildInfo::Begin(Crew::Hand& hand, WorkPlace& place) {
  const int need = Truncate(g_NeedNum());
  if (place.taken >= need) {
    place.taken = 0;
    return true;
  }
  // Returns false even when he is sent: the batch begins on a later try, when taken covers the
  // need.
  if (!g_StockIsFull() && GlobalFunction::UseProp(m_NeedMatID(), need, false))
    Get<Crew>()->Fetch(hand, m_NeedMatID(), need);
  return false;
}

float SmeltBuildInfo::PerMinute(int workers) const {
  const float seconds = m_DataLvInfo() ? g_CurrCreatTime() + ToStores() : 0;
  // 2 pieces, 3 workers and 40 seconds with the way give 9 a minute.
  return seconds > 0 ? HarvestResNum() * float(workers) * 60 / seconds : 0;
}

float SmeltBuildInfo::SongAdds(const WorkSong& song) const {
  const float work = g_CurrCreatTime(), way = ToStores();
  // Old time over new time: 30 of work and 10 of way, with work twice as fast, give 40 / 25 = 1.6,
  // not 2.
  return song.harvest * (work + way) / (work / song.speed + way / song.feet);
}

float SmeltingPlantBuildInfo::HarvestResNum() const {
  return Round2(1 + GameMgr::GetTyBuff(TyType::IronAddNum) + Card()) * float(m_DataLvInfo()->CreatNum);
}
float SwaWoodBuildInfo::HarvestResNum() const {
  return Round2(1 + GameMgr::GetTyBuff(TyType::ProcessUP) + Card()) * float(m_DataLvInfo()->CreatNum);
}
float SwaWoodBuildInfo::g_CurrCreatTime() const { return m_DataLvInfo()->CostTime * (1 + Frost(0)); }

} // namespace Orbek
