// Lies on the island round the tower or barracks whose window is open, as far as that reaches.
#pragma once
#include "game/ui/buildings/building_panel.h"

namespace Orbek {

class RangeRing : public BuildingPanel {
public:
  void OnDisable() override;

protected:
  void Show() override;

private:
  Ref<SceneObject> ring_;
};

} // namespace Orbek
