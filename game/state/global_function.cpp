/*
 * Keeps count of what the settlement owns, whether it lies in stores, in the chapter's counters or
 * on the account. GetProp adds these up, while AddProp and UseProp turn to the stores first and
 * then to the counter. Count changes the counter and announces it; stores report their own changes
 * through UpDataRes. Heap gives the counter the face of a store, so that goods can be fetched from
 * the boat like from a building, and FillNewStore moves what has waited into the first store that
 * can take it.
 */
#include "game/state/global_function.h"
#include "engine/core/format.h"
#include "engine/core/log.h"
#include "engine/core/rounding.h"
#include "engine/core/timers.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/put_building.h"
#include "game/framework/game_event_system.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/static_value.h"

namespace Orbek {
namespace {

// Of what stores keep, this is only what waits for one.
int64_t& Counted(int resource) { return GMData::Data().mBasicItems_total[resource]; }

// This asks for a capacity, not for free space: a full store passes too, and AddProp needs one for
// what goes beyond capacity.
bool HasRoom(const ISaveResBuildable* store) { return store->g_MaxSaveNum() > 0; } // not while it is being built

bool moving_ = false; // goods only change their place

// Diamonds that ever came and went.
void CountDiamonds(int num) {
  PlayerData& data = *PlayerDataMgr::data;
  (num > 0 ? data.S_GetDiamNum : data.S_CostDiamNum) += std::abs(num);
  data.S_GetDiamSendNum = data.S_GetDiamNum / 100;
  data.S_CostDiamSendNum = data.S_CostDiamNum / 100;
}

void Count(int resource, int num) {
  if (resource == StaticValue::MapFragPropID) PlayerDataMgr::data->MapFrag += num;
  else Counted(resource) += num;
  if (resource == StaticValue::DiamPropID) CountDiamonds(num);
  GlobalFunction::UpDataRes(resource, num);
}

// What has come before its first store stood lies at the boat.
class Heap : public ISaveResBuildable {
public:
  explicit Heap(int resource) : resource_(resource) {}
  int g_CurrSaveNum() const override { return int(std::min<int64_t>(Counted(resource_), INT_MAX)); }
  int g_MaxSaveNum() const override { return 0; }
  void AddMaterial(int, int num) override { Count(resource_, num); }
  void UseMaterial(int num) override { Count(resource_, -num); }
  bool IsFire() const override { return false; }
  vec3 Position() const override { return g_BuildingBase()->Where().Position(); }
  BuildingBase* g_BuildingBase() const override { return BuildingMgr::Ins().m_BoatBuild.get(); }

