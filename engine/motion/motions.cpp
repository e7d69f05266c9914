/*
 * Moves the listed players on once a step and hands clip events to components. A player stays
 * listed while its component runs; an exception is logged and doesn't keep the others from their
 * turn.
 */
#include "engine/motion/motions.h"

namespace ember {

void Motions::Add(Component& component, PlaysClips& player) {
  if (!std::exchange(player.listed_, true)) playing_.push_back({&component, &player});
}

void Motions::Tell(SceneObject& object, const std::vector<std::string_view>& events,
                   const std::function<bool()>& goesOn) {
  if (events.empty()) return;
  std::vector<Ref<Component>> hearers;
  for (auto& component : object.Components()) hearers.push_back(component.get());
  for (std::string_view name : events)
    for (auto& hearer : hearers) {
      if (!goesOn()) return;
      if (!hearer.Hears()) continue;
      try {
        hearer->OnClipEvent(std::string(name));
      } catch (...) { LogException("the clip event " + std::string(name)); }
    }
}

void Motions::OnStep(Step) {
  const float seconds = World::Get().clock.Delta();
  for (size_t i = 0; i < playing_.size(); ++i) { // events may bring others
    // A copy, because Advance may lead to Add, which can move the vector's contents.
    const Playing playing = playing_[i];
    if (!playing.component.Hears() || !playing.component->Running()) continue;
    try {
      playing.player->Advance(seconds);
    } catch (...) { LogException("a clip"); }
  }
  // Clearing listed_ lets Add take the player again later. When the component is gone, its player
  // isn't touched.
  std::erase_if(playing_, [](const Playing& playing) {
    return !playing.component || !(playing.player->listed_ = playing.component->Running());
  });
}

} // namespace ember
