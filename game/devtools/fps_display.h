#pragma once
#include "engine/core/rounding.h"
#include "game/tables/orbek.h"

namespace Orbek {

// Counts frames per second, in periods of half a second.
class FPSDisplay {
public:
  float fpsMeasuringDelta = 0.5f;
  float m_FPS = 0;
  float GetFPS() const { return m_FPS; }
  void Update(float deltaTime) {
    ++frames_;
    timePassed_ += deltaTime;
    if (timePassed_ <= fpsMeasuringDelta) return;
    m_FPS = float(RoundEven(frames_ / timePassed_));
    timePassed_ = 0;
    frames_ = 0;
  }

private:
  float timePassed_ = 0;
  int frames_ = 0;
};

} // namespace Orbek