  static ISaveResBuildable* With(int resource, int num) {
    static std::map<int, Heap> all;
    // One Heap per resource for the whole run. Nodes of a std::map don't move, so pointers given
    // out earlier stay valid.
    Heap& heap = all.try_emplace(resource, resource).first->second;
    return heap.g_CurrSaveNum() >= num && heap.g_BuildingBase() ? &heap : nullptr;
  }

private:
  int resource_;
};

} // namespace

void GlobalFunction::Init() {
  Object().Survive();
  Every(*this, 60, 60, [] { ++PlayerDataMgr::data->sendTime; });
}

int GlobalFunction::GetProp(int resource) {
  if (resource == StaticValue::MapFragPropID) return PlayerDataMgr::data->MapFrag;
  int64_t sum = GMData::Data().mBasicItems_total.Get(resource) + Stores::Stock(resource);
  if (resource == StaticValue::SoupPropID)
    if (const auto* all = BuildingMgr::InsIfAny()) sum += all->GetFoodNum();
  return int(std::min<int64_t>(sum, std::numeric_limits<int>::max()));
}

void GlobalFunction::UpDataRes(int resource, int change) {
  if (change == 0 || moving_) return;
  if (change > 0) GMData::Data().Meet(resource);
  GameEventSystem::m_OnResMatChanage(resource, change);
}

// ---- adding ----

int GlobalFunction::AddProp(int resource, int num, bool beyondCapacity) {
  // A copy, since a store's report raises events, and a listener might sort or change the shared
  // list during the loop.
  const auto stores = GetAllWareHouse(resource);
  const auto first = std::find_if(stores.begin(), stores.end(), HasRoom);
  if (!PropisFromWareHouse(resource) || first == stores.end()) {
    if (num != 0) Count(resource, num);
    return num;
  }
  // For 30 more with stores at 90 of 100, 130 of 100 and 40 of 50, the three take 10, 0 and 10.
  // The last 10 go into the first store if allowed; otherwise they are dropped and 20 is returned.
  int left = num;
  for (ISaveResBuildable* store : stores) {
    // A store may hold more than it should, from a gift: that isn't taken away again.
    const int fits = std::min(left, std::max(0, store->g_MaxSaveNum() - store->g_CurrSaveNum()));
    if (fits <= 0) continue;
    store->AddMaterial(resource, fits);
    left -= fits;
  }
  if (left <= 0) return num;
  if (beyondCapacity) {
    (*first)->AddMaterial(resource, left);
    return num;
  }
  LogError(Format("Drelk---加仓库内的道具，因仓库容量不够，舍弃部分:{0}", left));
  return num - left;
}

bool GlobalFunction::AddProp(const OrderedMap<int, int>& resources) {
  bool all = true;
  // The call stands before all, so that && can't skip it after an earlier resource has lost some.
  for (auto& [resource, num] : resources) all = AddProp(resource, num) == num && all;
  return all;
}

void GlobalFunction::FillNewStore(int resource) {
  const int64_t waiting = PropisFromWareHouse(resource) ? GMData::Data().mBasicItems_total.Get(resource) : 0;
  const auto& stores = GetAllWareHouse(resource);
  const auto store = std::find_if(stores.begin(), stores.end(), HasRoom);
  if (waiting <= 0 || store == stores.end()) return;
  moving_ = true; // a task that counts what comes in has counted them
  // The counter has to give up the goods, or GetProp would count them twice. The store then takes
  // the whole amount whatever its capacity, and AddProp passes over it while it is too full.
  Count(resource, -int(waiting));
  (*store)->AddMaterial(resource, int(waiting));
  moving_ = false;
}

// ---- spending ----

bool GlobalFunction::UseProp(int resource, int num, bool use) {
  if (num <= 0) return true;
  if (GetProp(resource) < num) return false;
  if (!use) return true;
  const auto stores = GetAllWareHouse(resource);
  // To spend 50 with 30 and 10 in the stores, both are emptied and the counter pays the last 10. A
  // burning store pays too, unlike in GetCanGetWareHouse.
  for (ISaveResBuildable* store : stores) {
    const int taken = std::min(num, store->g_CurrSaveNum());
    if (taken > 0) store->UseMaterial(taken);
    num -= taken;
  }
  if (num > 0) Count(resource, -num);
  return true;
}

bool GlobalFunction::UseProp(const OrderedMap<int, int>& resources, bool use) {
  bool enough = true;
  // The whole list is checked before anything is taken, so a refusal leaves all stocks as they
  // were.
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
  // With 40 in stock, two demands of 30 for one resource would each pass alone; their sum of 60 is
  // refused. A last number without a partner is ignored.
  for (size_t i = 0; i + 1 < pairs.size(); i += 2) sums[pairs[i]] += pairs[i + 1];
  return UseProp(sums, use);
}

// ---- stores ----

ISaveResBuildable* GlobalFunction::GetCanGetWareHouse(int resource, int num, vec3 near) {
  auto& stores = GetAllWareHouse(resource);
  // This sorts the shared list itself, so the order in which AddProp fills and UseProp empties the
  // stores follows the last search.
  Stores::SortByDistance(stores, near);
  for (ISaveResBuildable* store : stores)
    if (store->g_CurrSaveNum() >= num && !store->IsFire()) return store;
  return Heap::With(resource, num);
}
ISaveResBuildable* GlobalFunction::GetCanGetWareHouse(int resource, vec3 near) {
  auto& stores = GetAllWareHouse(resource);
  Stores::SortByDistance(stores, near);
  ISaveResBuildable* fullest = nullptr;
  // Only a greater stock replaces the choice: of equal stores the nearest stays, and an empty one
  // is never taken.
  for (ISaveResBuildable* store : stores)
    if (!store->IsFire() && store->g_CurrSaveNum() > (fullest ? fullest->g_CurrSaveNum() : 0)) fullest = store;
  return fullest ? fullest : Heap::With(resource, 1);
}
ISaveResBuildable* GlobalFunction::StoreAt(const BuildingBase& building, int resource) {
  for (ISaveResBuildable* store : GetAllWareHouse(resource))
    if (store->g_BuildingBase() == &building) return store;
  // The boat answers only when at least 1 lies there, while a real store is returned even when
  // empty.
  ISaveResBuildable* heap = Heap::With(resource, 1);
  return heap && heap->g_BuildingBase() == &building ? heap : nullptr;
}

void GlobalFunction::GetPropAni(int resource, int num) {
  if (num > 0) GameEventSystem::OnGetProp(resource, num);
}

} // namespace Orbek
