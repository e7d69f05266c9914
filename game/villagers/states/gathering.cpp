// Choosing a job, gathering in the wild, and bringing it home: the everyday round.
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/put_building.h"
#include "game/map/wm_mgr.h"
#include "game/scene/map_cw_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/constants.h"
#include "game/tables/resource_tables.h"
#include "game/tables/static_value.h"
#include "game/villagers/ai_am_control.h"
#include "game/villagers/ai_mode.h"
#include "game/villagers/loads.h"
#include "game/villagers/states/states.h"
#include "game/villagers/strokes.h"

namespace Orbek {

namespace {

constexpr float Thinks = 3;    // seconds between two decisions, and between two looks for a node
constexpr float AtTheNode = 2; // no farther
constexpr float Unloading = 0.2f;

class IdleState : public VillagerState {
public:
  using VillagerState::VillagerState;

  void OnEnter() override {
    _IdleCD = 0;
    mood_ = 0;
    if (!owner.mood.empty() && owner.aIAmControl) {
      mood_ = Shown;
      owner.aIAmControl->PlayAnimation(std::exchange(owner.mood, ""));
    } else {
      Decide();
    }
  }

  void OnStay() override {
    if (mood_ > 0) {
      if ((mood_ -= Passed()) <= 0) Decide();
      return;
    }
    if (!Moves()) Play(AAnimeType::_idle);
    if ((_IdleCD += Passed()) < Thinks) return;
    _IdleCD = 0;
    if (Data().build_Type == AIBuild_Type::garrison) {
      if (!Moves()) Wish(owner.Store() ? FSMStateType::Collection : FSMStateType::ChangeBuild);
    } else if (!TakeOnWork()) {
      Data().build_Type = AIBuild_Type::idle;
      Data()._build_id = 0;
      Wish(FSMStateType::Collection);
    }
  }

private:
  void Decide() {
    if (owner._HealthValue <= 0) return Wish(FSMStateType::Rest);
    switch (Data().build_Type) {
    case AIBuild_Type::garrison:
      if (!IsDay() && owner._isBuildHaveHome()) Wish(FSMStateType::Rest);
      else if (owner.Store()) Wish(FSMStateType::Collection);
      else _IdleCD = 2, Wish(FSMStateType::ChangeBuild);
      break;
    case AIBuild_Type::idle:
      if (!TakeOnWork()) Wish(FSMStateType::Collection);
      break;
    default:
      break;
    }
  }

  static constexpr float Shown = 1.8f;
  float _IdleCD = 0, mood_ = 0;
};

class CollectionState : public VillagerState {
public:
  using VillagerState::VillagerState;

  void OnEnter() override {
    _SeekWM = 0;
    _colleCD = -1;
    _isCollect = false;
    wildMinesType = owner.GetWildMinesTypeOrID();
    isWarehouse = Builds() && owner.Warehouse();
    if (isWarehouse) return;
    if (Data()._id == -1 || BagIsFull()) {
      Wish(FSMStateType::TransportIng);
    } else if (wildMinesType > GrowsUpTo) {
      if (Data().num > 0) Wish(FSMStateType::TransportIng);
    } else {
      Seek(true);
    }
  }

  void OnStay() override {
    if (isWarehouse || Moves()) return;
    if (!_isCollect) return Wait();
    if (!owner.wildMine) return NextNode();
    const vec3 node = owner.wildMine->Where().Position();
    if (!MoveData::IsTraget(Here(), node, AtTheNode)) return GoToNode();
    if (!strokes_.Land(*owner.wildMine, owner.aIAmControl.get(), owner.aIAttribute, Passed()))
      return StopWhenPointless();
    if (!owner.wildMine->IsCollect()) return NextNode();
    owner.Strike(0, "<color=#FFA000>{0}+{1}</color>");
    if (Loaded()) {
      Leave();
      Wish(FSMStateType::TransportIng);
    }
  }

  void OnExit() override { Leave(); }

private:
  bool Builds() const { return Data().build_Type == AIBuild_Type::build || Data().build_Type == AIBuild_Type::None; }
  bool Works() const { return Data().build_Type == AIBuild_Type::garrison; }
  void Leave() {
    _isCollect = false;
    owner.wildMine = nullptr;
  }

  // Without a free node he brings what he has, or rests.
  void Seek(bool first) {
    if (!owner.wildMine)
      owner.wildMine = WMMgr::Ins().GetWildMine(WildMinesType(wildMinesType), owner.GetWildMinePOS(first));
    if (owner.wildMine) return GoToNode();
    if (Data().num > 0) Wish(FSMStateType::TransportIng);
    else if (Builds()) Wish(FSMStateType::Idle);
    else if (!Works()) Wish(FSMStateType::Rest);
  }
  void GoToNode() {
    _isCollect = false;
    strokes_.Begin();
    const vec3 node = owner.wildMine->Where().Position();
    Go(MoveType::walk, node, node, AIMoveDistanceType::resTarget, _isCollect);
  }
  void NextNode() {
    Leave();
    Seek(false);
  }

  // Nothing to work at: he looks again now and then.
  void Wait() {
    Play(AAnimeType::_idle);
    if ((_SeekWM += Passed()) < Thinks) return;
    _SeekWM = 0;
    if (wildMinesType <= GrowsUpTo) return Seek(false);
    if (Data().num > 0) return Wish(FSMStateType::TransportIng);
    if (!Builds()) return;
    const BuildingBase* site = owner.WorkBuilding();
    if (site && site->CanGoOn()) OnEnter(); // there is some now, or something else is wanted
    else Wish(FSMStateType::Idle);          // he is of more use elsewhere, and be it gathering food
  }

