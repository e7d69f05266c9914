// Injury and those who heal it, death, and hiding from raiders.
#include "engine/core/random.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/framework/game_event_system.h"
#include "game/map/grid_map_mgr.h"
#include "game/map/wm_mgr.h"
#include "game/scene/map_cw_mgr.h"
#include "game/tables/building_kind.h"
#include "game/villagers/ai_mgr.h"
#include "game/villagers/ai_move.h"
#include "game/villagers/ai_tips_control.h"
#include "game/villagers/states/states.h"

namespace Orbek {
namespace {

class InjuryState : public VillagerState {
public:
  using VillagerState::VillagerState;
  void OnEnter() override {
    GiveUpSite();
    if (owner.aIMove) owner.aIMove->StopMove();
    Play(AAnimeType::_injured);
  }
};

// A doctor goes to the injured.
class HosState : public VillagerState {
public:
  using VillagerState::VillagerState;

  void OnEnter() override {
    isArrive = false;
    if (!owner.InjuryAI) return;
    const vec3 at = owner.InjuryAI->Where().Position();
    Go(MoveType::walk, at, at, AIMoveDistanceType::resTarget, isArrive);
  }
  void OnStay() override {
    if (!owner.InjuryAI) {
      Wish(FSMStateType::ChangeBuild);
    } else if (!Moves() && std::exchange(isArrive, false)) {
      Play(AAnimeType::_cure);
      owner.aITipsControl->HosShow(Treatment, [this] {
        const Ref<AIFSMControl> patient = std::exchange(owner.InjuryAI, nullptr);
        if (!patient) return; // the doctor was called away, or came too late
        patient->StateFull();
        patient->Wish(FSMStateType::Idle);
        Wish(FSMStateType::ChangeBuild);
      });
    }
  }
  void OnExit() override { owner.InjuryAI = nullptr; }

private:
  static constexpr float Treatment = 2;
  bool isArrive = false;
};

// Who starves runs off first. His removal ends everything.
class DeathState : public VillagerState {
public:
  using VillagerState::VillagerState;

  void OnEnter() override {
    if (owner.aITipsControl) owner.aITipsControl->TipsShow(false);
    for (BuildingBase* building : {owner.WorkBuilding(), owner.Home()})
      if (building) building->MsgAIBuildDeath(owner);
    if (owner.deathType() == DeathType::eat) {
      const auto& row = PZBPlayerLiveID_DataGetter::GetDataByID(int(RestType::eat));
      const TextId* words[] = {&row.fleeTips1, &row.fleeTips2, &row.fleeTips3};
      owner.AIDialog(*words[lookRandom.Int(0, 3)]);
      RunOff();
    } else {
      Collapse();
    }
    GameEventSystem::OnMonkeyDeath(owner);
  }

  void OnStay() override {
    death_cd += Passed();
    if (!dying_) {
      if (death_cd > LongestRun || glm::distance(Here(), goal_) <= 5) Collapse();
      return;
    }
    if (!std::exchange(told_, true)) AIMgr::Ins().CountDeath(owner.deathType());
    if (death_cd >= Lies) AIMgr::Ins().RoomChangeDestroyMsg(owner);
  }

private:
  void RunOff() {
    const auto& border = WMMgr::Ins().GetNullGrld();
    const MapGrid* cell = nullptr;
    if (!border.empty()) {
      const Grld& place = ruleRandom.Pick(border);
      cell = GridMapMgr::Ins().GetMapGrid(place._index_x, place._index_z);
    }
    if (!cell) return Collapse();
    goal_ = cell->m_GridPointPos;
    owner.SetMove(MoveType::Death, goal_, goal_, {}, AIMoveDistanceType::flee);
    owner.PlayGait();
  }
  void Collapse() {
    dying_ = true;
    death_cd = 0;
    if (owner.aIMove) owner.aIMove->StopMove();
    Play(AAnimeType::_death);
    MapCWMgr::Ins().AIDeathMoveY(owner.Object(), "", 50);
  }

  static constexpr float Lies = 3, LongestRun = 15;
  vec3 goal_{0};
  float death_cd = 0;
  bool dying_ = false, told_ = false;
};

class InvadeState : public VillagerState {
public:
  using VillagerState::VillagerState;

  void OnEnter() override {
    GiveUpSite();
    isArrive = false;
    BuildingBase* home = owner.Home();
    if (home) GoTo(MoveType::flee, *home, isArrive);
  }
  void OnStay() override {
    if (std::exchange(isArrive, false)) return owner.ShowMode(false);
    if (owner.isGarrisonIsInvade) return;
    owner.ShowMode(true);
    if (!owner._isBuildHaveHome()) Wish(FSMStateType::ChangeBuild);
    else Wish(IsDay() || KindOf(owner.BuildType()).nights ? FSMStateType::Idle : FSMStateType::Rest);
  }
  void OnExit() override {
    owner.ShowMode(true);
    if (owner.isGarrisonIsInvade && owner._isBuildHaveHome()) Wish(FSMStateType::InvadeIng);
  }

private:
  bool isArrive = false;
};

} // namespace

void AddHarm(StateMachine<FSMStateType>& machine, AIFSMControl& owner) {
  machine.AddState<InjuryState>(FSMStateType::Injury, owner);
  machine.AddState<HosState>(FSMStateType::Hos, owner);
  machine.AddState<DeathState>(FSMStateType::Death, owner);
  machine.AddState<InvadeState>(FSMStateType::InvadeIng, owner);
}

} // namespace Orbek
