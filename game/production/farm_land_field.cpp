/*
 * Shows the plants of one bed and changes their models at scattered moments. Grow sets the common
 * stage and a countdown for each plant, and OnFrame runs these down and shows the new stage as
 * each ends.
 */
#include "game/production/farm_land_field.h"
#include "engine/core/random.h"
#include "engine/motion/tween.h"

namespace Orbek {
namespace {
constexpr std::array Crops = {"carrot", "maize", "potato", "pumpkin", "tomato", "wheat"};
constexpr float Together = 0.5f; // seconds within which all have changed
} // namespace

void FarmLandField::Plant(int level, const std::vector<vec3>& places, int stage) {
  for (auto& plant : plants_) plant.model->Object().Destroy();
  plants_.clear();
  // Levels 0 and 1 both give the first crop, and 9 gives the last.
  crop_ = Crops[size_t(std::clamp(level, 1, int(Crops.size()))) - 1];
  stage_ = stage;
  waiting_ = 0;
  for (vec3 place : places) {
    SceneObject& object = Object().AddChild(crop_);
    object.transform.SetPosition(place);
    object.transform.SetLocalEuler({0, lookRandom.Float(0, 360), 0});
    plants_.push_back({&object.Add<Model>()});
    if (stage >= 0) Show(plants_.back());
  }
}

void FarmLandField::Show(FarmLandPlant& plant) {
  // Stage 1 of maize is the model "maize1"; bare ground has an empty name.
  plant.model->SetModel(stage_ < 0 ? "" : crop_ + std::to_string(stage_));
  Tween(*this).Scale(plant.model, 1, 0.4f).From(0.6f).Ease(Ease::OutBack);
}

void FarmLandField::Grow(int stage, float seconds) {
  stage_ = stage;
  waiting_ = int(plants_.size());
  // For 10 seconds they change between 9.4 and 9.9. The floor keeps due above zero, which OnFrame
  // takes for already changed.
  for (auto& plant : plants_) plant.due = std::max(0.01f, seconds - lookRandom.Float(0.1f, 0.1f + Together));
}

void FarmLandField::OnFrame() {
  if (waiting_ == 0 || stopped_) return;
  for (auto& plant : plants_) {
    if (plant.due <= 0) continue;
    plant.due -= InWorld().clock.Delta();
    if (plant.due > 0) continue;
    --waiting_;
    Show(plant);
  }
}

} // namespace Orbek
