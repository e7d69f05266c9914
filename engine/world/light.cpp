/*
 * Blends the sun between two times of day: Turn sets both ends, OnFrame moves part_ from 0 to 1,
 * and Now works out the mix. A point light enters the stage's list and, when disabled, takes back
 * its marks on the ground.
 */
#include "engine/world/light.h"
#include "engine/content/content.h"
#include "engine/core/save_graph.h"
#include "engine/world/stage.h"

namespace ember {
COMPONENT(MainLight)
COMPONENT(PointLight)

void MainLight::OnCreate() {
  if (const auto bytes = Use<Content>().Read(times + ".light"))
    if (const auto read = GraphFromBytes<TimesOfDay>(*bytes)) all_ = *read;
  Turn(time, 0);
}
void MainLight::OnEnable() { Use<Stage>().mainLights.Enter(*this); }
void MainLight::OnDisable() { Use<Stage>().mainLights.Leave(*this); }

void MainLight::Turn(const std::string& to, float seconds) {
  const Lighting* found = all_.times.Find(to);
  if (!found) {
    if (!all_.times.empty()) LogError("There is no time of day \"" + to + "\" in " + times + ".");
    return;
  }
  // Must come before to_ and part_ change: a turn begun halfway through another starts from the
  // mix, without a jump.
  from_ = Blend(from_, to_, glm::smoothstep(0.f, 1.f, part_)); // as it is seen now
  to_ = *found;
  time = to;
  // Without a duration the turn is done at once, and OnFrame doesn't divide by 0.
  part_ = seconds > 0 ? 0.f : 1.f;
  seconds_ = seconds;
}

void MainLight::OnFrame() {
  if (part_ < 1) part_ = std::min(1.f, part_ + InWorld().clock.Delta() / seconds_);
}

Lighting MainLight::Now() const {
  Lighting now = Blend(from_, to_, glm::smoothstep(0.f, 1.f, part_));
  // Tints only the copy; otherwise a turn begun midway would take the tint into from_ and apply it
  // twice.
  now.sun *= vec3(color) * intensity;
  return now;
}

void PointLight::OnEnable() { Use<Stage>().pointLights.Enter(*this); }
void PointLight::OnDisable() {
  Use<Stage>().pointLights.Leave(*this);
  footprint_.Clear();
  marked_ = vec4(0); // it leaves its mark again when it comes back
}

} // namespace ember
