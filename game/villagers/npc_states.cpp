// What hired hands and heroes do: build, bring fuel, and wait in the boat.
#include "game/villagers/npc_states.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/lighthouse.h"
#include "game/buildings/put_building.h"
#include "game/map/wm_mgr.h"
#include "game/scene/map_cw_mgr.h"
#include "game/state/cd_mgr.h"
#include "game/state/cooldown_names.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/resource_tables.h"
#include "game/tables/static_value.h"
#include "game/villagers/ai_am_control.h"
#include "game/villagers/ai_mode.h"
#include "game/villagers/loads.h"
#include "game/villagers/strokes.h"

namespace Orbek {
namespace {

constexpr float Looks = 3; // seconds between two looks out of the boat

class HandState : public StateTemplate<NpcMove> {
public:
  using StateTemplate::StateTemplate;

protected:
  bool Moves() const { return owner._MoveData._IsMove; }
  void Go(NpcMove::Gait gait, vec3 to, vec3 facing, bool& arrived) {
    arrived = false;
    owner.SetMove(gait, to, facing, [&arrived] { arrived = true; });
  }

  // ---- gathering ----
  bool Seek(int kind) {
    if (kind <= GrowsUpTo) owner.wildMine = WMMgr::Ins().GetWildMine(WildMinesType(kind), vec3(0));
    return bool(owner.wildMine);
  }
  // He goes to his node and works there. True when something fell off.
  bool Strikes() {
    const vec3 node = owner.wildMine->Where().Position();
    if (!there_ || !MoveData::IsTraget(Here(), node, 2)) return Go(NpcMove::Gait::run, node, node, there_), false;
    if (!strokes_.Land(*owner.wildMine, owner.aIAmControl.get(), owner.aIAttribute, Passed())) return false;
    if (!owner.wildMine->IsCollect()) return Leave(), false;
    const CardData* wiseMan = GMData::GetCard(CardNpcType::WiseMan);
    const float strength = owner.aIAttribute._CollAtt() * (1 + (wiseMan ? wiseMan->GetSkAdd() : 0));
    owner._build_carry_Num +=
        StrikeNode(*owner.wildMine, strength, owner._MatsID, owner.Object(), -1, "<color=#FF0000>{0}+{1}</color>");
    return true;
  }
  void Leave() {
    owner.wildMine = nullptr;
    there_ = false;
  }

  bool there_ = false; // at his node, or where he builds

private:
  Strokes strokes_;
};

// Brings what is missing, then builds.
class NPCBuildState : public HandState {
public:
  using HandState::HandState;

  void OnEnter() override {
    fetching_ = false;
    NextMaterial();
  }
  void OnExit() override {
    owner.isbuildIng = false;
    if (owner.aIAmControl) owner.aIAmControl->SetNPCEffHd();
    Leave();
  }

  void OnStay() override {
    if (Moves() || fetching_) return;
    if (!owner.buildBase || owner.buildBase->m_IsFillEndurance()) return Done();
    if (owner._MatsID == -1) return Build();
    if (!owner.wildMine) return NextMaterial();
    if (Strikes() && (owner.IsBpaQality() || owner.buildBase->IsAddTempFillMats(owner._MatsID))) Carry();
  }

private:
  void NextMaterial() {
    there_ = false;
    if (!owner.buildBase || owner.buildBase->m_IsFillEndurance()) return Done();
    BuildingBase& site = *owner.buildBase;
    const int carried = std::exchange(owner._build_carry_Num, 0); // or the site would count it as brought
    const int wanted = site.GetTempFillMatsID();
    owner._build_carry_Num = carried;
    if (owner._MatsID == wanted && carried > 0) return Carry();
    PutBack(owner);
    owner._MatsID = wanted;
    if (wanted == -1) return Go(NpcMove::Gait::run, site.SPNpcMovePos(), site.Where().Position(), there_);
    const int load = std::min(owner.aIAttribute.GetBpaNum(owner._MatsID), site.GetBuidNum(owner._MatsID));
    auto* store = GlobalFunction::GetCanGetWareHouse(owner._MatsID, load, Here());
    if (BuildingBase* from = store ? store->g_BuildingBase() : nullptr) {
      store->UseMaterial(load);
      owner._build_carry_Num = load;
      fetching_ = true;
      return owner.SetMove(NpcMove::Gait::run, from->GetMinimumGrid(Here()), from->Where().Position(),
                           [this] { Wish(NpcFSMStateType::BuildCarry); });
    }
    if (!Seek(PZBMainRes_DataGetter::GetDataByID(owner._MatsID).type)) Done();
  }
  void Build() {
    if (!there_) return NextMaterial();
    owner.isbuildIng = true;
    owner.Play(AAnimeType::_build);
    if (owner.aIAmControl) owner.aIAmControl->SetNPCEffPlay();
    if (owner.buildBase->GetTempFillMatsID() != -1) {
      owner.isbuildIng = false;
      NextMaterial();
    }
  }
  void Carry() {
    Leave();
    Wish(NpcFSMStateType::BuildCarry);
  }
  void Done() {
    PutBack(owner);
    owner.Play(AAnimeType::_idle);
    Wish(NpcFSMStateType::None);
  }

