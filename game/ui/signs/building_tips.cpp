/*
 * Answers taps on the warning signs over buildings. BuildingTip connects the button once, and a
 * tap shows Text() as a red tip unless the sign overrides OnTap, as those for burning and for the
 * lighthouse's fire do.
 */
#include "game/ui/signs/building_tips.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/put_building.h"
#include "game/framework/language_mgr.h"
#include "game/framework/tips.h"
#include "game/state/global_function.h"
#include "game/tables/static_value.h"
#include "game/villagers/ai_mgr.h"
#include "game/villagers/call_builder.h"
#include "texts/10.h"

namespace Orbek {
COMPONENT(WUI_NotHaveBuildTip)
COMPONENT(WUI_BurningTip)
COMPONENT(WBuildWareHouseUI)
COMPONENT(WUI_FireTip)
COMPONENT(WUI_NotHaveNeedMatTip)

void BuildingTip::OnCreate() {
  m_MySelfBtn->clicked.Listen(*this, [this] { OnTap(); });
}
void BuildingTip::OnTap() { ShowGameRedTip(LanguageMgr::GetNewTranstion(Text())); }

void WUI_BurningTip::OnTap() { building->OnPlayerLickBuild(); }

TextName WUI_NotHaveBuildTip::Text() const {
  // Asked before CallBuilder, since the call may change who is free.
  const bool free = AIMgr::Ins().ISMonkeyNum(1);
  // Text does more than choose words here: it is what calls the builder. If that fails,
  // need_builder is said whether or not anybody was free.
  if (!CallBuilder(*site)) return texts::t10::need_builder;
  return free ? texts::t10::site_idle : texts::t10::builder_comes;
}

void WUI_FireTip::SetData(ShowType type) {
  type_ = type;
  for (size_t i = 0; i < m_ShowIcons.size(); ++i) m_ShowIcons[i]->SetActive(int(i) == type);
}

void WUI_FireTip::LeadToKeepers(ShowType type) {
  PutBuilding& lighthouse = *BuildingMgr::Ins().m_LightHouseBuild;
  lighthouse.OnPlayerLickBuild();
  if (!lighthouse._MonkeyGarr.empty()) ShowGameRedTip(Says(type));
}

void WUI_NotHaveNeedMatTip::SetData(int _MatID) {
  // The icon is looked up only when the id changes, so SetData may be called again and again with
  // the same one: -1 to 5 sets the sprite, 5 to 5 doesn't.
  if (std::exchange(m_CurrShowMatID, _MatID) != _MatID) m_Icon->SetSprite(GlobalFunction::GetSmallPropIcon(_MatID));
}
TextName WUI_NotHaveNeedMatTip::Text() const {
  return m_CurrShowMatID == StaticValue::RouPropID    ? texts::t10::no_food
         : m_CurrShowMatID == StaticValue::SoupPropID ? texts::t10::no_soup
                                                      : texts::t10::no_input;
}

} // namespace Orbek
