// How far towers and barracks reach: a ring on the island.
#pragma once
#include "game/ui/buildings/building_panel.h"

namespace Orbek {

// What a tower, a barracks or a bonfire's warmth reaches; 0 for all others.
float ReachOf(const BuildingBase& building);

class RangeMark {
public:
  void Lie(const BuildingBase* round); // none for other buildings, nor for null
  void Lie(const BuildingBase* round, vec3 at);
  ~RangeMark() { Lie(nullptr); }

private:
  Ref<SceneObject> ring_;
};

// Round the building whose window is open.
class RangeRing : public BuildingPanel {
public:
  void OnDisable() override { mark_.Lie(nullptr); }

protected:
  void Show() override { mark_.Lie(&Building()); }

private:
  RangeMark mark_;
};

// Round the one that looks for its place, so that it gets one from where it reaches the gate.
class PlacingRange : public Component {
public:
  void OnFrame() override;

private:
  RangeMark mark_;
};

} // namespace Orbek
