#include "game/scene/building_tips.h"
#include "game/framework/language_mgr.h"
#include "game/framework/music_mgr.h"
#include "game/framework/tips.h"
#include "game/state/global_function.h"
#include "game/state/static_value.h"

namespace Orbek {
COMPONENT(WUI_NotHaveBuildTip)
COMPONENT(WBuildWareHouseUI)
COMPONENT(WUI_FireTip)
COMPONENT(WUI_NotHaveNeedMatTip)

void BuildingTip::OnCreate() {
  m_MySelfBtn->clicked.Listen(*this, [this] {
    MusicMgr::Ins().PlayMusicEff(SoundType::universalClick);
    ShowGameRedTip(LanguageMgr::GetNewTranstion(10, Text()));
  });
}

void WUI_FireTip::SetData(ShowType type) {
  type_ = type;
  for (size_t i = 0; i < m_ShowIcons.size(); ++i) m_ShowIcons[i]->SetActive(int(i) == type);
}

void WUI_NotHaveNeedMatTip::SetData(int _MatID) {
  if (std::exchange(m_CurrShowMatID, _MatID) != _MatID) m_Icon->SetSprite(GlobalFunction::GetSmallPropIcon(_MatID));
}
int WUI_NotHaveNeedMatTip::Text() const {
  return m_CurrShowMatID == StaticValue::RouPropID ? 30 : m_CurrShowMatID == StaticValue::SoupPropID ? 31 : 29;
}

} // namespace Orbek
