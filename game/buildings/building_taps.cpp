// What taps mean for buildings.
#include "engine/ui/pointer.h"
#include "game/buildings/building_mgr.h"
#include "game/framework/raycast_mgr.h"
#include "game/framework/tag_mgr.h"
#include "game/tables/static_value.h"

namespace Orbek {

void BuildingMgr::HearTaps() {
  RaycastMgr::tapped.Listen(*this, [](SceneObject& tapped) {
    if (auto* building = tapped.Get<BuildingBase>()) building->OnPlayerLickBuild();
  });
}

// The buttons that belong to placing lie on the buildings' layer; any other one ends it. The menu that is just closing
// hears nothing any more.
void BuildingMgr::BuildLickUpData() {
  if (!m_IsSelectPattern || !Use<Input>().Pressed() || !Use<Pointers>().Heard()) return;
  const auto button = Use<Pointers>().ButtonUnder();
  if (button && button->layer != StaticValue::m_BuildLayer && button->tag != TagMgr::GetTag(TagType::Monster)) Cancle();
}

} // namespace Orbek
