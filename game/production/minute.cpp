#include "game/production/minute.h"
#include "engine/core/rounding.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/lighthouse.h"
#include "game/framework/math_tools.h"
#include "game/production/bonfire.h"
#include "game/production/canteen.h"
#include "game/state/day_clock.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/building_kind.h"
#include "game/tables/constants.h"
#include "game/tables/offer_tables.h"
#include "game/tables/static_value.h"
#include "game/tables/villager_tables.h"
#include "game/villagers/ai_mgr.h"

namespace Orbek {
namespace {

using Value = StaticValue;
constexpr float Awake = ProductionBuildInfo::Awake;

float People() { return float(AIMgr::Ins()._AllAI.size()); }

template <class T> std::vector<T*> Complete(BuildFunType kind) {
  std::vector<T*> all;
  for (const auto& building : BuildingMgr::Ins().OfKind(kind))
    if (T* info = dynamic_cast<T*>(building->m_BuildInfoBase.get()); info && building->m_BuildComplete())
      all.push_back(info);
  return all;
}

const ProductionBuildInfo* MakerAt(const ISaveResBuildable& store) {
  const BuildingBase* building = store.g_BuildingBase();
  return building ? dynamic_cast<const ProductionBuildInfo*>(building->m_BuildInfoBase.get()) : nullptr;
}

// What fires take: the lighthouse what it still lacks, bonfires a load after the other.
float Fuel(int resource) {
  const auto& fire = BuildingMgr::Ins().m_LightHouseBuildInfo;
  float sum = fire && fire->g_NeedMatID() == resource ? float(std::max(0, fire->g_NeedMatNum())) : 0;
  for (const NewBonfire* bonfire : Complete<NewBonfire>(BuildFunType::Bonfire))
    if (bonfire->m_NeedMatID() == resource && bonfire->g_CurrMonkeyNum() > 0)
      sum += float(bonfire->g_CurrRealNeedNum()) * 60 / NewBonfire::Burns;
  return sum;
}

// The second input of those who need one, such as the water of some kilns.
float SecondInput(const ISaveResBuildable& store, int resource) {
  const ProductionBuildInfo* maker = MakerAt(store);
  if (!maker || maker->m_DataInfo().NeedIDNum.size() < 2 || maker->m_DataInfo().NeedIDNum[0] != resource) return 0;
  return float(maker->m_DataInfo().NeedIDNum[1]) * store.g_CreatNumForMin() * maker->AwakeShare();
}

// Seconds between two drops of a villager's satiety.
float HungerTime() {
  return MathToolss::_GetArrayValue(PZBPlayerLiveID_DataGetter::GetDataByID(int(RestType::eat)).Deduct, 0);
}

} // namespace

// ---- a building ----

float Minute::Food(Rate rate) const {
  const AppConst_Property& rule = Const_DataGetter::Data();
  float sum = 0;
  for (const auto& [type, kind] : BuildingKinds())
    if (kind.harvest)
      for (const ProductionBuildInfo* farm : Complete<ProductionBuildInfo>(type))
        sum += (farm->*rate)() * farm->SongAdds(song_) *
               MathToolss::_GetArrayValue(rule.*kind.harvest, PlayerDataMgr::CurChapterID() - 1);
  return sum;
}

float Minute::OfStores(int resource, StoreRate rate, Makers makers) const {
  float sum = 0;
  for (const ISaveResBuildable* store : Stores::Of(resource)) {
    if (makers == Makers::WithRoom && Rests(*store, resource)) continue;
    const ProductionBuildInfo* maker = MakerAt(*store);
    sum += (store->*rate)() * (maker ? maker->AwakeShare() * maker->SongAdds(song_) : 1);
  }
  return sum;
}
float Minute::UsedBy(const ISaveResBuildable& store) const {
  const ProductionBuildInfo* maker = MakerAt(store);
  const float song = maker ? maker->SongAdds(song_) : 1;
  return store.g_CostNumForMin() * (maker ? maker->AwakeShare() : 1) * (song > 1 ? song / song_.harvest : 1);
}
float Minute::Used(int goods) const {
  float sum = 0;
  for (const ISaveResBuildable* store : Stores::Of(goods)) sum += Rests(*store, goods) ? 0 : UsedBy(*store);
  return sum;
}

// Input for one piece. Not every island knows every trade.
float Minute::Ratio(int building) const {
  const auto& all = DBuildingInfo_DataGetter::GetData();
  if (!all.Has(building)) return 0;
  const float plain = DBuildingInfo_DataGetter::GetDataByID(building).ConvertRota;
  return building == Value::m_CoalBuildID ? plain : plain / song_.harvest; // kilns burn no faster
}

// ---- production ----

// Wood goes to the lighthouse first; charcoal burners and sawyers share the rest by what each would use.
std::pair<float, float> Minute::ShareOfWood(bool withStock) const {
  const float forCoal = Used(Value::AdvancedCoalPropID), forPlanks = Used(Value::AdvancedWoodPropID);
  const float wood = Comes(Value::WoodPropID) + (withStock ? float(GlobalFunction::GetProp(Value::WoodPropID)) : 0) -
                     Fuel(Value::WoodPropID);
  const float all = forCoal + forPlanks;
  return {all > 1e-10f ? forCoal / all * wood : 0, wood};
}

// What is made of something else comes only as fast as that does, once its stock is used up.
Minute::Flow Minute::AsInputAllows(int goods) const {
  float share = 1;
  bool covered = true;
  for (const ISaveResBuildable* store : Stores::Of(goods)) {
    if (UsedBy(*store) <= 0) continue;
    share = std::min(share, Supply(store->g_CostResID(), true));
    covered = covered && Supply(store->g_CostResID(), false) >= 1;
  }
  return {Made(goods) * share, covered};
}
// Planks, ingots and coal: the same.
Minute::Flow Minute::AsStockAllows(int goods) const {
  return {Advanced(goods, true).num, Advanced(goods, false).covered};
}

float Minute::Creat(int resource) const {
  if (resource == Value::RouPropID) return Food(&ProductionBuildInfo::g_CreatNumForMin);
  return resource == Value::GlobPropID ? GlobalFunction::GlobCreat()
                                       : OfStores(resource, &ISaveResBuildable::g_CreatNumForMin, Makers::All);
}
float Minute::MaxCreat(int resource) const {
  if (resource == Value::RouPropID) return Food(&ProductionBuildInfo::g_MaxCreatNumForMin);
  return resource == Value::GlobPropID ? GlobalFunction::GlobCreat()
                                       : OfStores(resource, &ISaveResBuildable::g_MaxCreatNumForMin, Makers::All);
}

// What there is of an input, as a share of what all who need it would use.
float Minute::Supply(int input, bool withStock) const {
  const float need = Need(input, Makers::WithRoom);
  const float have = Comes(input) + (withStock ? float(GlobalFunction::GetProp(input)) : 0);
  return need > have ? have / need : 1;
}
float Minute::SecondInputShare(int goods, bool withStock) const {
  float share = 1;
  for (const ISaveResBuildable* store : Stores::Of(goods))
    if (const ProductionBuildInfo* maker = MakerAt(*store); maker && maker->m_DataInfo().NeedIDNum.size() > 1)
      share = std::min(share, Supply(maker->m_DataInfo().NeedIDNum[0], withStock));
  return share;
}

Minute::Flow Minute::Advanced(int resource, bool withStock) const {
  const float second = SecondInputShare(resource, withStock), most = Made(resource) * second;
  float input = 0, ratio = 1;
  if (resource == Value::AdvancedIronPropID) {
    ratio = Ratio(Value::m_SmelterBuildID);
    input = Comes(Value::IronPropID) + (withStock ? float(GlobalFunction::GetProp(Value::IronPropID)) : 0);
  } else {
    const auto [coal, wood] = ShareOfWood(withStock);
    const float coalRatio = Ratio(Value::m_CoalBuildID);
    const float burnt = std::min(coal, coalRatio * Made(Value::AdvancedCoalPropID));
    if (resource == Value::AdvancedCoalPropID) input = burnt, ratio = coalRatio;
    if (resource == Value::AdvancedWoodPropID) {
      ratio = Ratio(Value::m_SawMillBuildID);
      input = wood - (PlayerDataMgr::CurChapterID() == 1 ? 0 : burnt);
    }
  }
  if (input <= 0) return {0, false};
  if (input >= most * ratio) return {most, second >= 1};
  return {input / ratio, false};
}

Minute::Flow Minute::CreatIncludingCost(int resource) const {
  const auto& stores = Stores::Of(resource);
  if (!stores.empty() && std::ranges::all_of(stores, [&](auto* store) { return Rests(*store, resource); })) {
    Minute later = *this; // as soon as something is used
    later.used_ = resource;
    return later.CreatIncludingCost(resource);
  }
  switch (resource) {
  case Value::AdvancedWoodPropID:
  case Value::AdvancedIronPropID:
  case Value::AdvancedCoalPropID:
    return AsStockAllows(resource);
  case Value::SoupPropID: {
    float need = 0, soup = 0;
    for (const CanteenInfo* canteen : Complete<CanteenInfo>(BuildFunType::Canteen)) {
      need += canteen->GetFoodMaxCost(60) * Awake;
      soup += canteen->GetTimeCreat(60) * Awake;
    }
    const float food = Creat(Value::RouPropID);
    const float stock = food + float(GlobalFunction::GetProp(Value::RouPropID));
    return {stock >= need ? soup : soup * stock / need, food >= FoodCost(60)}; // pots fill up, too
  }
  case Value::RouPropID:
  case Value::GlobPropID:
    return {Creat(resource), true};
  default:
    if (const float most = WildLimit(resource); most < Made(resource)) return {most, false}; // others bring no more
    return AsInputAllows(resource);
  }
}

// ---- consumption ----

// What the hungry need, but no more than the canteens can cook. Nobody eats or cooks by night.
float Minute::FoodCost(float seconds) const {
  float most = 0, food = 0, filling = 0;
  for (const CanteenInfo* canteen : Complete<CanteenInfo>(BuildFunType::Canteen)) {
    most += canteen->GetFoodMaxCost(seconds);
    food += float(canteen->g_CookMatNum());
    filling += canteen->g_CurrRecoverHungerNum();
  }
  const float drop = HungerTime();
  if (filling <= 0 || drop <= 0) return 0;
  return std::min(most, seconds / drop * food / filling * People()) * Awake;
}

// Also what fills the pots in the course of a day: until then the cooks don't wait for the hungry.
float Minute::FoodCooked() const {
  float most = 0, room = 0;
  for (const CanteenInfo* canteen : Complete<CanteenInfo>(BuildFunType::Canteen)) {
    if (canteen->g_CurrMonkeyNum() == 0 || canteen->g_VegetableNum() <= 0) continue;
    most += canteen->GetFoodMaxCost(60) * Awake;
    room += float(std::max(0, canteen->g_CurrSaveMaxNum() - canteen->g_CurrSaveVegetable())) *
            float(canteen->g_CookMatNum()) / canteen->g_VegetableNum();
  }
  return std::max(FoodCost(60), std::min(most, FoodCost(60) + room / DayClock::Minutes()));
}

float Minute::Need(int resource, Makers makers) const {
  float sum = Fuel(resource);
  for (const auto& [goods, stores] : Stores::byResource)
    for (const ISaveResBuildable* store : stores)
      if (makers == Makers::All || !Rests(*store, goods))
        sum += (store->g_CostResID() == resource ? UsedBy(*store) : 0) + SecondInput(*store, resource);
  return sum;
}
float Minute::Cost(int resource) const {
  return resource == Value::RouPropID ? FoodCost(60) : Need(resource, Makers::All);
}

Minute::Flow Minute::CostIncludingCost(int resource) const {
  const int chapter = PlayerDataMgr::CurChapterID();
  switch (resource) {
  case Value::RouPropID:
    return {FoodCooked(), FoodCost(60) <= Creat(Value::RouPropID)}; // full pots take no more than is eaten
  case Value::WoodPropID: {
    const Flow planks = AsStockAllows(Value::AdvancedWoodPropID);
    Flow wood{planks.num * Ratio(Value::m_SawMillBuildID) + Fuel(Value::WoodPropID), planks.covered};
    if (chapter == 1) return wood;
    const Flow coal = AsStockAllows(Value::AdvancedCoalPropID);
    wood.covered = wood.covered && coal.covered;
    wood.num += coal.num * Ratio(Value::m_CoalBuildID);
    return wood;
  }
  case Value::IronPropID: {
    const Flow ingots = AsStockAllows(Value::AdvancedIronPropID);
    return {ingots.num * Ratio(Value::m_SmelterBuildID), ingots.covered};
  }
  case Value::SoupPropID: {
    const auto canteens = Complete<CanteenInfo>(BuildFunType::Canteen);
    float filling = 0;
    for (const CanteenInfo* canteen : canteens) filling += canteen->g_CurrRecoverHungerNum() / float(canteens.size());
    const float drop = HungerTime();
    return {filling > 0 && drop > 0 ? 60 / drop * People() / filling * Awake : 0, true};
  }
  default:
    return {Need(resource, Makers::WithRoom) * Supply(resource, true), true};
  }
}

// ---- the ledger ----

float GlobalFunction::GetPropTotalCreat(int resource) { return Minute().Creat(resource); }
float GlobalFunction::GetPropMaxTotalCreat(int resource) { return Minute().MaxCreat(resource); }
GlobalFunction::Flow GlobalFunction::GetPropTotalCreat_IncludeCost(int resource) {
  return Minute().CreatIncludingCost(resource);
}
GlobalFunction::Flow GlobalFunction::GetAdvancedResCreat(int resource, bool withStock) {
  return Minute().Advanced(resource, withStock);
}
float GlobalFunction::GetPropTotalCost(int resource) { return Minute().Cost(resource); }
GlobalFunction::Flow GlobalFunction::GetPropTotalCost_IncludeCost(int resource) {
  return Minute().CostIncludingCost(resource);
}
float GlobalFunction::FoodTotalCost(float seconds) { return Minute().FoodCost(seconds); }

// ---- gold: taxes ----

// The band below the present one counts nothing.
float GlobalFunction::GlobCreat() {
  const auto& bands = PZB_LuckyBoxStage_DataGetter::GetArray();
  if (bands.empty()) return 0;
  auto prosperity = float(GMData::Data()._UIMainData.prosperity);
  size_t present = 0;
  while (present + 1 < bands.size() && prosperity > float(bands[present].Stage)) ++present;
  float gold = 0;
  for (size_t i = 0; i + 1 < present; ++i)
    gold += bands[i].ctGold * float(bands[i].Stage - (i > 0 ? bands[i - 1].Stage : 0));
  if (present > 0) prosperity -= float(bands[present - 1].Stage);
  return gold + bands[present].popGold * People() + prosperity * bands[present].ctGold;
}

// ---- room, gifts ----

int GlobalFunction::GetPropTatalMAXCap(int resource) {
  if (resource == Value::RouPropID) return -1;
  int sum = 0;
  for (const ISaveResBuildable* store : Stores::Of(resource)) sum += store->g_MaxSaveNum();
  return sum;
}

float GlobalFunction::GetADResNum(int resource) {
  if (resource == Value::GlobPropID) return GlobCreat();
  const AppConst_Property& rule = Const_DataGetter::Data();
  const float made = GetPropMaxTotalCreat(resource) * rule.resTime1 + GetPropTotalCreat(resource) * rule.resTime2;
  return resource == Value::RouPropID ? made : made - GetPropTotalCost(resource) * rule.resExp;
}

} // namespace Orbek
