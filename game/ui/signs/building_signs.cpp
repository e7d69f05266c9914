/*
 * Keeps the signs over a building in step with its state. Events for materials, endurance and hit
 * points open or refresh the bars and set their timers; OnFrame runs the timers down and takes
 * away what no longer applies. Until the building has a save, OnFrame deals with the placing
 * buttons alone. Every sign has its own Ref, which is filled on demand and dropped again, at the
 * latest in OnDestroy. MoveSigns does the same for the buttons of a building that is being moved.
 */
#include "game/ui/signs/building_signs.h"
#include "game/buildings/build_info_base.h"
#include "game/state/player_data_mgr.h"
#include "game/villagers/ai_mgr.h"

namespace Orbek {
COMPONENT(BuildingSigns)
COMPONENT(MoveSigns)

namespace {

constexpr float HPSeconds = 1.5f; // after the last change
constexpr float WorkSeconds = 1;

} // namespace

void BuildingSigns::OnCreate() {
  building_ = Get<BuildingBase>();
  building_->m_OnFillMatChanage.Listen(*this, [this] { ShowWork(); });
  building_->m_OnFillEduranceChanage.Listen(*this, [this] { ShowWork(); });
  building_->m_OnHPChanage.Listen(*this, [this] { ShowHP(); });
}

void BuildingSigns::OnDestroy() {
  WorldUIMgr::Drop(m_CreatWorldUI);
  HideWork();
  WorldUIMgr::Drop(m_NotHaveBuildTip);
  WorldUIMgr::Drop(burning_);
  WorldUIMgr::Drop(m_BuildHPBar);
  WorldUIMgr::Drop(AIBuildUIControl_);
}

void BuildingSigns::OnFrame() {
  BuildingBase& building = *building_;
  if (!building.m_BuildSave) {
    if (auto* buttons = WorldUIMgr::Need(m_CreatWorldUI, "BuildCreatUI", *building.m_CreatUIPos, true))
      buttons->SetData(building);
    return;
  }
  WorldUIMgr::Drop(m_CreatWorldUI);

  const float passed = InWorld().clock.Delta();
  m_ShowHpTime -= passed;
  // ShowHP sets this timer to 1.5 seconds after a blow and to 0 at full health, so the bar of a
  // mended building goes with the next frame.
  if (m_ShowHpTime <= 0) WorldUIMgr::Drop(m_BuildHPBar);

  // A delivery shows for a moment even where nobody stays to build.
  workTime_ -= passed;
  // ShowWork sets workTime_ to a second again, so a delivery takes the tip away and brings the bar
  // back until that second has passed.
  const bool idle = building.isPopNum && workTime_ <= 0;
  if (building.m_IsFillEndurance() || idle) HideWork();
  else if (!m_CreatMatBar && !m_CreatBuildBar) ShowWork();
  if (!idle) WorldUIMgr::Drop(m_NotHaveBuildTip);
  else if (!m_NotHaveBuildTip && WorldUIMgr::Need(m_NotHaveBuildTip, "WUI_NotHaveBuildTip", WorkPos())) {
    // Reached only when the tip has just been made, so this is done once for each tip.
    m_NotHaveBuildTip->site = building_;
    m_NotHaveBuildTip->Object().MoveFirst();
  }
  ShowBurning();
}

// ---- construction ----

SceneObject& BuildingSigns::WorkPos() const {
  return building_->m_BuildComplete() ? *building_->m_BarUIPos : *m_SiteUIPos;
}

void BuildingSigns::ShowWork() {
  const BuildingBase& building = *building_;
  // The events may also come before the building is placed or when it is finished; then neither
  // bar nor timer may start.
  if (!building.m_BuildSave || building.m_IsFillEndurance()) return;
  workTime_ = WorkSeconds;
  // Materials come first, endurance after them. Once the materials are complete their bar is
  // dropped, so that it doesn't stay beside the next one.
  if (!building.m_IsFillMats()) {
    if (auto* bar = WorldUIMgr::Need(m_CreatMatBar, "WUI_CreatMatBar", WorkPos()))
      bar->SetData(building.m_CurrFillMats(), building.m_CreatBuildMinorMats());
    return;
  }
  WorldUIMgr::Drop(m_CreatMatBar);
  if (auto* bar = WorldUIMgr::Need(m_CreatBuildBar, "WUI_CreatBuildBar", WorkPos()))
    bar->SetData(float(building.m_CurrEndurance()), float(building.m_CreatEndurance()));
}
void BuildingSigns::HideWork() {
  WorldUIMgr::Drop(m_CreatMatBar);
  WorldUIMgr::Drop(m_CreatBuildBar);
}

// ---- hit points ----

void BuildingSigns::ShowHP() {
  const int now = building_->g_CurrHP(), all = building_->g_MaxHP();
  m_ShowHpTime = now < all ? HPSeconds : 0;
  if (now >= all) return;
  // Must be read before Need fills the Ref. Otherwise every bar would count as old, and a fresh
  // one would begin with a shrinking back.
  const bool isNew = !m_BuildHPBar;
  if (auto* bar = WorldUIMgr::Need(m_BuildHPBar, "WUI_BuildHPBar", *building_->m_BarUIPos))
    bar->SetData(float(now), float(all), isNew);
}

void BuildingSigns::ShowBurning() {
  const bool alone = building_->m_BuildComplete() && building_->m_BuildInfoBase->IsFire() &&
                     building_->_MonkeyHelp().empty() && !AIMgr::Ins().ISMonkeyNum(1);
  if (!alone) return WorldUIMgr::Drop(burning_);
  if (auto* tip = WorldUIMgr::Need(burning_, "WUI_BurningTip", *building_->m_BarUIPos)) tip->building = building_;
}

// ---- those inside ----

AIBuildUIControl& BuildingSigns::Badge() {
  WorldUIMgr::Need(AIBuildUIControl_, "AIBuildUIControl", *building_->m_BarUIPos);
  return *AIBuildUIControl_;
}
UIBuildItem* BuildingSigns::ShowAIBuildUI(int x) { return Badge().OnShow(x); }
void BuildingSigns::ShowAIBuildUI(bool isZZZ) {
  // isDayOrNight is true by day. A call for sleepers does nothing then: it neither makes a badge
  // nor hides one that is up.
  if (!isZZZ || !GMData::Data().mDayData.isDayOrNight) Badge().OnShow(isZZZ);
}
void BuildingSigns::HideAIBuildUI() {
  // Only hides the residents' side and keeps the badge for later; one that was never asked for
  // isn't made just to be hidden.
  if (AIBuildUIControl_) AIBuildUIControl_->OnHide();
}

// ---- moving ----

void MoveSigns::OnStart() {
  auto& control = *Get<MoveBuildContral>();
  buttons_ = WorldUIMgr::Ins().CreatWordUI<WBuildControlUI>("BuildControlUI", true);
  if (!buttons_) return;
  buttons_->SetTarget(*control.m_ShowControlTran);
  buttons_->SetData(control);
}
void MoveSigns::OnDestroy() { WorldUIMgr::Drop(buttons_); }

} // namespace Orbek