  bool fetching_ = false;
};

class BuildCarry : public HandState {
public:
  using HandState::HandState;
  void OnEnter() override {
    if (!owner.buildBase) {
      PutBack(owner);
      return Wish(NpcFSMStateType::None);
    }
    BuildingBase& site = *owner.buildBase;
    Go(NpcMove::Gait::carry, site.GetBuildGrid(Here(), AIBuild_Type::build), site.Where().Position(), there_);
  }
  void OnStay() override {
    if (Moves() || !std::exchange(there_, false)) return;
    if (const int load = owner._build_carry_Num; owner.buildBase && load > 0) {
      MapCWMgr::Ins().AddParaBol(owner._MatsID, load, owner.Object(), owner.buildBase->Object());
      owner._build_carry_Num = std::max(0, owner.buildBase->FillMats(owner._MatsID, load));
    }
    PutBack(owner);
    if (owner.AIModeControl) owner.AIModeControl->SetHildTool();
    Wish(NpcFSMStateType::Build);
  }
};

// ---- fuel for the lighthouse ----

class FuelState : public HandState {
public:
  using HandState::HandState;
  void OnEnter() override {
    home_ = false;
    PutBack(owner);
    owner._MatsID = Fire().g_NeedMatID();
  }
  void OnExit() override { Leave(); }

protected:
  static LightHouseBuild& Fire() { return *BuildingMgr::Ins().m_LightHouseBuildInfo; }
  void GoHome() {
    Leave();
    BuildingBase& lighthouse = Fire().g_BuildingBase();
    owner.SetMove(NpcMove::Gait::carry, lighthouse.SPNpcMovePos(), lighthouse.Where().Position(), [this] { HandIn(); });
    home_ = true;
  }
  bool home_ = false; // he is on his way there, or hands it in

private:
  void HandIn() {
    const int load = owner._build_carry_Num;
    if (load <= 0) return Wish(NpcFSMStateType::None);
    owner.Play(AAnimeType::release);
    Fire().NpcToAddWood(owner, load);
  }
};

// From store to store, until he has a load.
class NpcHamalState : public FuelState {
public:
  using FuelState::FuelState;
  void OnEnter() override {
    FuelState::OnEnter();
    ToStore();
  }
  void OnStay() override {
    if (Moves() || home_) return;
    if (owner.IsBpaQality()) GoHome();
    else ToStore();
  }

private:
  void ToStore() {
    const int missing = owner.aIAttribute.GetBpaNum(owner._MatsID) - owner._build_carry_Num;
    auto* store = GlobalFunction::GetCanGetWareHouse(owner._MatsID, missing, Here());
    if (!store) store = GlobalFunction::GetCanGetWareHouse(owner._MatsID, Here());
    BuildingBase* from = store ? store->g_BuildingBase() : nullptr;
    if (!from) {
      if (owner._build_carry_Num > 0 || Fire().g_NeedMatNum() <= 0) return GoHome();
      return Wish(NpcFSMStateType::bonfire);
    }
    owner.SetMove(NpcMove::Gait::run, from->GetMinimumGrid(Here()), from->Where().Position(),
                  [this, missing, at = Ref(from)] {
                    auto* there = at ? GlobalFunction::StoreAt(*at, owner._MatsID) : nullptr;
                    const int taken = there ? std::min(there->g_CurrSaveNum(), missing) : 0;
                    if (taken > 0) there->UseMaterial(taken);
                    owner._build_carry_Num += taken;
                  });
  }
};

// No store has any: he cuts it.
class NpcBonfire : public FuelState {
public:
  using FuelState::FuelState;
  void OnEnter() override {
    FuelState::OnEnter();
    if (!Fire().NpcHamal(owner, owner.aIAttribute.GetBpaNum(owner._MatsID))) Wish(NpcFSMStateType::Hamal);
    else if (owner._MatsID != StaticValue::WoodPropID) Wish(NpcFSMStateType::None);
  }
  void OnStay() override {
    if (Moves() || home_) return;
    if (!Fire().isBonfire) return GoHome(); // a store has some again
    if (!owner.wildMine && !Seek(int(WildMinesType::_wood))) return owner.Play(AAnimeType::_idle);
    if (Strikes() && owner.IsBpaQality()) GoHome();
  }
};

// ---- the boat ----

// By night, and hired hands until somebody hires them again.
class NpcShipState : public HandState {
public:
  using HandState::HandState;
  void OnEnter() override {
    BuildingBase& boat = *BuildingMgr::Ins().m_BoatBuild;
    owner.SetMove(NpcMove::Gait::run, boat.GetMinimumGrid(Here()), boat.Where().Position(),
                  [this] { owner.parPos->SetActive(false); });
  }
  void OnStay() override {
    if (owner.isPartTimeJob && CDMgr::Get_AllCD(HiredHands) <= 0) return;
    if (GMData::Data().mDayData.isDayOrNight) {
      owner.StopMove(); // who hasn't reached the boat turns round, or he would still vanish there
      Wish(NpcFSMStateType::None);
      owner.parPos->SetActive(true);
    } else if (owner._CardNpcType() == CardNpcType::Architect && (looked_ += Passed()) >= Looks) {
      looked_ = 0;
      owner.Bulid();
    }
  }
  void OnExit() override { owner.parPos->SetActive(true); }

private:
  float looked_ = 0;
};

} // namespace

void AddStates(StateMachine<NpcFSMStateType>& machine, NpcMove& owner) {
  machine.AddState<NpcHamalState>(NpcFSMStateType::Hamal, owner);
  machine.AddState<NpcBonfire>(NpcFSMStateType::bonfire, owner);
  machine.AddState<NPCBuildState>(NpcFSMStateType::Build, owner);
  machine.AddState<BuildCarry>(NpcFSMStateType::BuildCarry, owner);
  machine.AddState<NpcShipState>(NpcFSMStateType::Ship, owner);
}

} // namespace Orbek
