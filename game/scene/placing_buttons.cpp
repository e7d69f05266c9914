#include "game/scene/placing_buttons.h"
#include "game/buildings/building_mgr.h"
#include "game/framework/music_mgr.h"
#include "game/state/player_data_mgr.h"

namespace Orbek {
COMPONENT(WBuildCreatUI)
COMPONENT(WBuildControlUI)

void PlacingButtons::OnCreate() {
  const auto click = [] { MusicMgr::Ins().PlayMusicEff(SoundType::universalClick); };
  m_CancleBtn->clicked.Listen(*this, [click] {
    click();
    BuildingMgr::Ins().Cancle();
  });
  m_AffiremBtn->clicked.Listen(*this, [click] {
    if (BuildingMgr::Ins().m_MoveBuildContral) click(); // a new building has a sound of its own
    BuildingMgr::Ins().Affirem();
  });
}

// The guide can't go on without the building.
void WBuildCreatUI::OnUpdate() {
  PlacingButtons::OnUpdate();
  m_CancleBtn->interactable = !PlayerDataMgr::IsOnGuide();
}

} // namespace Orbek
