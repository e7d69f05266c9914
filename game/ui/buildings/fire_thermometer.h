// On later islands the fire's window shows the weather that its light stands against: snow, or heat.
#pragma once
#include "game/ui/buildings/building_panel.h"

namespace Orbek {

class FireThermometer : public BuildingPanel {
public:
  Ref<SceneObject> Thermometer;
  Ref<SceneObject> m_ToxicScope, ThermometerScope, ThermometerScope3; // the sign of each island
  FIELDS(Thermometer, m_ToxicScope, ThermometerScope, ThermometerScope3)

protected:
  void Show() override;
};

} // namespace Orbek
