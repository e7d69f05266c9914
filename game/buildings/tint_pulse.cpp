#include "game/buildings/tint_pulse.h"

namespace Orbek {

void TintPulse::Start(const SceneObject& models, vec4 color) {
  Stop();
  value_ = 0.5f;
  rising_ = true;
  for (Model* model : models.GetAllBelow<Model>(true)) {
    const std::string& name = model->SharedMaterial()->name;
    if (name.find("fengge2") == name.npos && name.find("simple") == name.npos) continue;
    Material& material = model->OwnMaterial();
    material.Set("_color_change2", 1.f);
    material.Set("_change_a", color);
    tinted_.push_back(model);
  }
}

void TintPulse::Step(float seconds) {
  if (tinted_.empty()) return;
  value_ += rising_ ? seconds : -seconds;
  if (value_ >= 1 || value_ <= 0.5f) rising_ = value_ <= 0.5f;
  for (auto& model : tinted_)
    if (model) model->OwnMaterial().Set("_jianbian_2", value_);
}

void TintPulse::Stop() {
  for (auto& model : std::exchange(tinted_, {}))
    if (model) {
      model->OwnMaterial().Set("_jianbian_2", 1.f);
      model->OwnMaterial().Set("_color_change2", 0.f);
    }
}

} // namespace Orbek
