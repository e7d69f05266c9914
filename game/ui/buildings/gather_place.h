#pragma once
#include "game/ui/buildings/building_panel.h"

namespace Orbek {

// On a button: the player shows the villagers of a storehouse where to gather.
class GatherPlace : public BuildingPanel {
public:
  void OnCreate() override;

protected:
  void Show() override;
};

} // namespace Orbek
