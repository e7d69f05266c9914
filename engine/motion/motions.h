// Components that play clips. They go on once a frame, after all tweens.
#pragma once
#include "engine/core/world.h"

namespace ember {

class MotionComponent : public Component {
public:
  void OnEnable() override;

protected:
  friend class Motions;
  virtual void Advance(float seconds) = 0;
  // Tells the components on this object, as long as `goesOn` says so.
  void Tell(const std::vector<std::string_view>& events, const std::function<bool()>& goesOn);

private:
  bool listed_ = false;
};

class Motions : public System {
public:
  static constexpr Step Steps[] = {Step::Clips};
  void OnStep(Step) override;

private:
  friend class MotionComponent;
  std::vector<Ref<MotionComponent>> playing_;
};

} // namespace ember
