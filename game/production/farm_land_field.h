// A bed with nine plants. They grow while it is worked, each at a moment of its own.
#pragma once
#include "engine/world/model.h"
#include "game/tables/orbek.h"

namespace Orbek {

class FarmLandField : public Component {
public:
  // Plants the crop of a building's level at these places, at a stage: 0 to 2, or -1 for bare ground.
  void Plant(int level, const std::vector<vec3>& places, int stage);
  // Towards the end of so many seconds they reach a stage; -1: they are reaped.
  void Grow(int stage, float seconds);
  void StopGrow(bool stop) { stopped_ = stop; }
  void OnFrame() override;

private:
  struct FarmLandPlant {
    Ref<Model> model;
    float due = 0; // seconds until it changes
  };
  void Show(FarmLandPlant& plant);
  std::vector<FarmLandPlant> plants_;
  std::string crop_;
  int stage_ = -1;
  int waiting_ = 0; // plants that will change
  bool stopped_ = false;
};

} // namespace Orbek
