#include "tests/game/player/shortage.h"
#include "game/buildings/building_base.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/catche_table.h"
#include "game/buildings/put_building.h"
#include "game/framework/language_mgr.h"
#include "game/state/global_function.h"
#include "game/state/idea_order.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/constants.h"
#include "game/tables/resource_tables.h"
#include "game/tables/technology_tables.h"
#include "tests/game/player/player.h"
#include <cstdio>

namespace Orbek {
namespace {

// What could be ordered now, if only one had the goods.
std::vector<OrderedMap<int, int>> Offers() {
  std::vector<OrderedMap<int, int>> all;
  for (const auto& one : BuildingMgr::Ins().m_AllBuilds)
    if (const auto* next = CatcheTable::GetBuildLvData(one->g_BuildID(), one->g_BuildLevel() + 1);
        next && one->m_IsFillEndurance() && next->HonorNum <= GMData::Data()._UIMainData.prosperity)
      all.push_back(CostOf(one->g_BuildID(), one->g_BuildLevel() + 1));
  for (auto& [kind, most] : CatcheTable::GetUnlockBuild(BuildingMgr::Ins().m_BoatBuild->g_BuildLevel()))
    if (BuildingMgr::Ins().GetBuildNum(kind) < most) all.push_back(BuildingMgr::Ins().GetCreatMats(kind));
  const AppConst_Property& rule = Const_DataGetter::Data();
  if (BuildingMgr::Ins().GetBuildLv(rule.tyBuild, rule.tyBuildLevel))
    for (const auto& idea : PZBTey_DataGetter::GetArray())
      if (IdeaIsOpen(idea.ID)) all.push_back(IdeaPrice(idea.ID));
  return all;
}

int Dearest(int good) {
  int most = 1;
  for (auto& [kind, levels] : CatcheTable::m_BuildMainMats)
    for (auto& [level, price] : levels) most = std::max(most, CostOf(kind, level).Get(good));
  for (const auto& idea : PZBTeyLevel_DataGetter::GetArray())
    for (const auto& price : {idea.EXP, idea.goldExp})
      if (price.size() > 1 && price[0] == good) most = std::max(most, price[1]);
  return most;
}

} // namespace

OrderedMap<int, int> CostOf(int kind, int level) {
  OrderedMap<int, int> price = CatcheTable::GetBuildMainMats(kind, level);
  for (auto& [id, number] : CatcheTable::GetBuildMinorMats(kind, level)) price[id] += number;
  return price;
}

void Shortage::Look(double now) {
  if (!BuildingMgr::InsIfAny() || !BuildingMgr::Ins().m_BoatBuild || now < last_ + 1) return;
  played_ += std::min(now - last_, 5.0);
  last_ = now;
  if (std::exchange(chapter_, PlayerDataMgr::CurChapterID()) != PlayerDataMgr::CurChapterID()) goods_.clear();
  OrderedMap<int, int> cheapest;
  for (const auto& price : Offers())
    for (auto& [id, number] : price)
      if (number > 0) cheapest[id] = cheapest.Contains(id) ? std::min(cheapest[id], number) : number;
  for (auto& [id, number] : cheapest) {
    Good& good = goods_[id];
    const int has = GlobalFunction::GetProp(id);
    good.most = std::max(good.most, has);
    if (has >= number) good.since = -1;
    else if (good.since < 0) good.since = played_;
    if (good.since >= 0 && played_ - good.since > good.longest) good.longest = played_ - good.since, good.ended = now;
  }
}

void Shortage::Tell() const {
  for (auto& [id, good] : goods_)
    std::printf("   %s: missing for up to %s (until %s), at most %d in store, %.1f times the dearest price\n",
                LanguageMgr::GetNewTranstion(PZBMainRes_DataGetter::GetDataByID(id).name).c_str(),
                Clock(good.longest).c_str(), Clock(good.ended).c_str(), good.most, double(good.most) / Dearest(id));
}

float Built() {
  const auto& offered = CatcheTable::GetUnlockBuild(CatcheTable::BuildMaxLv(BuildingMgr::Ins().m_BoatBuild->g_BuildID()));
  int all = 0, stand = 0;
  for (auto& [kind, most] : offered) all += most * CatcheTable::BuildMaxLv(kind);
  for (const auto& one : BuildingMgr::Ins().m_AllBuilds)
    if (offered.Contains(one->g_BuildID())) stand += one->g_BuildLevel();
  return float(stand) / float(std::max(1, all));
}

} // namespace Orbek
