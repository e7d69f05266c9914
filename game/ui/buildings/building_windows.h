// Opens the window that a tapped building names. One is open at a time: another building takes its place.
#pragma once
#include "game/ui/buildings/building_window.h"

namespace Orbek {

class BuildingWindows : public Component {
public:
  void OnCreate() override;

private:
  void Open(BuildingBase& building);
  Ref<UIBase> open_;
};

} // namespace Orbek
