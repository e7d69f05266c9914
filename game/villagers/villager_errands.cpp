// What a villager gathers and carries.
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/lighthouse.h"
#include "game/map/wild_mine.h"
#include "game/state/adv_buff.h"
#include "game/state/global_function.h"
#include "game/tables/constants.h"
#include "game/tables/resource_tables.h"
#include "game/villagers/ai_am_control.h"
#include "game/villagers/ai_fsm_control.h"
#include "game/villagers/ai_mode.h"
#include "game/villagers/loads.h"
#include "game/villagers/strokes.h"

namespace Orbek {
namespace {
constexpr int Fruit = 8;
}

// ---- gathering ----

int AIFSMControl::GetWildMinesTypeOrID() {
  AIData& data = *aIData;
  const BuildingBase* building = WorkBuilding();
  int id = -1;
  if (data.build_Type == AIBuild_Type::idle) id = Fruit;
  else if (data.build_Type == AIBuild_Type::garrison) id = building ? building->m_MaterialID() : -1;
  else if (building) id = building->GetTempFillMatsID();
  data.SetItemID(id);
  return id > 0 ? PZBMainRes_DataGetter::GetDataByID(id).type : 0;
}

ISaveResBuildable* AIFSMControl::Store() const {
  const BuildingBase* building = aIData->build_Type == AIBuild_Type::garrison ? WorkBuilding() : nullptr;
  if (!building || !building->g_BuildIsWareHouse()) return nullptr;
  return building->m_BuildInfoBase->Get<ISaveResBuildable>();
}
bool AIFSMControl::IsCurWHFill() const {
  const ISaveResBuildable* store = Store();
  return !store || store->Room() == 0;
}
bool AIFSMControl::IsBuildQality(float _BuildWeight) const {
  if (aIData->_id <= 0) return true;
  return float(aIData->num * PZBMainRes_DataGetter::GetDataByID(aIData->_id).weight) >=
         std::floor(_BuildWeight * AdvBuff::Gathering());
}

int AIFSMControl::Strike(int musicId, const char* doubled) {
  const BuildingBase* building = aIData->build_id() > 0 ? WorkBuilding() : nullptr;
  const float bonus = building ? float(building->m_BuildInfoBase->g_MonskeyAttAdd()) : 0;
  const int gained = StrikeNode(*wildMine, aIAttribute._CollAtt(bonus), aIData->_id, Object(), musicId, doubled);
  aIData->num += gained;
  return gained;
}

// ---- fetching from stores ----

// He takes only what is still wanted, so no load is free and no store gains.
bool AIFSMControl::Warehouse() {
  const int id = aIData->_id;
  BuildingBase* site = WorkBuilding();
  if (id <= 0 || !site) return false;
  const int load = aIAttribute.GetBpaNum(id), want = std::min(load, site->GetBuidNum(id));
  ISaveResBuildable* store = want > 0 ? GlobalFunction::GetCanGetWareHouse(id, want, Where().Position()) : nullptr;
  if (!store) return false;
  BuildingBase* from = store->g_BuildingBase();
  if (!from) return false;
  store->UseMaterial(want);
  aIData->num = want;
  SetMove(
      MoveType::walk, from->GetBuildGrid(Where().Position(), AIBuild_Type::build), from->Where().Position(),
      [this] { Wish(FSMStateType::TransportIng); }, AIMoveDistanceType::buildTarget);
  return true;
}

// The nearest store that has all that he still lacks; else the fullest one.
ISaveResBuildable* AIFSMControl::NextStore() const {
  const vec3 here = Where().Position();
  const int missing = errand._Need_num - errand._Hamal_num;
  auto* store = GlobalFunction::GetCanGetWareHouse(errand._Hamal_id, missing, here);
  return store ? store : GlobalFunction::GetCanGetWareHouse(errand._Hamal_id, here);
}

bool AIFSMControl::SetOut(Errand on, FSMStateType otherwise) {
  PutBack(*this); // of an errand that was broken off
  errand = std::move(on);
  if (errand._Need_num <= 0) errand._Need_num = aIAttribute.GetBpaNum(errand._Hamal_id);
  if (NextStore()) return Wish(FSMStateType::Hamal);
  LogInfo("没有一个符合要求的仓库");
  Wish(otherwise);
  return false;
}

bool AIFSMControl::EnterHamalState(int _id, int _num, SceneObject* _HamalPos, std::function<void()> _HamalArrive,
                                   std::function<void()> _HamalComplete, FSMStateType fSMState, float _delayed) {
  if (GlobalFunction::GetProp(_id) <= 0) return false;
  return SetOut({.hamalType = HamalType::commonType,
                 ._Hamal_id = _id,
                 ._Need_num = _num,
                 ._Hamal_fSMState = fSMState,
                 .HamalPos = _HamalPos,
                 .HamalArrive = std::move(_HamalArrive),
                 .HamalComplete = std::move(_HamalComplete),
                 .delayed = _delayed},
                fSMState);
}

bool AIFSMControl::EnterHamalState(int _id, std::function<void()> _HamalArrive, std::function<void()> _HamalComplete,
                                   float _delayed) {
  if (SetOut({.hamalType = HamalType::BonfireType,
              ._Hamal_id = _id,
              ._Hamal_fSMState = FSMStateType::ChangeBuild,
              .HamalArrive = std::move(_HamalArrive),
              .HamalComplete = std::move(_HamalComplete),
              .delayed = _delayed},
             FSMStateType::bonfire))
    return true;
  if (m_lightHouseBuild) m_lightHouseBuild->isBonfire = true;
  return false;
}

bool AIFSMControl::PlayHamalAnime(bool isInversion_reverse) {
  if (carrySpeed < 0) return false;
  carrySpeed -= InWorld().clock.Delta();
  if (AIModeControl) AIModeControl->SetHildTool();
  if (aIAmControl) {
    aIAmControl->PlayAnimation(isInversion_reverse ? AAnimeType::release : AAnimeType::inversion_reverse);
    if (carrySpeed <= 0) aIAmControl->PlayAnimation(AAnimeType::_idle);
  }
  return true;
}

} // namespace Orbek
