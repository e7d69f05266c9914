/*
 * Keeps a sign over the entrance while the cave is unlocked, and opens the cave's window from a
 * tap on either. On a locked cave the tap tells what is missing.
 */
#include "game/ui/cave/cave_entrance.h"
#include "game/buildings/building_mgr.h"
#include "game/cave/cave.h"
#include "game/framework/raycast_mgr.h"
#include "game/framework/tips.h"
#include "game/framework/ui_mgr.h"
#include "game/ui/cave/play_new_level.h"

namespace Orbek {
COMPONENT(UIPlayLevel)
COMPONENT(CaveEntrance)

void UIPlayLevel::OnCreate() {
  m_MySelfBtn->clicked.Listen(*this, [this] {
    auto* cave = UIMgr::Ins().ShowUI<PlayNewLevel>();
    if (cave && box->ActiveSelf()) cave->ShowFinds(); // who taps the gift wants to see it
  });
}
void UIPlayLevel::OnFrame() {
  // The gift needs both a success and no time left; until then the weapon shows.
  const bool back = Cave::Data().isSuccessful && Exploration::Left() <= 0;
  weapon->SetActive(!back);
  box->SetActive(back);
}

void CaveEntrance::OnStart() {
  CheckUnlock();
  // A new or improved building may open the cave, so the check made at the start is repeated.
  BuildingMgr::OnBuildCreatOrUpLevelCallBack.Listen(*this, [this](BuildFunType, BuildingBase&) { CheckUnlock(); });
  RaycastMgr::tapped.Listen(*this, [this](SceneObject& tapped) {
    // The event reports taps on other objects too.
    if (&tapped != &Object()) return;
    if (Cave::IsUnlock()) UIMgr::Ins().ShowUI<PlayNewLevel>();
    else ShowGameTip(Cave::Missing());
  });
}
void CaveEntrance::OnDestroy() { WorldUIMgr::Drop(uIPlayLevel_); }

void CaveEntrance::CheckUnlock() {
  if (Cave::IsUnlock()) WorldUIMgr::Need(uIPlayLevel_, "UIPlayLevel", *UI_Tran);
  else WorldUIMgr::Drop(uIPlayLevel_);
}

} // namespace Orbek
