/*
 * Shows its button only for buildings with a WareHouseBuildingInfo, and on a click swaps the
 * window for the selection of a place.
 */
#include "game/ui/buildings/gather_place.h"
#include "engine/ui/button.h"
#include "game/framework/ui_base.h"
#include "game/ui/signs/ware_house_select.h"

namespace Orbek {
COMPONENT(GatherPlace)

void GatherPlace::OnCreate() {
  Get<Button>()->clicked.Listen(*this, [this] {
    // Fetched before the window closes, so that the last call needs nothing more from this panel.
    const Ref<WareHouseBuildingInfo> store = Building().m_BuildInfoBase->Get<WareHouseBuildingInfo>();
    Object().GetAbove<UIBase>()->ClosePanel();
    WareHouseResSelect::ShowSelect(*store);
  });
}
void GatherPlace::Show() { Object().SetActive(Building().m_BuildInfoBase->Get<WareHouseBuildingInfo>()); }

} // namespace Orbek
