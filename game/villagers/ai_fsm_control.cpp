// A villager's life and work. His walks, needs, errands and states have files of their own.
#include "game/villagers/ai_fsm_control.h"
#include "engine/core/random.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/framework/pool_mgr.h"
#include "game/map/wild_mine.h"
#include "game/state/global_function.h"
#include "game/tables/building_kind.h"
#include "game/tables/raid_tables.h"
#include "game/villagers/ai_am_control.h"
#include "game/villagers/ai_mgr.h"
#include "game/villagers/ai_mode.h"
#include "game/villagers/ai_move.h"
#include "game/villagers/ai_tips_control.h"
#include "game/villagers/loads.h"
#include "game/villagers/states/states.h"

namespace Orbek {
COMPONENT(AIFSMControl)

namespace {
constexpr int Looks = 5;
} // namespace

// ---- what he does ----

bool AIFSMControl::Wish(FSMStateType state, DeathType cause) {
  if (mFSMStateType() == FSMStateType::Death) return false;
  if (state == FSMStateType::Death) deathType_ = cause;
  return machine_.Wish(state);
}

ALStateShowType AIFSMControl::m_ALStateShowType() const {
  if (mFSMStateType() == FSMStateType::Idle) return ALStateShowType::CanNotWork;
  return mFSMStateType() == FSMStateType::Rest ? ALStateShowType::Beill : ALStateShowType::Health;
}

void AIFSMControl::OnCreate() {
  aIMove = Get<AIMove>();
  aITipsControl = Get<AITipsControl>();
}

void AIFSMControl::OnStart() {
  AddStates(machine_, *this);
  machine_.Begin(FSMStateType::Idle);
}

void AIFSMControl::OnFixed() {
  if (!machine_.Due() || inArms) return;
  ShowMode(mFSMStateType() != FSMStateType::None);
  machine_.Apply();
}
void AIFSMControl::OnLate() { machine_.Update(); }

void AIFSMControl::ShowMode(bool show) {
  if (aiMode_Obj) aiMode_Obj->SetActive(show);
}

bool AIFSMControl::IsAfter(const Component& thing) const {
  switch (mFSMStateType()) {
  case FSMStateType::Collection:
  case FSMStateType::bonfire:
    return wildMine.get() == &thing;
  case FSMStateType::GoHunting:
    return LockAnimal.get() == &thing;
  case FSMStateType::Hos:
    return InjuryAI.get() == &thing;
  default:
    return false;
  }
}
bool AIFSMControl::Helps(const BuildingBase& site) const {
  if (aIData->build_Type == AIBuild_Type::idle || aIData->build_Type == AIBuild_Type::garrison ||
      aIData->build_id() != site.g_OnlyID())
    return false;
  switch (mFSMStateType()) {
  case FSMStateType::Collection:
  case FSMStateType::TransportIng:
  case FSMStateType::buildIng:
  case FSMStateType::RepairBuild:
    return true;
  default:
    return false;
  }
}

// ---- his life ----

void AIFSMControl::IsStart(std::shared_ptr<AIData> record) {
  aIData = std::move(record);
  Wish(FSMStateType::None);
  if (aIData->isInjury) Wish(FSMStateType::Death, DeathType::injury); // nobody survives that overnight
  ExecuteState(true);
  WatchNeeds();
}

void AIFSMControl::NeedOnDestroy() {
  PutBack(*this);
  if (aITipsControl) aITipsControl->NeedOnDestroy();
}

// ---- work ----

BuildingBase* AIFSMControl::WorkBuilding() const { return BuildingMgr::Ins().Find(aIData->build_id()); }
BuildingBase* AIFSMControl::Home() const { return BuildingMgr::Ins().Find(aIData->dwellingg_OnlyID); }

void AIFSMControl::ExecuteState(bool isSta) {
  if (isSta) AddMode(AIMode_Type::mIntiMode);
  AIData& data = *aIData;
  BuildingBase* building = WorkBuilding();
  switch (data.build_Type) {
  case AIBuild_Type::None:
  case AIBuild_Type::build:
    if (!building) {
      Wish(FSMStateType::Death, DeathType::eat);
      return;
    }
    if (isSta && int(building->_MonkeyHelp().size()) >= building->m_Construction()) break; // others had taken his place
    if (!building->m_IsFillMats()) Wish(FSMStateType::Collection);
    else if (!building->m_IsFillEndurance()) Wish(FSMStateType::buildIng);
    else break;
    return;
  case AIBuild_Type::garrison:
    if (!building || building->g_OnlyID() != data._build_id) break;
    if (isSta) Wish(FSMStateType::ChangeBuild);
    else Wish(building->g_BuildIsWareHouse() ? FSMStateType::Collection : FSMStateType::Idle);
    if (isSta && building->g_BuildIsWareHouse()) AddMode(AIMode_Type::buildMode);
    if (std::find(building->_MonkeyGarr.begin(), building->_MonkeyGarr.end(), this) == building->_MonkeyGarr.end())
      building->AddGarrAI(*this);
    return;
  default: // who was at a fire doesn't simply go back: he asks like everybody else whether he is needed
    break;
  }
  DisDwelling();
  Wish(FSMStateType::Idle);
}

void AIFSMControl::SetDispatchAI(int build_id) {
  BuildingBase* building = BuildingMgr::Ins().Find(build_id);
  if (!building) return;
  PutBack(*this);
  AIData& data = *aIData;
  data.num = 0;
  data._build_id = build_id;
  data.build_Type = AIBuild_Type::garrison;
  if (AIModeControl) AIModeControl->SetHildTool();
  building->AddGarrAI(*this);
  AIMgr::Ins().DispatchAIFSMControl(*this, building->m_BuildFunType());
}

BuildFunType AIFSMControl::BuildType() const {
  const BuildingBase* building = aIData->build_Type == AIBuild_Type::garrison ? WorkBuilding() : nullptr;
  return building ? building->m_BuildFunType() : BuildFunType::None;
}
bool AIFSMControl::_isBuildHaveHome() const { return !KindOf(BuildType()).lodges; }
bool AIFSMControl::isHaveHome() const {
  const FSMStateType state = mFSMStateType();
  return _isBuildHaveHome() && state != FSMStateType::Rest && state != FSMStateType::InvadeIng &&
         state != FSMStateType::Death;
}

void AIFSMControl::DisDwelling() {
  PutBack(*this);
  aIData->_build_id = 0;
  aIData->build_Type = AIBuild_Type::idle;
}
void AIFSMControl::OnRemoveBuild() {
  DisDwelling();
  if (aIData->dwellingg_OnlyID > 0) Wish(FSMStateType::Rest);
}

// ---- looks ----

void AIFSMControl::AddMode(AIMode_Type aIMode_) {
  if (!aiMode_Obj) return;
  const std::string plain = "1_Mode_1"; // the same on all islands
  const BuildingBase* building = aIMode_ == AIMode_Type::mIntiMode ? nullptr : WorkBuilding();
  std::string name = building ? building->m_DataInfo().WrokerPreName : plain;
  if (name.size() <= 1) {
    name = plain;
    LogInfo("模型加载出错" + name);
  }
  if (std::exchange(mModeName, name) == name) return;

  PoolMgr& pool = PoolMgr::Ins();
  if (aIAmControl) pool.Despawn(&aIAmControl->Object());
  aIAmControl = nullptr;
  SceneObject* model = pool.Spwan(name, aiMode_Obj.get());
  if (!model) return;
  model->transform.Reset();
  aIAmControl = &model->GetOrAdd<AIAmControl>();
  if (aIData->_AIModeId == -1) aIData->_AIModeId = ruleRandom.Int(1, Looks + 1);
  AIModeControl = GlobalFunction::GetAIMode(*model, aIData->_AIModeId,
                                            aIData->build_Type == AIBuild_Type::garrison ? aIData->_build_id : -1);
}

// ---- danger ----

bool AIFSMControl::IsNotAttack() {
  const FSMStateType state = mFSMStateType();
  return !Object().Active() || !aiMode_Obj || !aiMode_Obj->ActiveSelf() || state == FSMStateType::None ||
         state == FSMStateType::Death || _HealthValue <= 0;
}

// A beast strikes. Who isn't armed falls ill or dies.
bool AIFSMControl::IsInjured(float _ATK, Animal* LockAnimal) {
  const bool armed = KindOf(BuildType()).fights;
  if (!armed) {
    if ((LockAnimal && LockAnimal->PZBAnimal().mild == 1) || ruleRandom.Int(0, 2) == 0) {
      _HealthValue = 0;
      Wish(FSMStateType::Rest);
      return true;
    }
    _ATK = aIData->HP + 1;
  }
  if (aIData->HP - _ATK <= 0) {
    aIData->HP = 0;
    Wish(FSMStateType::Death, armed ? DeathType::beast : DeathType::bite);
    return true;
  }
  if (ui_pos) DeductHp(int(aIData->HP), int(aIAttribute.HP()), *ui_pos);
  aIData->HP -= _ATK;
  return false;
}

} // namespace Orbek
