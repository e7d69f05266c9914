#include "game/ui/small/show_add_property_des_item.h"
#include "game/framework/language_mgr.h"
#include "game/tables/resource_tables.h"
#include "game/ui/small/introduce.h"

namespace Orbek {
COMPONENT(ShowAddPropertyDesItem)

void ShowAddPropertyDesItem::OnCreate() {
  Button* button = GetBelow<Button>(true);
  (button ? *button : Object().Add<Button>()).clicked.Listen(*this, [this] { ShowAddDes(); });
}

void ShowAddPropertyDesItem::ShowAddDes() const {
  const vec2 at = m_ShowPos->transform.Position();
  if (m_CurrShowPropID) return ShowPropDesTip(*m_CurrShowPropID, at);
  ShowPropDesTip(at, LanguageMgr::GetNewTranstion(m_PropertyTittleLanguage),
                 LanguageMgr::GetNewTranstion(m_PropertyDesLanguage));
}

} // namespace Orbek
