/*
 * Looks up each skeleton event by name when it fires, so actions may be added after OnStart.
 */
#include "game/framework/skeleton_anim_play.h"

namespace Orbek {
COMPONENT(SkeletonAnimPlay)

void SkeletonAnimPlay::OnStart() {
  GetSkeletonView().events.Listen(*this, [this](const std::string& event) {
    if (auto action = _EventAction.find(event); action != _EventAction.end()) action->second();
  });
}

} // namespace Orbek
