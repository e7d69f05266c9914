// Light: the sun with the times of day, and single lamps and fires.
#pragma once
#include "engine/core/object.h"
#include "engine/render/world_renderer.h"

namespace ember {

// The one main light. Every scene needs one.
class MainLight : public Component {
public:
  std::string times = "light/island"; // the settings of day, dusk, night and dawn
  std::string time = "day";
  vec4 color{1}; // both on top of the sun's own
  float intensity = 1;

  // Goes over to another time of day. An unknown one changes nothing.
  void Turn(const std::string& time, float seconds = 2);
  // The light at this moment.
  const Lighting& Now() const { return now_; }

  void OnCreate() override;
  void OnFrame() override;
  FIELDS(times, time, color, intensity)

private:
  Lighting from_, to_, now_;
  float part_ = 1, seconds_ = 1;
};

// Lights what is near it. Lamps warm the ground; the strongest light of all, such as a beacon's, reaches the models.
class PointLight : public Component {
public:
  float intensity = 1;
  float range = 3;
  bool byNight = true; // fades with daylight
  void OnEnable() override;
  void OnDisable() override;
  FIELDS(intensity, range, byNight)
};

} // namespace ember
