#include "game/rewards/offline_earnings.h"
#include "engine/core/rounding.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/lighthouse.h"
#include "game/framework/math_tools.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/constants.h"
#include "game/tables/static_value.h"

namespace Orbek {
namespace {

// A minute of it, as far as it isn't used up at once.
float Surplus(int resource) {
  if (resource != StaticValue::RouPropID) return GlobalFunction::GetPropTotalCreat(resource);
  const AppConst_Property& rule = Const_DataGetter::Data();
  const float made = GlobalFunction::GetPropTotalCreat_IncludeCost(resource).num;
  const float left = made - GlobalFunction::GetPropTotalCost(resource);
  return std::max(left > 0 ? left : made * rule.OutLineCanNotNum, float(rule.OutLineInitRouCreatNum));
}

bool MadeOfOthers(int resource) {
  return resource == StaticValue::AdvancedWoodPropID || resource == StaticValue::AdvancedIronPropID ||
         resource == StaticValue::AdvancedCoalPropID;
}

// Only as much as there was input for; that is gone then.
float Converted(int resource, int wanted, OrderedMap<int, int>& all) {
  float made = 0;
  for (const ISaveResBuildable* store : GlobalFunction::GetAllWareHouse(resource)) {
    const int cost = Truncate(store->g_CostNumForMin());
    const float gain = store->g_CreatNumForMin();
    if (gain <= 0 || store->g_CurrSaveNum() >= store->g_MaxSaveNum()) continue;
    OrderedMap<int, int> minute = {{store->g_CostResID(), cost}};
    const auto& second = store->g_BuildingBase()->m_DataInfo().NeedIDNum; // such as the water of some kilns
    if (second.size() > 1) minute[second[0]] = RoundEven(gain * float(second[1]));
    const auto there = [&] {
      return std::ranges::all_of(minute, [&](auto& one) { return all[one.first] >= one.second; });
    };
    for (; made < float(wanted) && there(); made += gain)
      for (const auto& [input, num] : minute) all[input] -= num;
  }
  return made;
}

} // namespace

OfflineEarnings OfflineEarnings::Now() {
  const AppConst_Property& rule = Const_DataGetter::Data();
  OfflineEarnings earned;
  earned.away = TimeHelp::TimeDuration(PlayerDataMgr::data->S_OfflineTime, TimeHelp::Now()) / 60;
  earned.most = PlayerDataMgr::GetOfflineAdmini() ? rule.BuyTimeOfflineMaxTime : rule.InitOfflineMaxTime;

  auto& all = earned.resources;
  std::vector<int> kinds = {StaticValue::RouPropID};
  for (int resource : Stores::keptInStores)
    if (resource != StaticValue::RouPropID) kinds.push_back(resource);
  for (int resource : kinds) {
    float num = Surplus(resource) * float(earned.Counted());
    const auto& fire = BuildingMgr::Ins().m_LightHouseBuildInfo;
    if (fire && resource == fire->g_NeedMatID()) num -= float(std::max(0, fire->g_NeedMatNum()));
    all.Set(resource, RoundEven(std::max(0.f, num)));
  }
  for (int resource : kinds)
    if (MadeOfOthers(resource)) all.Set(resource, RoundEven(Converted(resource, all[resource], all)));

  const float share = earned.away > rule.InitOfflineMaxTime ? rule.OffLineGetRatio2 : rule.OffLineGetRatio;
  for (int resource : kinds) {
    int& num = all[resource];
    num = RoundEven(share * float(num));
    const int capacity = GlobalFunction::GetPropTatalMAXCap(resource);
    if (capacity < 0) continue;
    const int room = std::max(0, capacity - GlobalFunction::GetProp(resource));
    earned.storesFull |= num > room;
    num = std::min(num, room);
  }
  int& food = all[StaticValue::RouPropID];
  food = std::max(food, rule.OutLineInitRouNum);
  return earned;
}

} // namespace Orbek
