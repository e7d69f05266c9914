/*
 * Looks at the raid state in every frame and, when it changes, fades its object's group and
 * switches its input.
 */
#include "game/ui/raid/aside_in_raids.h"
#include "engine/ui/tween_ui.h"
#include "game/state/player_data_mgr.h"

namespace Orbek {
COMPONENT(AsideInRaids)

void AsideInRaids::OnFrame() {
  const bool fight = PlayerDataMgr::IsInvade();
  if (std::exchange(aside_, fight) == fight) return;
  Group& group = Object().GetOrAdd<Group>();
  group.interactable = group.blocks = !fight;
  Tween(*this).Fade(group, fight ? 0 : 1, 0.3f);
}

} // namespace Orbek
