// Light: the sun with the times of day, and single lamps and fires.
#pragma once
#include "engine/content/check.h"
#include "engine/core/object.h"
#include "engine/render/scenery.h"
#include "engine/world/ground_map.h"

namespace ember {

// The settings of a .light file: day, dusk, night and dawn.
struct TimesOfDay {
  OrderedMap<std::string, Lighting> times;
  FIELDS(times)
};

// The one main light.
class MainLight : public Component {
public:
  std::string times = "light/times"; // a .light file
  std::string time = "day";
  vec4 color{1}; // both on top of the sun's own
  float intensity = 1;

  // Goes over to another time of day. An unknown one logs and changes nothing.
  void Turn(const std::string& time, float seconds = 2);
  // The light at this moment.
  Lighting Now() const;

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;
  FIELDS(times, time, color, intensity)
  void Check(ContentCheck& check) override { check.Needs(times, "light"); }

private:
  TimesOfDay all_;
  Lighting from_, to_;
  float part_ = 1, seconds_ = 1; // how much of the way is done
};

// Lights the ground around it. A beacon, such as a lighthouse, lights the whole island, models and all; there is one.
class PointLight : public Component {
public:
  float intensity = 1;
  float size = 1;      // 1 lights some 2.6 units, as a lantern does
  float bright = 0.8f; // how much light lies below it; from 0.8 on, snow melts
  bool beacon = false; // lights models, too, from its own height
  void OnEnable() override;
  void OnDisable() override;
  FIELDS(intensity, size, bright, beacon)

private:
  friend class Stage;
  Footprint footprint_;
  vec4 marked_{0};
};

} // namespace ember
