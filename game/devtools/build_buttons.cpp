/*
 * Draws the developers' buttons for whatever is open, anew in each frame that ShowBuildButtons is
 * called. The build menu goes first and gets a button for each building in the build order;
 * without it, the first building window that isn't closing gets buttons for its own building.
 */
#include "game/devtools/build_buttons.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/catche_table.h"
#include "game/buildings/lighthouse.h"
#include "game/devtools/button_column.h"
#include "game/framework/language_mgr.h"
#include "game/framework/ui_mgr.h"
#include "game/ui/build/build_menu.h"
#include "game/ui/buildings/building_window.h"

namespace Orbek {
namespace {

void AnyBuilding() {                                      // without asking what it costs
  ButtonColumn left{.y = 144}, right{.x = 560, .y = 144}; // below the one that opens the tests
  bool odd = false;
  // The flag flips with every row, so the buttons go left, right, left, and both columns grow
  // evenly.
  for (const auto* row : CatcheTable::m_BuildOrder)
    if (((odd = !odd) ? left : right).Press(LanguageMgr::GetNewTranstion(row->Name))) {
      UIMgr::Ins().HideUI<UIBuCreat>();
      return BuildingMgr::Ins().CreatBuild(row->ID);
    }
}

void This(BuildingBase& building) {
  ButtonColumn column{.x = 560};
  if (building.m_IsFillEndurance() && column.Press("直接升级")) building.UpLevelBuild();
  if (!building.m_IsFillEndurance() && column.Press("立即完成")) building.Debug_CreatComplete();
  // Any other building has no LightHouseBuild, and the button isn't drawn.
  if (auto* lighthouse = building.m_BuildInfoBase->Get<LightHouseBuild>(); lighthouse && column.Press("加满燃料"))
    lighthouse->DebugAddMat();
}

} // namespace

void ShowBuildButtons() {
  if (UIMgr::Ins().IsOpen("UIBuCreat")) return AnyBuilding();
  for (const BuildingWindow* window : World::Get().Persistent().GetAllBelow<BuildingWindow>())
    if (!window->Closing()) return This(window->Building());
}

} // namespace Orbek
