/*
 * Passes clicks of two buttons on to BuildingMgr as cancel or confirm, and in WBuildCreatUI locks
 * the cancel button anew at each update while the guide runs.
 */
#include "game/scene/placing_buttons.h"
#include "game/buildings/building_mgr.h"
#include "game/state/player_data_mgr.h"

namespace Orbek {
COMPONENT(WBuildCreatUI)
COMPONENT(WBuildControlUI)

void PlacingButtons::OnCreate() {
  m_CancleBtn->clicked.Listen(*this, [] { BuildingMgr::Ins().Cancle(); });
  m_AffiremBtn->clicked.Listen(*this, [] { BuildingMgr::Ins().Affirem(); });
}

// The guide can't go on without the building.
void WBuildCreatUI::OnUpdate() {
  PlacingButtons::OnUpdate();
  m_CancleBtn->interactable = !PlayerDataMgr::IsOnGuide();
}

} // namespace Orbek
