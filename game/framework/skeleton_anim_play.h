// Plays the 2D figures of windows and tells of their events.
#pragma once
#include "engine/ui/skeleton.h"
#include "game/tables/orbek.h"

namespace Orbek {

class SkeletonAnimPlay : public Component {
public:
  std::unordered_map<std::string, std::function<void()>> _EventAction; // by the event's name

  void LoadSkeleton(const std::string& figure) { GetSkeletonView().Load(figure); }
  Skeleton& GetSkeletonView() { return Object().GetOrAdd<Skeleton>(); }
  // `func` runs once, when the animation has come to its end.
  void PlayAnim(const std::string& animName, std::function<void()> func = {}, bool loop = false, int trackIndex = 0) {
    GetSkeletonView().Play(animName, loop, std::move(func), trackIndex);
  }
  void StopAnim(int trackIndex, float mixDuration) { GetSkeletonView().Stop(trackIndex, mixDuration); }
  void OnStart() override;
};

} // namespace Orbek
