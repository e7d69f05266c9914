// A coloured glow that pulses over the models of a building: selected, or about to move.
#pragma once
#include "engine/world/model.h"
#include "game/tables/orbek.h"

namespace Orbek {

class TintPulse {
public:
  static constexpr vec4 NoPlace{.96f, .34f, .25f, 1}; // where a building can't stand
  void Start(const SceneObject& models, vec4 color);
  void Step(float seconds);
  void Stop();

private:
  std::vector<Ref<Model>> tinted_;
  float value_ = 0.5f; // up to 1 and back
  bool rising_ = true;
};

} // namespace Orbek
