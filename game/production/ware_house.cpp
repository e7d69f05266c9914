#include "game/production/ware_house.h"
#include "engine/core/rounding.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/put_building.h"
#include "game/map/wm_mgr.h"
#include "game/state/game_mgr.h"
#include "game/tables/constants.h"
#include "game/tables/resource_tables.h"
#include "game/tables/static_value.h"
#include "game/tables/villager_tables.h"
#include "game/villagers/ai_attribute.h"
#include <cmath>

namespace Orbek {
COMPONENT(WareHouseBuildingInfo)

bool WareHouseBuildingInfo::IsWood() const { return m_DataInfo().ID == StaticValue::m_WoodBuildID; }
bool WareHouseBuildingInfo::IsGleaner() const { return m_DataInfo().ID == StaticValue::m_GleanBuildID; }

std::string WareHouseBuildingInfo::g_ToolIconName(int building) {
  const char* tool = building == StaticValue::m_WoodBuildID    ? StaticValue::AxeToolName
                     : building == StaticValue::m_GleanBuildID ? StaticValue::GleanName
                                                               : StaticValue::DraftToolName;
  return std::string(StaticValue::ToolIconABName) + "/" + tool;
}

int WareHouseBuildingInfo::g_Trouble() const {
  if (g_StockIsFull()) return Full;
  const auto kind = WildMinesType(PZBMainRes_DataGetter::GetDataByID(HarvestResID()).type);
  // Bare woods are seldom quite bare: trees grow back one by one, and each is felled at once.
  int gatherers = 0;
  for (const auto& camp : BuildingMgr::Ins().OfID(m_DataInfo().ID))
    gatherers += camp->m_BuildInfoBase->g_CurrMonkeyNum();
  return WMMgr::Ins().Left(kind) > gatherers ? 0 : HarvestResID();
}

// ---- one gatherer ----

int WareHouseBuildingInfo::StrengthAt(const DBuildingLevelInfo_PropertyBase& level) const {
  const TyType skill = IsWood() ? TyType::FellingUp : IsGleaner() ? TyType::picking : TyType::Quarrying;
  const double strength = double(Round2(1 + GameMgr::GetTyBuff(skill))) * level.WorkerArrack * (1 + Card());
  return IsWood() || IsGleaner() ? Truncate(strength) : RoundEven(strength);
}
int WareHouseBuildingInfo::BagAt(const DBuildingLevelInfo_PropertyBase& level) const {
  return Truncate(GameMgr::GetTyBuff(IsWood() ? TyType::FellingWH : TyType::QuarryingWH) + float(level.WorkerBagNum));
}

// ---- a minute ----

float WareHouseBuildingInfo::OfOne(const WorkSong& song) const {
  const AppConst_Property& rule = Const_DataGetter::Data();
  const auto& goods = PZBMainRes_DataGetter::GetDataByID(HarvestResID());
  const auto& strokes = PZBCharacterID_DataGetter::GetDataByIndex(0).Collect;
  if (strokes.empty() || strokes[0] <= 0 || goods.GatherBar <= 0) return 0;
  constexpr float Steps = 0.15f; // seconds, for each piece: from one tree to the next
  const float more = song.harvest * song.finds, feet = song.feet * AIAttribute::Sandals();
  const auto strength = float(g_MonskeyAttAdd());
  const float room = float(g_CurrBagCapicityAdd()) * more;
  const float bag = goods.weight > 0 ? std::ceil(room / float(goods.weight)) : 0; // the last may stick out
  if (strength <= 0 || bag <= 0) return 0;
  const float each = (goods.GatherBar / strength * strokes[0] / song.speed + Steps / feet) / more; // seconds
  const float load = std::min(rule.ColleCD / each, bag);
  // The farther the light reaches, and the more gather, the farther off is what they find. Stones lie near the first
  // quarry, but trees and fruit stand thinly round the first huts.
  const int light = BuildingMgr::Ins().m_LightHouseBuild ? BuildingMgr::Ins().m_LightHouseBuild->g_BuildLevel() : 1;
  const float least = IsWood() ? 1.25f : IsGleaner() ? 1.7f : 0;
  const float way = std::max(least, 0.4f + 0.25f * float(light + g_BuildingBase().g_BuildLevel()));
  const float trip = load * each + rule.PathMean * way / feet;
  return load * 60 / trip * (IsWood() ? rule.WoodCoefficient : rule.StoneCoefficient);
}
float WareHouseBuildingInfo::PerMinute(int workers) const { return workers > 0 ? OfOne({}) * float(workers) : 0; }
float WareHouseBuildingInfo::SongAdds(const WorkSong& song) const {
  const float silent = OfOne({});
  return silent > 0 ? OfOne(song) / silent : 1;
}
float WareHouseBuildingInfo::g_MaxCreatNumForMin() const {
  return g_CurrMonkeyNum() > 0 ? PerMinute(g_BuildingBase().m_MonkeyNum()) : 0;
}

// ---- where they gather ----

vec3 WareHouseBuildingInfo::m_CurrSelectPos() const {
  return {g_SaveData()->m_SelectPosX, 0, g_SaveData()->m_SelectPosZ};
}
void WareHouseBuildingInfo::SetSelectPos(vec3 place) {
  g_SaveData()->m_SelectPosX = place.x;
  g_SaveData()->m_SelectPosZ = place.z;
  g_SaveData()->m_IsSelectPos = true;
}
void WareHouseBuildingInfo::OnCreatComplete() {
  ProductionBuildInfo::OnCreatComplete();
  if (m_CurrSelectPos() != vec3(0)) return;
  SetSelectPos(Where().Position());
  g_SaveData()->m_IsSelectPos = false;
}
void WareHouseBuildingInfo::OnCompleteMoveBuild() {
  ProductionBuildInfo::OnCompleteMoveBuild();
  if (g_SaveData()->m_IsSelectPos) return;
  SetSelectPos(Where().Position());
  g_SaveData()->m_IsSelectPos = false;
}

// ---- fire, raiders, needs ----

// It puts itself out after a while, unless somebody has come to do so.
void WareHouseBuildingInfo::OnBuildUpData() {
  if (!IsFire() || !g_BuildingBase()._MonkeyHelp().empty()) {
    m_FireTime = 0;
    return;
  }
  m_FireTime += InWorld().clock.Delta();
  if (m_FireTime < Const_DataGetter::Data().BuildingAutoRecoverTime) return;
  m_FireTime = 0;
  SetCurrHP(g_MaxHP());
}

void WareHouseBuildingInfo::MsgAIBuildOuit(AIFSMControl&, bool isHave, std::function<void()> mOuit, RestType) {
  if (isHave && mOuit) mOuit();
}

} // namespace Orbek
