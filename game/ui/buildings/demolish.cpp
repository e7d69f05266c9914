/*
 * Asks before a building is taken down and says what would be lost with it. The text is renewed
 * while the window is open, and confirming closes this window and the one that opened it before
 * the building goes.
 */
#include "game/ui/buildings/demolish.h"
#include "engine/core/timers.h"
#include "game/framework/game_event_system.h"
#include "game/framework/language_mgr.h"
#include "game/framework/math_tools.h"
#include "game/state/global_function.h"
#include "game/tables/resource_tables.h"
#include "game/ui/buildings/building_value.h"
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
  ShowLoss();
  // Dwellers and stock can change while the player hesitates, so the loss is counted again twice a
  // second.
  Every(Showing(), 0.5, 0.5, [this] { ShowLoss(); });
  if (const auto* level = building.g_DataLvInfo()) m_BuildIcon->SetSprite(level->IconABName + "/" + level->Icon);
  GameEventSystem::OnNeedChanageBuildFunction.Listen(Showing(), [this] {
    if (!GlobalFunction::g_CanDestoryBuildFunction()) ClosePanel();
  });
}

void UIDestoryBuild::ShowLoss() {
  if (!mPanelData.m_BuildingBase) return;
  const BuildingBase& building = *mPanelData.m_BuildingBase;
  const int dwellers = int(AIMgr::Ins().Dwellers(building).size());
  const ValueShown stock = BuildingValue::Ask("stock", building);
  // Only one loss is named, and people go before goods: with 3 dwellers and 200 in stock, only the
  // dwellers are mentioned. A building that tells no stock has a count of 0 and gets the plain
  // question.
  const std::string words = [&] {
    if (dwellers > 0) return LanguageMgr::GetNewTranstion(texts::t5::demolish_home, dwellers);
    if (stock.taken <= 0) return LanguageMgr::GetNewTranstion(texts::t5::demolish);
    const auto& goods = PZBMainRes_DataGetter::GetDataByID(stock.resource).name;
    return LanguageMgr::GetNewTranstion(texts::t5::demolish_store, LanguageMgr::GetNewTranstion(goods),
                                        MathToolss::GetLongString(stock.taken));
  }();
  m_DestoryDes->Set(words);
}

void UIDestoryBuild::AffirmDestory() {
  // Asked again at the press, since demolishing may have become forbidden.
  if (!GlobalFunction::g_CanDestoryBuildFunction()) return;
  // Taken before the windows close, as their closing may clear the data it comes from.
  const Ref<BuildingBase> building = mPanelData.m_BuildingBase;
  if (mPanelData.m_OpenUIBase) mPanelData.m_OpenUIBase->ClosePanel();
  ClosePanel();
  if (building) building->DestroyBuild();
}

} // namespace Orbek
