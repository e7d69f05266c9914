/*
 * Listens for tapped buildings and opens the matching window, closing the one opened before. A
 * burning building gets a warning instead, and an unfinished one the window for sites.
 */
#include "game/ui/buildings/building_windows.h"
#include "game/buildings/building_mgr.h"
#include "game/framework/tips.h"
#include "game/framework/ui_mgr.h"
#include "game/villagers/ai_mgr.h"
#include "texts/10.h"
#include "texts/5.h"

namespace Orbek {
COMPONENT(BuildingWindows)

void BuildingWindows::OnCreate() {
  BuildingMgr::OnBuildOpen.Listen(*this, [this](BuildingBase& building) { Open(building); });
  BuildingMgr::OnBuildUplevelCallBack.Listen(*this, [](BuildingBase& building) {
    if (building.m_BuildFunType() == BuildFunType::LightHouse) ShowGameTip(texts::t5::view);
  });
}

void BuildingWindows::Open(BuildingBase& building) {
  // If somebody helps there already, or ISMonkeyNum(1) holds, the warning is enough. Otherwise the
  // window of people opens with it.
  if (building.m_BuildComplete() && building.m_BuildInfoBase->IsFire()) {
    if (!building._MonkeyHelp().empty() || AIMgr::Ins().ISMonkeyNum(1)) return ShowGameRedTip(texts::t10::burning);
    UIMgr::Ins().ShowUI("UIPeopleMgr"); // where one calls somebody off
    return ShowGameRedTip(texts::t10::burning_alone);
  }
  const std::string site = "UICreatAndMats"; // whatever it is going to be, a site shows how far it is
  const std::string& window = building.m_BuildComplete() ? building.m_BuildInfoBase->window : site;
  // The window may have been closed by other means since, so it is closed here only if UIMgr still
  // has it open.
  if (open_ && UIMgr::Ins().IsOpen(open_->Object().name)) open_->ClosePanel();
  BuildingWindowData data;
  data.m_BuildingBase = &building;
  open_ = UIMgr::Ins().ShowUI(window, &data);
}

} // namespace Orbek
