#include "engine/motion/motions.h"

namespace ember {

void MotionComponent::OnEnable() {
  if (!std::exchange(listed_, true)) Use<Motions>().playing_.push_back(this);
}

void MotionComponent::Tell(const std::vector<std::string_view>& events, const std::function<bool()>& goesOn) {
  if (events.empty()) return;
  std::vector<Ref<Component>> hearers;
  for (auto& component : Object().Components()) hearers.push_back(component.get());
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
    const Ref<MotionComponent> component = playing_[i];
    if (!component.Hears() || !component->Running()) continue;
    try {
      component->Advance(seconds);
    } catch (...) { LogException("a clip"); }
  }
  std::erase_if(playing_, [](auto& component) { return !component || !(component->listed_ = component->Running()); });
}

} // namespace ember
