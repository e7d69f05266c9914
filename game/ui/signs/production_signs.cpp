/*
 * Shows what goes on in a running building: rings for workers, a bar for a batch, signs for
 * trouble, and the badge for patients or residents. Rings and batch are written every frame, the
 * rest about every half second. Guests are handled even where there is no ProductionBuildInfo;
 * everything else needs one. The badge belongs to the BuildingSigns on the same object, so
 * OnDestroy drops only the signs that are held here.
 */
#include "game/ui/signs/production_signs.h"
#include "engine/world/model.h"
#include "game/buildings/building_base.h"
#include "game/guide/guide_mgr.h"
#include "game/production/batch_build_info.h"
#include "game/production/crew.h"
#include "game/production/home.h"
#include "game/production/hospital.h"
#include "game/state/player_data_mgr.h"
#include "game/ui/signs/building_signs.h"

namespace Orbek {
COMPONENT(ProductionSigns)
namespace {
constexpr float LookEvery = 0.5f;
constexpr vec3 OverTheHead{0, 1.7f, 0};
} // namespace

void ProductionSigns::OnStart() { building_ = Get<BuildingBase>(); }

void ProductionSigns::OnFrame() {
  if (!building_->m_BuildIsRun()) return;
  // Tried again each frame until it succeeds; for other kinds of building maker_ stays null.
  if (!maker_) maker_ = dynamic_cast<ProductionBuildInfo*>(building_->m_BuildInfoBase.get());
  if (maker_) {
    ShowRings();
    ShowBatch();
  }
  look_ -= InWorld().clock.Delta();
  if (look_ > 0) return;
  look_ = LookEvery;
  ShowGuests();
  if (!maker_) return;
  ShowTrouble();
  ShowLight();
}

// One sign at most, and none while a guide leads: it could lie over what he points at.
void ProductionSigns::ShowTrouble() {
  // A fire or a guide turns the trouble into 0 instead of returning early, so that signs which are
  // already up are taken down too.
  const int trouble = maker_->IsFire() || GuideMgr::Leads() ? 0 : maker_->g_Trouble();
  if (trouble == ProductionBuildInfo::Full) WorldUIMgr::Need(full_, "WUI_WareHouseFullTip", *building_->m_BarUIPos);
  else WorldUIMgr::Drop(full_);
  if (trouble <= 0) return WorldUIMgr::Drop(missing_);
  // A positive trouble is the id of the missing material, so it goes straight to the icon.
  if (auto* sign = WorldUIMgr::Need(missing_, "WUI_NotHaveNeedMatTip", *building_->m_BarUIPos)) sign->SetData(trouble);
}

void ProductionSigns::ShowRings() {
  const Crew* crew = maker_->Get<Crew>();
  if (!crew) return;
  // Rings whose work has stopped go first. The list can have gaps, so an empty Ref is passed over.
  for (size_t i = 0; i < rings_.size(); ++i)
    if (rings_[i] && !crew->Working(int(i))) WorldUIMgr::Drop(rings_[i]);
  for (const Crew::Hand& hand : crew->Hands()) {
    // A crew that works together shares ring 0 over the building; otherwise a hand has the ring of
    // its poltID. A poltID of 3 makes the list four long, even if the places before it are empty.
    const size_t place = crew->together ? 0 : size_t(hand.poltID);
    if (!crew->Working(int(place))) continue;
    if (rings_.size() <= place) rings_.resize(place + 1);
    if (!rings_[place]) {
      rings_[place] = WorldUIMgr::Ins().CreatWordUI<WUI_WorkerCircle>("WorkerCircle");
      if (!rings_[place]) return;
      rings_[place]->SetTarget(crew->together ? building_->Object() : hand.worker->Object(), OverTheHead);
    }
    rings_[place]->m_ImagBar->SetFillAmount(crew->Progress(int(place)));
  }
}

void ProductionSigns::ShowBatch() {
  const auto* kiln = dynamic_cast<BatchBuildInfo*>(maker_.get());
  if (!kiln || !kiln->m_IsCreat()) return WorldUIMgr::Drop(batch_);
  // Progress is a share already, hence the 1 as greatest value.
  if (auto* bar = WorldUIMgr::Need(batch_, "WUI_CoalCreat", *building_->m_BarUIPos)) bar->SetData(kiln->Progress(), 1);
}

void ProductionSigns::ShowGuests() {
  auto* signs = Get<BuildingSigns>();
  if (const auto* hospital = dynamic_cast<HospitalBuildInfo*>(building_->m_BuildInfoBase.get())) {
    const auto treatments = hospital->Treatments();
    // Runs up to the most rows ever used, so those of patients who left are hidden: after three
    // treatments and then one, rows 1 and 2 are switched off. Counting up from 0 also keeps the
    // order in which the badge can make new rows.
    for (size_t i = 0; i < std::max(treatments.size(), patients_); ++i) {
      UIBuildItem* row = signs->ShowAIBuildUI(int(i));
      // A negative entry hides its row, but the row keeps its place.
      const bool treated = i < treatments.size() && treatments[i] >= 0;
      row->Object().SetActive(treated);
      if (treated) row->Fillamount(treatments[i]);
    }
    patients_ = std::max(treatments.size(), patients_);
  } else if (const auto* home = dynamic_cast<HomeBuildingInfo*>(building_->m_BuildInfoBase.get())) {
    const bool ill = home->_HealthShow();
    // Illness goes before sleep and shows by day too. The hour is tested here as well, because by
    // day ShowAIBuildUI would ignore the call and leave last night's sign up; this way
    // HideAIBuildUI is reached.
    if (ill || (home->_isSleep() && !GMData::Data().mDayData.isDayOrNight)) signs->ShowAIBuildUI(!ill);
    else signs->HideAIBuildUI();
  }
}

void ProductionSigns::ShowLight() {
  const Crew* crew = maker_->Get<Crew>();
  // Where there is a crew, only hands at work light the model; otherwise the building's own number
  // decides.
  const bool staffed = crew ? crew->AtWork() > 0 : maker_->g_CurrMonkeyNum() > 0;
  if (SceneObject* shown = maker_->g_CurrShowModel())
    if (auto* model = shown->Get<Model>()) model->fire = staffed ? 1 : 0;
}

void ProductionSigns::OnDestroy() {
  WorldUIMgr::Drop(full_);
  WorldUIMgr::Drop(missing_);
  WorldUIMgr::Drop(batch_);
  for (auto& ring : rings_) WorldUIMgr::Drop(ring);
}

} // namespace Orbek
