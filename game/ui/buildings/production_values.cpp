// What working buildings tell of themselves.
#include "engine/core/format.h"
#include "engine/core/rounding.h"
#include "game/framework/language_mgr.h"
#include "game/production/batch_build_info.h"
#include "game/production/bonfire.h"
#include "game/production/canteen.h"
#include "game/production/converter.h"
#include "game/production/farming.h"
#include "game/production/home.h"
#include "game/production/hospital.h"
#include "game/production/hunting_lodge.h"
#include "game/production/ware_house.h"
#include "game/production/work_build_info.h"
#include "game/state/global_function.h"
#include "game/tables/constants.h"
#include "game/tables/resource_tables.h"
#include "game/tables/static_value.h"
#include "game/ui/buildings/building_value.h"
#include "game/ui/buildings/value_icon.h"
#include "game/villagers/ai_mgr.h"
#include "texts/1.h"
#include "texts/23.h"
#include "texts/34.h"
#include "texts/35.h"
#include "texts/56.h"

namespace Orbek {
namespace {

template <class T> const T* As(const BuildingBase& building) {
  return dynamic_cast<const T*>(building.m_BuildInfoBase.get());
}
std::string Number(float value) { return ToText(RoundDecimal(value, 1)); }
ValueShown Seconds(float time) {
  return {.text = time > 0 ? Number(time) + LanguageMgr::GetNewTranstion(texts::t1::second) : ""};
}

// Short of it: less than the next batch of all who work here needs.
ValueShown Input(int resource, float number) {
  if (resource <= 0) return {};
  return {.text = Number(number), .resource = resource, .bad = float(GlobalFunction::GetProp(resource)) < number};
}

// The work song, as far as it helps here.
WorkSong SongIn(const ProductionBuildInfo& maker) {
  const WorkSong song = WorkSong::Now();
  return maker.SongAdds(song) > 1 ? song : WorkSong();
}

} // namespace

int Load(const DBuildingInfo_PropertyBase& building, int bag) {
  const int weight = std::max(1, PZBMainRes_DataGetter::GetDataByID(building.SavePropID).weight);
  return (bag + weight - 1) / weight;
}

// ---- whoever makes something ----

BUILDING_VALUE(saves) {
  const auto* work = As<WorkBuildInfo>(building);
  return work ? ValueShown{.text = Format("{0}%", work->m_LessConsumer())} : ValueShown{};
}
BUILDING_VALUE(time) {
  if (const auto* fire = As<NewBonfire>(building)) return Seconds(fire->Burns);
  const auto* maker = As<ProductionBuildInfo>(building);
  if (!maker) return {};
  const WorkSong song = SongIn(*maker);
  const auto* field = As<CroplandBuildInfo>(building);
  ValueShown shown = Seconds((field ? field->CrewTime() : maker->g_CurrCreatTime()) / song.speed);
  if (As<SmeltBuildInfo>(building)) shown.text = LanguageMgr::GetNewTranstion(texts::t56::and_walk, shown.text);
  shown.label = LanguageMgr::GetNewTranstion(texts::t1::time);
  shown.song = song.Runs();
  return shown;
}
BUILDING_VALUE(output) {
  const auto* maker = As<ProductionBuildInfo>(building);
  if (!maker) return {};
  const WorkSong song = SongIn(*maker);
  return {.text = Number(maker->HarvestResNum() * song.harvest * float(maker->g_CurrMonkeyNum())),
          .resource = maker->HarvestResID(),
          .picture = ValueIcon::Of(ValueIcon::Product, building.m_DataInfo()),
          .label = LanguageMgr::GetNewTranstion(texts::t1::output),
          .song = song.Runs()};
}
BUILDING_VALUE(rate) {
  const auto* maker = As<ProductionBuildInfo>(building);
  if (!maker) return {};
  const WorkSong song = SongIn(*maker);
  const std::string rate =
      Number(maker->g_CreatNumForMin() * maker->SongAdds(song)) + "/" + LanguageMgr::GetNewTranstion(texts::t1::minute);
  const bool bare = As<WareHouseBuildingInfo>(building) && maker->g_CurrMonkeyNum() > 0 && maker->g_Trouble() > 0;
  return {.text = bare ? LanguageMgr::GetNewTranstion(texts::t56::less_than, rate) : rate,
          .resource = maker->HarvestResID(),
          .label = LanguageMgr::GetNewTranstion(texts::t1::output),
          .song = song.Runs(),
          .bad = bare};
}
BUILDING_VALUE(input) {
  if (const auto* fire = As<NewBonfire>(building)) return Input(fire->m_NeedMatID(), float(fire->g_CurrRealNeedNum()));
  const auto* maker = As<ProductionBuildInfo>(building);
  return maker ? Input(maker->m_NeedMatID(), maker->g_NeedNum() * float(maker->g_CurrMonkeyNum())) : ValueShown();
}
BUILDING_VALUE(water) {
  const auto* batch = As<BatchBuildInfo>(building);
  const auto& second = building.m_DataInfo().NeedIDNum;
  return batch && second.size() > 1 ? Input(second[0], float(batch->m_NeedWaterNum())) : ValueShown();
}

// ---- gatherers and hunters ----

BUILDING_VALUE(strength) {
  ValueShown shown{.text = ToText(building.m_BuildInfoBase->g_MonskeyAttAdd())};
  if (!As<WareHouseBuildingInfo>(building)) return shown;
  const int id = building.g_BuildID();
  shown.picture = WareHouseBuildingInfo::g_ToolIconName(id);
  shown.label = LanguageMgr::GetNewTranstion(id == StaticValue::m_WoodBuildID    ? texts::t34::attack
                                             : id == StaticValue::m_GleanBuildID ? texts::t23::glean
                                                                                 : texts::t35::attack);
  return shown;
}
BUILDING_VALUE(load) {
  return {.text = ToText(Load(building.m_DataInfo(), building.m_BuildInfoBase->g_CurrBagCapicityAdd()))};
}
BUILDING_VALUE(hunt) { return Seconds(float(Const_DataGetter::Data().GoHuntingTimeLong)); }

// ---- care ----

BUILDING_VALUE(meal) {
  const auto* canteen = As<CanteenInfo>(building);
  return canteen ? ValueShown{.text = Number(canteen->g_CurrRecoverHungerNum())} : ValueShown();
}
BUILDING_VALUE(meal_rest) {
  const auto* canteen = As<CanteenInfo>(building);
  return canteen ? ValueShown{.text = Number(canteen->g_CurrRecoverTiLiNum())} : ValueShown();
}
BUILDING_VALUE(beds) {
  const auto* home = As<HomeBuildingInfo>(building);
  if (!home) return {};
  ValueShown shown = ValueShown::Of(int(AIMgr::Ins().Dwellers(building).size()), home->g_MaxNumAdd());
  shown.full = float(shown.taken) / float(std::max(1, shown.places));
  return shown;
}
BUILDING_VALUE(sleep_time) { return Seconds(building.m_BuildInfoBase->g_RecoverTime()); }
BUILDING_VALUE(sleep) { return {.text = Number(building.m_BuildInfoBase->g_RecoverNum())}; }
BUILDING_VALUE(patients) {
  const auto* hospital = As<HospitalBuildInfo>(building);
  return hospital ? ValueShown::Of(int(hospital->Treatments().size()), hospital->g_CanTreatedNum()) : ValueShown();
}
BUILDING_VALUE(cure) {
  const auto* hospital = As<HospitalBuildInfo>(building);
  return hospital ? Seconds(hospital->g_EntirelyRecoverTime()) : ValueShown();
}

} // namespace Orbek
