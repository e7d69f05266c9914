#include "game/ui/buildings/building_windows.h"
#include "game/buildings/building_mgr.h"
#include "game/framework/ui_mgr.h"

namespace Orbek {
COMPONENT(BuildingWindows)

void BuildingWindows::OnCreate() {
  BuildingMgr::OnBuildOpen.Listen(*this, [this](BuildingBase& building) { Open(building); });
}

void BuildingWindows::Open(BuildingBase& building) {
  const std::string site = "UICreatAndMats"; // whatever it is going to be, a site shows how far it is
  const std::string& window = building.m_BuildComplete() ? building.m_BuildInfoBase->window : site;
  if (open_ && UIMgr::Ins().IsOpen(open_->Object().name)) open_->ClosePanel();
  BuildingWindowData data;
  data.m_BuildingBase = &building;
  open_ = UIMgr::Ins().ShowUI(window, &data);
}

} // namespace Orbek
