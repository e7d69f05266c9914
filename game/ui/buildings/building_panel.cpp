/*
 * Ties a panel to one building for as long as its Span lives: events and a timer registered under
 * that Span call Show.
 */
#include "game/ui/buildings/building_panel.h"
#include "engine/core/timers.h"
#include "game/framework/game_event_system.h"

namespace Orbek {

void BuildingPanel::Bind(BuildingBase& building) {
  building_ = &building;
  // Replacing the Span ends what was registered for the previous building before anything is
  // registered for the new one.
  bound_ = std::make_unique<Span>();
  const auto show = [this] { Show(); };
  for (auto* event : {&building.m_OnUpLvStart, &building.m_OnUpLvComplete, &building.m_OnGraMonkeyChanange,
                      &building.m_OnMonkeyNumChanange})
    event->Listen(Bound(), show);
  GameEventSystem::m_OnResMatChanage.Listen(Bound(), [this](int, int) { Show(); });
  building.m_BuildInfoBase->m_OnFrozenChanange.Listen(Bound(), [this](bool) { Show(); });
  Every(Bound(), 0.5, 0.5, show);
  // OnBind comes first, so that Show finds the rows and values a panel prepares there.
  OnBind();
  Show();
}

void BuildingPanel::Unbind() {
  bound_.reset();
  building_ = nullptr;
}

void BuildingPanel::Bind(const SceneObject& window, BuildingBase& building) {
  for (BuildingPanel* panel : window.GetAllBelow<BuildingPanel>(true)) panel->Bind(building);
}
void BuildingPanel::Unbind(const SceneObject& window) {
  for (BuildingPanel* panel : window.GetAllBelow<BuildingPanel>(true)) panel->Unbind();
}

} // namespace Orbek
