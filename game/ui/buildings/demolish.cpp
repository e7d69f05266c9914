#include "game/ui/buildings/demolish.h"
#include "game/framework/game_event_system.h"
#include "game/framework/language_mgr.h"
#include "game/state/global_function.h"
#include "game/ui/buildings/building_window.h"
#include "game/villagers/ai_mgr.h"
#include "texts/5.h"

namespace Orbek {
COMPONENT(UIDestoryBuild)

void UIDestoryBuild::OnInit() {
  ClosedBy({m_CloseBigBtn, m_CloseBtn, m_CancleBtn});
  m_AffirmBtn->clicked.Listen(*this, [this] { AffirmDestory(); });
}

void UIDestoryBuild::OnShow() {
  Object().MoveLast();
  const BuildingBase& building = *mPanelData.m_BuildingBase;
  m_BuildName->Set(BuildingWindow::Title(building));
  const int dwellers = int(AIMgr::Ins().Dwellers(building).size());
  LanguageMgr::SetTranstion(m_DestoryDes.get(), dwellers ? texts::t5::demolish_home : texts::t5::demolish, {dwellers});
  if (const auto* level = building.g_DataLvInfo()) m_BuildIcon->SetSprite(level->IconABName + "/" + level->Icon);
  GameEventSystem::OnNeedChanageBuildFunction.Listen(Showing(), [this] {
    if (!GlobalFunction::g_CanDestoryBuildFunction()) ClosePanel();
  });
}

void UIDestoryBuild::AffirmDestory() {
  if (!GlobalFunction::g_CanDestoryBuildFunction()) return;
  const Ref<BuildingBase> building = mPanelData.m_BuildingBase;
  if (mPanelData.m_OpenUIBase) mPanelData.m_OpenUIBase->ClosePanel();
  ClosePanel();
  if (building) building->DestroyBuild();
}

} // namespace Orbek
