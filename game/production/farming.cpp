/*
 * Times the work on fields, reckons their yield and keeps the visible plants in step with it.
 * LoadFields builds the beds from the crew's places and the saved phases; after that the crew's
 * OnPhase lets a bed grow and OnBreak halts it. A shared field uses the same code with a single
 * bed and a cycle divided by its workers.
 */
#include "game/production/farming.h"
#include "engine/core/rounding.h"
#include "game/buildings/building_base.h"
#include "game/state/game_mgr.h"

namespace Orbek {
COMPONENT(FarmlandBuildInfo)
COMPONENT(CroplandBuildInfo)
namespace {
// The values index PhaseTimes, and up to CutGrass they are also the stage reached at the end of
// the phase.
enum Phase : int { Sowing, Watering, CutGrass, Harvest }; // each leaves the plants a stage further
}

float FarmlandBuildInfo::HarvestResNum() const {
  return Round2(1 + Card() + GameMgr::GetTyBuff(TyType::Seed) - Frost(1)) * float(m_DataLvInfo()->CreatNum);
}
float FarmlandBuildInfo::g_CurrCreatTime() const {
  return Round2(1 - GameMgr::GetTyBuff(TyType::Planting) + Frost(0)) * m_DataLvInfo()->CostTime;
}
std::vector<float> FarmlandBuildInfo::PhaseTimes() const {
  // Buffs and frost act on the first three phases alone: of 20 seconds each gets (20 - 2.499) / 3,
  // about 5.83.
  const float each = (CycleTime() - harvestTime) / 3;
  return {each, each, each, harvestTime};
}
// At least 1, so an empty field doesn't divide by zero.
float CroplandBuildInfo::GetCurWorkTotalTime() const { return GetCurCDTime() / float(std::max(1, g_CurrMonkeyNum())); }
float CroplandBuildInfo::CrewTime() const { return g_CurrCreatTime() / float(std::max(1, g_CurrMonkeyNum())); }
float CroplandBuildInfo::PerMinute(int workers) const {
  // Each worker also shortens the cycle, so three hands go through three times as many.
  return ProductionBuildInfo::PerMinute(workers) * float(workers);
}

// ---- the plants ----

int FarmlandBuildInfo::Beds() const { return int(Get<Crew>()->GetWorkPos().plotPos.size()); }

// Rebuilds all beds from scratch. Without plant positions there are none, and OnPhase and OnBreak
// then do nothing.
void FarmlandBuildInfo::LoadFields() {
  const PlotWorkPosParm& at = Get<Crew>()->GetWorkPos();
  for (auto& field : FarmLandFieldList) field->Object().Destroy();
  FarmLandFieldList.clear();
  for (size_t bed = 0; bed < size_t(Beds()) && !at.plantPos.empty(); ++bed) {
    SceneObject& object = Object().AddChild("FarmLandField");
    FarmLandFieldList.push_back(&object.Add<FarmLandField>());
    // Crew::OnPlace has made workPlaces at least as long as plotPos.
    const WorkPlace& saved = g_SaveData()->workPlaces[bed];
    if (Beds() > 1) { // a single one belongs to the building's model
      object.transform.SetPosition(at.plotPos[bed]);
      object.Add<Model>().SetModel(saved.used ? "field_Use" : "field_Des");
    }
    std::vector<vec3> plants;
    for (size_t i = 0; i < at.plantPos.size(); ++i) plants.push_back(at.Plant(bed, i));
    // A phase brings its stage only at its end, so phase 2 starts from stage 1, and phase 0 or an
    // unpaid cycle from bare ground.
    FarmLandFieldList.back()->Plant(g_BuildingBase().g_BuildLevel(), plants, saved.paid ? saved.phase - 1 : -1);
  }
}
void FarmlandBuildInfo::OnPhase(int place) {
  // All who share a single bed lead to index 0, whatever their place.
  const size_t bed = Beds() == 1 ? 0 : size_t(place);
  const WorkPlace& saved = g_SaveData()->workPlaces[bed];
  if (bed >= FarmLandFieldList.size()) return;
  // Lifts the halt that OnBreak has set.
  FarmLandFieldList[bed]->StopGrow(false);
  if (auto* ground = FarmLandFieldList[bed]->Get<Model>(); ground && ground->model != "field_Use")
    ground->SetModel("field_Use");
  if (saved.paid)
    FarmLandFieldList[bed]->Grow(saved.phase == Harvest ? -1 : saved.phase, PhaseTimes()[size_t(saved.phase)]);
}
void FarmlandBuildInfo::OnBreak(int place) {
  const size_t bed = Beds() == 1 ? 0 : size_t(place);
  if (bed < FarmLandFieldList.size()) FarmLandFieldList[bed]->StopGrow(true);
}

void FarmlandBuildInfo::OnAiInitComplete() {
  WorkshopBuildInfo::OnAiInitComplete();
  // A building that doesn't run yet gets its beds in OnCreatComplete.
  if (m_BuildIsRun()) LoadFields();
}
void FarmlandBuildInfo::OnCreatComplete() {
  WorkshopBuildInfo::OnCreatComplete();
  LoadFields();
}
void FarmlandBuildInfo::OnLevelUpComplete() {
  WorkshopBuildInfo::OnLevelUpComplete();
  // The crop depends on the level, so the beds are planted anew.
  LoadFields();
}
void FarmlandBuildInfo::OnCompleteMoveBuild() {
  WorkshopBuildInfo::OnCompleteMoveBuild();
  LoadFields();
}

} // namespace Orbek
