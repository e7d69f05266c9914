#include "game/ui/store/open_chest.h"
#include "engine/core/timers.h"
#include "game/framework/music_mgr.h"

namespace Orbek {

void OpenChest(UIBase& window, Skeleton& chest, std::function<void()> then) {
  constexpr double Light = 0.4, Breath = 0.6;
  window.Get<Group>()->interactable = false; // nobody closes it over what comes now
  MusicMgr::Ins().PlayMusicEff(SoundType::Box_Open);
  chest.Play("open");
  After(
      window, Light + Breath,
      [&window, then = std::move(then)] {
        if (!window.Closing()) window.Get<Group>()->interactable = true;
        then();
      },
      TimeKind::Unscaled);
}

} // namespace Orbek
