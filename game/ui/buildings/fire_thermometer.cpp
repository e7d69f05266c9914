/*
 * Hides the thermometer on island 1, and from island 2 on lets the island's number choose among
 * the three signs.
 */
#include "game/ui/buildings/fire_thermometer.h"
#include "game/framework/show.h"
#include "game/state/player_data_mgr.h"

namespace Orbek {
COMPONENT(FireThermometer)

void FireThermometer::Show() {
  const int island = PlayerDataMgr::CurChapterID();
  Thermometer->SetActive(island > 1);
  ShowOnly<SceneObject>({m_ToxicScope, ThermometerScope, ThermometerScope3}, island);
}

} // namespace Orbek