  // Whoever works for a store fills his bag in any case, and waits there for room.
  void StopWhenPointless() {
    if (Works()) return;
    if (Builds()) {
      const BuildingBase* site = owner.WorkBuilding();
      if (site && !site->m_IsFillMats()) return;
      Leave();
      Wish(FSMStateType::TransportIng);
    } else if (BuildingMgr::Ins().IsHaveNeedRepairBuild().first || BuildingMgr::Ins().IsHaveNeedBuild().first) {
      Data().num = 0;
      Wish(FSMStateType::Idle);
    }
  }

  bool BagIsFull() const {
    const BuildingBase* camp = Works() ? owner.WorkBuilding() : nullptr;
    const float bag = camp ? float(camp->m_BuildInfoBase->g_CurrBagCapicityAdd()) : 0;
    return bag > 0 ? owner.IsBuildQality(bag) : owner.IsBpaQality();
  }
  bool Loaded() {
    if (Works()) {
      const double now = owner.InWorld().clock.Now();
      if (_colleCD < 0) _colleCD = now;
      if (now - _colleCD < PZBMainRes_DataGetter::GetDataByID(Data()._id).ColleCD && !BagIsFull()) return false;
      _colleCD = -1;
      return true;
    }
    const BuildingBase* site = owner.WorkBuilding();
    return BagIsFull() || (Builds() && site && site->IsAddTempFillMats(Data()._id));
  }

  int wildMinesType = 0;
  bool isWarehouse = false, _isCollect = false;
  Strokes strokes_;
  float _SeekWM = 0;
  double _colleCD = -1;
};

class TransportIngState : public VillagerState {
public:
  using VillagerState::VillagerState;

  void OnEnter() override {
    isvTarget = m_IsFill = false;
    HamalSPcd = Unloading;
    BuildingBase* goal = Goal();
    if (!goal) return Wish(FSMStateType::Idle);
    const bool builds = Data().build_Type != AIBuild_Type::idle && Data().build_Type != AIBuild_Type::garrison;
    const vec3 to = builds ? goal->GetBuildGrid(Here(), AIBuild_Type::build) : goal->GetMinimumGrid(Here());
    Go(Data().num > 0 ? MoveType::carry : MoveType::walk, to, goal->Where().Position(),
       Data().build_Type == AIBuild_Type::idle ? AIMoveDistanceType::None : AIMoveDistanceType::buildTarget, isvTarget);
    owner.carrySpeed = Const_DataGetter::Data().carrySpeed;
  }

  void OnStay() override {
    if (Moves()) return;
    if (isvTarget) {
      if ((HamalSPcd -= Passed()) > 0) return;
      isvTarget = false;
      if (owner.AIModeControl) owner.AIModeControl->SetHildTool();
      Deliver();
    } else if (m_IsFill && !owner.IsCurWHFill()) {
      Deliver();
    } else {
      Play(AAnimeType::_idle);
    }
  }

private:
  BuildingBase* Goal() const {
    if (Data().build_Type == AIBuild_Type::idle) return BuildingMgr::Ins().m_BoatBuild.get();
    return owner.WorkBuilding();
  }
  void Fly(int id, int num, BuildingBase& to) {
    if (num > 0) MapCWMgr::Ins().AddParaBol(id, num, owner.Object(), to.Object());
  }
  void Bring(int id, int num, BuildingBase& to) {
    if (num > 0) MapCWMgr::Ins().Bring(id, num, owner.Object(), to.Object());
  }

  void Deliver() {
    BuildingBase* goal = Goal();
    if (!goal) return Wish(FSMStateType::Idle);
    const int id = Data()._id, num = std::exchange(Data().num, 0);
    FSMStateType next = FSMStateType::Collection;
    if (Data().build_Type == AIBuild_Type::idle) {
      const int meat = num * PZBMainRes_DataGetter::GetDataByID(id).exchange;
      if (meat > 0) GlobalFunction::AddProp(StaticValue::RouPropID, meat);
      Bring(StaticValue::RouPropID, meat, *goal);
    } else if (ISaveResBuildable* store = owner.Store()) {
      const int fits = std::min(num, store->Room());
      store->AddMaterial(id, fits);
      Bring(id, fits, *goal);
      Data().num = num - fits;
      m_IsFill = Data().num > 0; // he waits with the rest
      if (m_IsFill) return;
    } else if (Data().build_Type == AIBuild_Type::garrison) {
      next = FSMStateType::Idle;
    } else {
      Fly(id, num, *goal);
      if (num > 0) Data().num = std::max(0, goal->FillMats(id, num));
      PutBack(owner);
      if (id <= 0 || goal->IsTempFillMats(id)) {
        Data().SetItemID(goal->GetTempFillMatsID());
        if (Data()._id == -1) next = FSMStateType::buildIng;
      }
    }
    Wish(next);
  }

  bool isvTarget = false, m_IsFill = false;
  float HamalSPcd = 0;
};

} // namespace

void AddGathering(StateMachine<FSMStateType>& machine, AIFSMControl& owner) {
  machine.AddState<IdleState>(FSMStateType::Idle, owner);
  machine.AddState<CollectionState>(FSMStateType::Collection, owner);
  machine.AddState<TransportIngState>(FSMStateType::TransportIng, owner);
}

} // namespace Orbek
