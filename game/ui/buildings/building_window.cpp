/*
 * Runs the window of one building: its title, frost, tools, and the camera behind it. OnShow
 * settles which building is meant, listens to it, binds the panels below the window, then raises
 * the sheet, aims the camera and moves aside what blocks the view. OnHide undoes this and forgets
 * the building. Rise has to run before Aim, which needs the resting height that Rise measures.
 */
#include "game/ui/buildings/building_window.h"
#include "engine/physics/physics.h"
#include "engine/ui/canvas.h"
#include "engine/ui/tween_ui.h"
#include "engine/world/camera.h"
#include "game/buildings/building_mgr.h"
#include "game/framework/camera_moves.h"
#include "game/framework/game_event_system.h"
#include "game/framework/language_mgr.h"
#include "game/framework/tips.h"
#include "game/framework/ui_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/static_value.h"
#include "game/ui/buildings/building_panel.h"
#include "game/ui/buildings/demolish.h"
#include "game/ui/raid/range_ring.h"
#include "texts/10.h"
#include "texts/56.h"

namespace Orbek {
COMPONENT(BuildingWindow)

std::string BuildingWindow::Title(const BuildingBase& building) {
  const std::string level = building.g_isMaxLevel()
                                ? LanguageMgr::GetNewTranstion(texts::t56::max)
                                : LanguageMgr::GetNewTranstion(texts::t56::lv, building.g_BuildLevel());
  return LanguageMgr::GetNewTranstion(building.m_DataInfo().Name) + "<size=32><color=#FFE48F>  " + level +
         "</color></size>";
}

void BuildingWindow::OnInit() {
  ClosedBy({BigCloseBtn, m_CloseBtn});
  if (m_DestoryBtn) m_DestoryBtn->clicked.Listen(*this, [this] { DestroyBuild(); });
  if (m_MoveBuildBtn) m_MoveBuildBtn->clicked.Listen(*this, [this] { MoveBuild(); });
  // Read once here, as the template left them: ShowTools later switches the same objects on and
  // off, and their state would no longer tell what this kind allows.
  tools_[0] = m_MoveBuildBtn && m_MoveBuildBtn->Object().ActiveSelf();
  tools_[1] = m_DestoryBtn && m_DestoryBtn->Object().ActiveSelf();
}

void BuildingWindow::OnShow() {
  Object().MoveLast();
  // Only fills a gap: a building that was handed over goes before the kind.
  if (const auto& all = BuildingMgr::Ins().OfID(mPanelData.kind); !mPanelData.m_BuildingBase && !all.empty())
    mPanelData.m_BuildingBase = all[0];
  BuildingBase& building = Building();
  building.m_OnUpLvComplete.Listen(Showing(), [this] { ShowPanel(); });
  building.m_OnDestory.Listen(Showing(), [this] { ClosePanel(); });
  building.m_BuildInfoBase->m_OnFrozenChanange.Listen(Showing(), [this](bool) { ShowPanel(); });
  GameEventSystem::OnNeedChanageBuildFunction.Listen(Showing(), [this] { ShowTools(); });
  GameEventSystem::OnBuildFire.Listen(Showing(), [this](BuildInfoBase& burning) {
    // The event tells of a fire in any building, so others are ignored.
    if (&burning != Building().m_BuildInfoBase.get()) return;
    ShowGameRedTip(texts::t10::burning);
    ClosePanel();
  });
  ShowPanel();
  ShowTools();
  BuildingPanel::Bind(Object(), building);
  Rise();
  Aim();
  Uncover();
}

void BuildingWindow::OnFrame() {
  // The sheet's height can change while it is open, which moves the middle of the free space.
  if (!Closing() && Rect::Of(*m_WindowTran)->Height() != height_) Aim();
}

void BuildingWindow::OnHide() {
  BuildingPanel::Unbind(Object());
  LookBack();
  // The list is emptied as it is taken, so the next show starts without old neighbours. One that
  // has gone meanwhile is skipped.
  for (const auto& one : std::exchange(aside_, {}))
    if (one) one->StepAside(false);
  if (mPanelData.m_BuildingBase && Building().m_BuildInfoBase) Building().m_BuildInfoBase->OnCloseSelect();
  // OnShow looks a building up by kind only when none is set, so a leftover one would be shown
  // again.
  mPanelData.m_BuildingBase = nullptr;
}

void BuildingWindow::ShowPanel() {
  m_BuildName->Set(Title(Building()));
  if (!m_FrozenMask) return;
  const bool frozen = Building().m_BuildInfoBase->g_isFrozen();
  const std::string weather = PlayerDataMgr::CurChapterID() == 3 ? "build_temp/hot" : "build_temp/cold";
  m_FrozenMask->SetSprite(weather + "_bg");
  m_FrozenMask->Object().SetActive(frozen);
  m_FrozenIcon->SetSprite(weather + "_icon");
}

void BuildingWindow::ShowTools() {
  if (tools_[0]) m_MoveBuildBtn->Object().SetActive(GlobalFunction::g_CanMoveBuildFunction());
  if (tools_[1]) m_DestoryBtn->Object().SetActive(GlobalFunction::g_CanDestoryBuildFunction());
}

void BuildingWindow::Rise() {
  Rect& sheet = *Rect::Of(*m_WindowTran);
  // Measured on the first show only; a later one could find the sheet in the middle of a slide.
  // With a rest of 0 and a height of 500 it starts at -300.
  if (!rest_) rest_ = sheet.AnchoredPosition().y;
  const float below = *rest_ - 0.6f * sheet.Height();
  Tween(*this).SlideY(sheet, *rest_, 0.5f).From(below).Ease(Ease::OutExpo).Unscaled(); // a guide may stop the game
}

void BuildingWindow::Aim() {
  constexpr float Ribbon = 44; // above the sheet
  if (!mPanelData.m_BuildingBase) return;
  height_ = Rect::Of(*m_WindowTran)->Height();
  // The share of the screen's height that is taken. A rest of 0, a height of 500 and the ribbon
  // make 544; on a canvas 1088 high that is 0.5.
  const float covered = (*rest_ + height_ + Ribbon) / CanvasSize().y;
  const vec3 at = Building().Where().Position();
  if (const float reach = ReachOf(Building()); reach > 0) return LookRound(at, reach, covered);
  const auto& size = Building().m_DataInfo().TriggerSize;
  // Looks at half the building's height and places it in the middle of the free part: with 0.5
  // covered, at 0.75 of the screen. The larger measure sets the distance, so 4 wide and 2 high
  // gives 15 + 14 = 29. Missing sizes count as 0.
  const float high = size.size() > 1 ? size[1] : 0, wide = size.empty() ? 0 : size[0];
  LookClosely(at + vec3(0, high / 2, 0), (1 + covered) / 2, 15 + 3.5f * std::max(high, wide));
}

void BuildingWindow::Uncover() {
  constexpr float Far = 40, Clear = 3.5f; // low neighbours hide nothing
  const auto camera = Camera::Main();
  const auto* own = Building().Get<Collider>();
  if (!camera || !own) return;
  const vec3 look = camera->Where().Forward(), middle = Building().Where().Position() + own->center;
  // The ray runs along the camera's view, from 40 before the building's middle to 3.5 short of it,
  // and so meets what stands between.
  for (const RayHit& hit :
       Use<Physics>().HitAll({middle - look * Far, look}, Far - Clear, LayerMask(StaticValue::m_BuildLayer))) {
    // The building itself and things that aren't buildings stay. The others are remembered, so
    // that OnHide can bring them back.
    const auto* before = hit.Object().Get<BuildingBase>();
    if (!before || before == &Building() || !before->m_BuildInfoBase) continue;
    before->m_BuildInfoBase->StepAside(true);
    aside_.push_back(before->m_BuildInfoBase);
  }
}

void BuildingWindow::DestroyBuild() {
  UIMgr::Ins().ShowUI<UIDestoryBuild>({.m_BuildingBase = mPanelData.m_BuildingBase, .m_OpenUIBase = this});
}
void BuildingWindow::MoveBuild() {
  // Held here because OnHide clears the building from the window's data.
  const Ref<BuildingBase> building = mPanelData.m_BuildingBase;
  ClosePanel();
  building->MoveBuild();
}

} // namespace Orbek
