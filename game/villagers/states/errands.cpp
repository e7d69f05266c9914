// Errands that a building orders, and keeping the lighthouse's fire.
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/lighthouse.h"
#include "game/map/wm_mgr.h"
#include "game/state/global_function.h"
#include "game/tables/constants.h"
#include "game/tables/static_value.h"
#include "game/villagers/ai_am_control.h"
#include "game/villagers/ai_mode.h"
#include "game/villagers/ai_move.h"
#include "game/villagers/states/states.h"
#include "game/villagers/strokes.h"

namespace Orbek {
namespace {

// From store to store until he has enough, then to whoever wants it.
class HamalState : public VillagerState {
public:
  using VillagerState::VillagerState;

  void OnEnter() override {
    isArrive = _isHamalArrive = false;
    Data().SetItemID(owner.errand._Hamal_id);
    ToStore();
  }

  void OnStay() override {
    if (Moves()) {
      owner.carrySpeed = Const_DataGetter::Data().carrySpeed;
    } else if (_isHamalArrive) {
      _isHamalArrive = false;
      Complete();
    } else if (isArrive) {
      delayed += Passed();
      if (owner.PlayHamalAnime(false) || delayed < owner.errand.delayed) return;
      isArrive = false;
      if (owner.errand._Hamal_num < owner.errand._Need_num) ToStore();
      else ToGoal();
    } else {
      Play(AAnimeType::_idle);
    }
  }

private:
  void ToStore() {
    auto& errand = owner.errand;
    const ISaveResBuildable* store = owner.NextStore();
    BuildingBase* building = store ? store->g_BuildingBase() : nullptr;
    if (!building) return Without();
    delayed = 0;
    owner.SetMove(
        errand._Hamal_num > 0 ? MoveType::carry : MoveType::walk, building->GetMinimumGrid(Here()),
        building->Where().Position(), [this, from = Ref(building)] { AtStore(from); }, AIMoveDistanceType::buildTarget);
  }

  void AtStore(const Ref<BuildingBase>& building) {
    auto& errand = owner.errand;
    if (errand.HamalArrive) errand.HamalArrive();
    auto* store = building ? GlobalFunction::StoreAt(*building, errand._Hamal_id) : nullptr;
    const int taken = store ? std::min(store->g_CurrSaveNum(), errand._Need_num - errand._Hamal_num) : 0;
    if (taken > 0) store->UseMaterial(taken);
    Data().num = errand._Hamal_num += taken;
    isArrive = true;
  }

  // No store has any.
  void Without() {
    auto& errand = owner.errand;
    if (errand._Hamal_num > 0 || errand.hamalType == HamalType::commonType) return ToGoal();
    if (owner.m_lightHouseBuild) owner.m_lightHouseBuild->isBonfire = true;
    Wish(FSMStateType::bonfire);
  }

  void ToGoal() {
    const Ref<SceneObject>& named = owner.errand.HamalPos;
    BuildingBase* building = owner.WorkBuilding();
    if (!named && !building) return Wish(FSMStateType::Idle);
    const vec3 to = named ? named->transform.Position() : building->_GetMinimumGrid(Here());
    Go(Data().num > 0 ? MoveType::carry : MoveType::walk, to, named ? to : building->Where().Position(),
       AIMoveDistanceType::buildTarget, _isHamalArrive);
  }

  void Complete() {
    const auto complete = owner.errand.HamalComplete;
    if (complete) complete();
    if (owner.errand.hamalType == HamalType::BonfireType) return;
    if (owner.AIModeControl) owner.AIModeControl->SetHildItemMT();
    Data().num = 0;
    Wish(owner.errand._Hamal_fSMState);
  }

  bool isArrive = false, _isHamalArrive = false;
  float delayed = 0;
};

// The keeper waits until the fire wants wood. Without any in store he cuts it himself.
class BonfireState : public VillagerState {
public:
  using VillagerState::VillagerState;

  void OnEnter() override {
    isArrive = false;
    _colleCD = -1;
  }
  void OnExit() override { owner.wildMine = nullptr; }

  void OnStay() override {
    LightHouseBuild* fire = owner.m_lightHouseBuild.get();
    if (!fire) return Wish(FSMStateType::ChangeBuild);
    if (fire->isBonfire && fire->g_NeedMatID() == StaticValue::WoodPropID) Gather();
    else Serve(*fire);
  }

private:
  void Gather() {
    if (Moves()) return;
    if (!owner.wildMine) {
      isArrive = false;
      owner.wildMine = WMMgr::Ins().GetWildMine(WildMinesType::_wood, owner.GetWildMinePOS(true));
      if (!owner.wildMine) return Play(AAnimeType::_idle);
    }
    const vec3 node = owner.wildMine->Where().Position();
    if (!isArrive || !MoveData::IsTraget(Here(), node, 2)) {
      isArrive = false;
      strokes_.Begin();
      return Go(MoveType::walk, node, node, AIMoveDistanceType::resTarget, isArrive);
    }
    if (!strokes_.Land(*owner.wildMine, owner.aIAmControl.get(), owner.aIAttribute, Passed())) return;
    if (!owner.wildMine->IsCollect()) return void(owner.wildMine = nullptr);
    Data().SetItemID(StaticValue::WoodPropID);
    owner.Strike(-1, "<color=#FF0000>{0}+{1}</color>");
    const double now = owner.InWorld().clock.Now();
    if (_colleCD < 0) _colleCD = now;
    if (now - _colleCD < Const_DataGetter::Data().ColleCD && !owner.IsBpaQality()) return;
    owner.wildMine = nullptr;
    Wish(FSMStateType::ChangeBuild);
  }

  void Serve(LightHouseBuild& fire) {
    if (!owner.isParaBolInti) return;
    fire.isBonfire = false;
    if (Data().num > 0) return Wish(FSMStateType::ChangeBuild);
    if (!Moves()) Play(AAnimeType::_idle);
    if (fire.g_NeedMatNum() > 0) {
      if ((fEve -= Passed()) > 0) return;
      fEve = Asks;
      fire.Hamal(owner);
    } else if (!IsDay()) {
      Wish(FSMStateType::Rest);
    } else if (BuildingBase* work = owner.WorkBuilding();
               work && !Moves() && glm::distance(Here(), work->GetMinimumGrid(Here())) >= Strayed) {
      Wish(FSMStateType::ChangeBuild);
    }
  }

  static constexpr float Asks = 1.5f, Strayed = 3.5f;
  bool isArrive = false;
  Strokes strokes_;
  float fEve = Asks;
  double _colleCD = -1;
};

} // namespace

void AddErrands(StateMachine<FSMStateType>& machine, AIFSMControl& owner) {
  machine.AddState<HamalState>(FSMStateType::Hamal, owner);
  machine.AddState<BonfireState>(FSMStateType::bonfire, owner);
}

} // namespace Orbek
