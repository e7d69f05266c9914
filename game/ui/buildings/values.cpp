// What the lighthouse, the gate and every building can tell of themselves.
#include "engine/core/rounding.h"
#include "game/buildings/lighthouse.h"
#include "game/framework/language_mgr.h"
#include "game/scene/gm_wall.h"
#include "game/ui/buildings/building_value.h"
#include "game/ui/buildings/value_icon.h"
#include "texts/46.h"

namespace Orbek {
namespace {

ValueShown Steps(const DBuildingLevelInfo_PropertyBase* level) {
  return {.text = LanguageMgr::GetNewTranstion(texts::t46::area, level ? level->FireDistance : 0)};
}

} // namespace

BUILDING_VALUE(stock) {
  const int room = building.g_DataLvInfo() ? building.g_DataLvInfo()->WareHouseCap : 0;
  if (room <= 0) return {};
  ValueShown shown = ValueShown::Of(building.m_BuildInfoBase->GetCurrSaveRes(), room);
  shown.resource = building.m_DataInfo().SavePropID;
  shown.picture = ValueIcon::Of(ValueIcon::Product, building.m_DataInfo());
  shown.full = float(shown.taken) / float(room);
  return shown;
}

BUILDING_VALUE(reach) { return Steps(building.g_DataLvInfo()); }
BUILDING_VALUE(next_reach) { return building.g_isMaxLevel() ? ValueShown() : Steps(building.g_NextDataLvInfo()); }
BUILDING_VALUE(fire) {
  const auto* fire = dynamic_cast<const LightHouseBuild*>(building.m_BuildInfoBase.get());
  if (!fire) return {};
  const int wanted = fire->g_NeedMaxMatNum();
  ValueShown shown = ValueShown::Of(std::min(fire->g_FullMatNumForFire(), wanted), wanted);
  shown.bad = fire->g_NeedMatNum() > 0;
  return shown;
}
BUILDING_VALUE(gate) { return {.text = ToText(GMWall::HpAt(building.g_BuildLevel()))}; }
BUILDING_VALUE(gate_state) {
  const GMWall* wall = GMWall::InsIfAny();
  if (!wall || wall->allHp <= 0) return {};
  const int percent = RoundEven(100 * float(wall->gateHp) / float(wall->allHp));
  return {.text = ToText(percent) + "%", .bad = percent < 50};
}

} // namespace Orbek
