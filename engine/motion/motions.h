// Components that play clips. They go on once a frame, after all tweens.
#pragma once
#include "engine/core/world.h"

namespace ember {

// A component that plays clips is one of these, too, and adds itself whenever it is enabled.
class PlaysClips {
protected:
  ~PlaysClips() = default;

private:
  friend class Motions;
  virtual void Advance(float seconds) = 0;
  bool listed_ = false;
};

class Motions : public System {
public:
  static constexpr Step Steps[] = {Step::Clips};
  void OnStep(Step) override;

  template <class T> void Add(T& component) { Add(component, component); }

  // Tells the components on the object of each event, as long as `goesOn` says so.
  static void Tell(SceneObject& object, const std::vector<std::string_view>& events,
                   const std::function<bool()>& goesOn);

private:
  struct Playing {
    Ref<Component> component;
    PlaysClips* player; // the same one
  };
  void Add(Component& component, PlaysClips& player);
  std::vector<Playing> playing_;
};

} // namespace ember
