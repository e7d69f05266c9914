/*
 * Keeps a pot of meals in the building's saved data and lets the crew refill it batch by batch.
 * Begin pays the food and feeds a hungry cook, Finish adds the meals, and lessonSaveNum hands them
 * out. Changes go through SetCurrSaveVegetable, which also reports them to the resource totals and
 * to listeners.
 */
#include "game/production/canteen.h"
#include "engine/core/rounding.h"
#include "game/buildings/building_base.h"
#include "game/state/game_mgr.h"
#include "game/state/global_function.h"
#include "game/tables/static_value.h"
#include "game/villagers/ai_fsm_control.h"

namespace Orbek {
COMPONENT(CanteenInfo)
// ---- the pot ----

int CanteenInfo::g_CurrSaveVegetable() const { return g_SaveData() ? g_SaveData()->m_MaterialNum : 0; }
void CanteenInfo::SetCurrSaveVegetable(int meals) {
  if (!g_SaveData()) return;
  // The exchange stores the new count and yields the old one: going from 8 to 7 books -1.
  const int change = meals - std::exchange(g_SaveData()->m_MaterialNum, meals);
  GlobalFunction::UpDataRes(HarvestResID(), change);
  m_OnVegetableNumChanage();
}
// All or nothing: with too few meals the pot stays as it is.
bool CanteenInfo::lessonSaveNum(int meals) {
  if (g_CurrSaveVegetable() < meals) return false;
  SetCurrSaveVegetable(g_CurrSaveVegetable() - meals);
  return true;
}

float CanteenInfo::g_CurrCreatTime() const {
  return Round2(1 - GameMgr::GetTyBuff(TyType::CookingUP) + Frost(0)) * m_DataLvInfo()->CostTime;
}
float CanteenInfo::g_CurrRecoverHungerNum() const {
  return m_DataLvInfo()->RecoverHungerNum * Round2(1 + GameMgr::GetTyBuff(TyType::Food)) * (1 + Card());
}

// Room is asked for before a batch begins: it may still overflow the pot a little.
// Who came hungry tastes until he is full: cooks never leave to eat.
bool CanteenInfo::Begin(Crew::Hand& cook, WorkPlace&) {
  // Room is tested first, so a full pot uses up no food. With 19 of 20 a batch still begins.
  const bool cooks = g_CurrSaveVegetable() < g_CurrSaveMaxNum() &&
                     GlobalFunction::UseProp(StaticValue::RouPropID, g_CookMatNum(), true);
  // A cook who begins a batch eats without lowering the pot; otherwise his meal is taken from it.
  if (cook.chrAI->_eatValue <= 0 && (cooks || lessonSaveNum(1))) cook.chrAI->_eatValue = AIAttribute::_SatietyValue();
  return cooks;
}
void CanteenInfo::Finish(vec3 at, int) {
  const int meals = Truncate(g_VegetableNum());
  SetCurrSaveVegetable(g_CurrSaveVegetable() + meals);
  OnYield(g_BuildingBase(), at, HarvestResID(), meals);
}

int CanteenInfo::g_Trouble() const {
  const auto* crew = Get<Crew>();
  if (g_CurrMonkeyNum() == 0) return g_CurrSaveVegetable() <= 0 ? HarvestResID() : 0;
  if (g_CurrSaveVegetable() >= g_CurrSaveMaxNum() || !crew) return 0;
  // all_of is true for an empty crew, hence the AtWork test.
  const bool allCook = crew->AtWork() > 0 && std::all_of(crew->Hands().begin(), crew->Hands().end(),
                                                         [&](auto& hand) { return crew->Working(hand.poltID); });
  const bool noFood = GlobalFunction::GetProp(StaticValue::RouPropID) <= g_CookMatNum();
  return noFood && !allCook ? StaticValue::RouPropID : 0;
}

// ---- guests ----

std::vector<vec3> CanteenInfo::LinePosArray() const {
  std::vector<vec3> places;
  if (const SceneObject* line = Object().Child("LinePos"))
    for (const auto& place : line->Children()) places.push_back(place->transform.Position());
  return places;
}
size_t CanteenInfo::LinePlaces() const {
  const SceneObject* line = Object().Child("LinePos");
  return line ? size_t(line->ChildCount()) : 0;
}
// On false, Crew::OnLeave returns at once and the cook keeps his place.
bool CanteenInfo::LetsGo(RestType need) const { return need != RestType::eat; }

void CanteenInfo::OnDestory() {
  // The list is emptied before the guests are sent off.
  for (auto& guest : std::exchange(m_AI_Move, {}))
    if (guest) guest->Wish(FSMStateType::Idle);
  m_AI_LineIn.clear();
  SetCurrSaveVegetable(0); // the pot goes with it
  WorkshopBuildInfo::OnDestory();
}

} // namespace Orbek
