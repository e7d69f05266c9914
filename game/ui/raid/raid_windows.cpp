/*
 * Listens for raid news and for taps in the world, and opens the window that fits. Both listeners
 * share one lookup, which takes the inbreak panel that is already showing before it opens another.
 */
#include "game/ui/raid/raid_windows.h"
#include "game/buildings/building_mgr.h"
#include "game/framework/raycast_mgr.h"
#include "game/framework/tag_mgr.h"
#include "game/framework/ui_mgr.h"
#include "game/ui/raid/monster_award_box_panel.h"
#include "game/ui/raid/monster_inbreak_panel.h"

namespace Orbek {
COMPONENT(RaidWindows)

void RaidWindows::OnCreate() {
  const auto panel = [] {
    auto& windows = UIMgr::Ins();
    auto* open = windows.GetUIByShowingUIDic<MonsterInbreakPanel>();
    return open ? open : windows.ShowUI<MonsterInbreakPanel>();
  };
  SeaRover::OnNews.Listen(*this, [panel](RaidNews news) {
    if (auto* shown = panel()) shown->Tell(news);
  });
  RaycastMgr::tapped.Listen(*this, [panel](SceneObject& tapped) {
    if (BuildingMgr::Ins().g_IsSelectPattern()) return; // something is being placed
    // The box is tested first: something that carries both components opens the award panel only.
    if (auto* box = tapped.Get<MonsterBoxAward>()) UIMgr::Ins().ShowUI<MonsterAwardBoxPanel>({.box = box});
    else if (tapped.Get<SeaRover>())
      if (auto* shown = panel()) shown->ShowDetailPanel();
  });
}

} // namespace Orbek
