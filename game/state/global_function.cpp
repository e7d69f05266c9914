#include "game/state/global_function.h"
#include "engine/core/format.h"
#include "engine/core/log.h"
#include "engine/core/rounding.h"
#include "engine/core/timers.h"
#include "game/framework/tips.h"
#include "game/framework/ui_mgr.h"
#include "game/state/game_mgr.h"
#include "game/state/player_data_mgr.h"

namespace Orbek {

void GlobalFunction::Init() {
  Object().Survive();
  Every(*this, 60, 60, [] { ++PlayerDataMgr::data->sendTime; });
}

int GlobalFunction::GetProp(int resource) { return GameMgr::ResNum(resource); }
void GlobalFunction::UpDataRes(int resource) { GameMgr::mBasicItems_total.Set(resource, GetWareHouseResNum(resource)); }

bool GlobalFunction::AddProp(int resource, int num, bool beyondCapacity) {
  if (!PropisFromWareHouse(resource)) {
    GameMgr::AddRes_Id_Num(resource, num);
    return true;
  }
  const auto stores = GetAllWareHouse(resource);
  for (ISaveResBuildable* store : stores) {
    // A store may hold more than it should, from a gift: that isn't taken away again.
    const int fits = std::min(num, std::max(0, store->g_MaxSaveNum() - store->g_CurrSaveNum()));
    if (fits <= 0) continue;
    store->AddMaterial(resource, fits);
    num -= fits;
  }
  if (num <= 0) return false;
  if (!beyondCapacity) {
    LogError(Format("Drelk---加仓库内的道具，因仓库容量不够，舍弃部分:{0}", num));
    return false;
  }
  if (stores.empty()) LogError(Format("Drelk---加仓库内的道具，因没有这个仓库，全部舍弃:{0}", num));
  else stores.front()->AddMaterial(resource, num);
  return true;
}

bool GlobalFunction::AddProp(const OrderedMap<int, int>& resources) {
  bool all = true;
  for (auto& [resource, num] : resources) all = AddProp(resource, num) && all;
  return all;
}

bool GlobalFunction::UseProp(int resource, int num, bool use) {
  if (!PropisFromWareHouse(resource)) return GameMgr::UseRes_Id_Num(resource, num, use);
  if (num <= 0) return true;
  const int held = GetWareHouseResNum(resource);
  if (held < num || !use) return held >= num;
  const auto stores = GetAllWareHouse(resource);
  for (ISaveResBuildable* store : stores) {
    const int taken = std::min(num, store->g_CurrSaveNum());
    if (taken > 0) store->UseMaterial(taken);
    num -= taken;
    if (num == 0) return true;
  }
  LogError("Drelk---消耗仓库材料出现未知问题");
  return false;
}

bool GlobalFunction::UseProp(const OrderedMap<int, int>& resources, bool use) {
  bool enough = true;
  for (auto& [resource, num] : resources) enough = UseProp(resource, num, false) && enough;
  if (enough && use)
    for (auto& [resource, num] : resources) UseProp(resource, num, true);
  return enough;
}
bool GlobalFunction::UseProp(const OrderedMap<int, float>& resources, bool use) {
  OrderedMap<int, int> whole;
  for (auto& [resource, num] : resources) whole.Set(resource, Truncate(num));
  return UseProp(whole, use);
}
bool GlobalFunction::UseRes_Id_Num(const std::vector<int>& pairs, bool use) {
  OrderedMap<int, int> sums; // a resource may be named twice
  for (size_t i = 0; i + 1 < pairs.size(); i += 2) sums[pairs[i]] += pairs[i + 1];
  return UseProp(sums, use);
}

ISaveResBuildable* GlobalFunction::GetCanGetWareHouse(int resource, int num, vec3 near) {
  auto& stores = GetAllWareHouse(resource);
  Stores::SortByDistance(stores, near);
  for (ISaveResBuildable* store : stores)
    if (store->g_CurrSaveNum() >= num && !store->IsFire()) return store;
  return nullptr;
}
ISaveResBuildable* GlobalFunction::GetCanGetWareHouse(int resource, vec3 near) {
  auto& stores = GetAllWareHouse(resource);
  Stores::SortByDistance(stores, near);
  ISaveResBuildable* fullest = nullptr;
  for (ISaveResBuildable* store : stores)
    if (!store->IsFire() && store->g_CurrSaveNum() > (fullest ? fullest->g_CurrSaveNum() : 0)) fullest = store;
  return fullest;
}

bool GlobalFunction::UseHonor(int prosperity) { return GMData::Data()._UIMainData.prosperity >= prosperity; }

void GlobalFunction::ShowGameTip(const std::string& text) { UIMgr::Ins().ShowUI<UITips>({.showTxt = text}); }
void GlobalFunction::ShowGameRedTip(const std::string& text) {
  UIMgr::Ins().ShowUI<UITips>({.showTxt = text, .m_isOpeTip = true});
}
void GlobalFunction::ShowGameHonorTip() { UIMgr::Ins().ShowUI<UITips>({.m_isHonorTip = true}); }

} // namespace Orbek
