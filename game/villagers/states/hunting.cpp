// A hunter leaves by the gate, goes after an animal and strikes until it falls. His lodge calls him home; who is badly
// bitten goes there while he still can.
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/scene/gm_wall.h"
#include "game/state/global_function.h"
#include "game/villagers/ai_am_control.h"
#include "game/villagers/ai_move.h"
#include "game/villagers/build_pos.h"
#include "game/villagers/states/states.h"

namespace Orbek {
namespace {

class GoHuntingState : public VillagerState {
public:
  using VillagerState::VillagerState;

  void OnEnter() override {
    isAnimalMove = isArrive = false;
    attackCd = 0;
    BuildingBase* lodge = owner.WorkBuilding();
    const auto door = lodge ? BuildPos::Of(*lodge) : std::nullopt;
    const vec3 out = door ? door->start_pos : lodge ? lodge->GetMinimumGrid(Here()) : Here();
    owner.SetSpMove(out, out, [this] { ToGate(); });
  }

  void OnStay() override {
    if (Data().HP < Enough * owner.aIAttribute.HP()) return Wish(FSMStateType::ChangeBuild);
    if (Moves()) {
      if (owner.LockAnimal && isAnimalMove && (chase_ += Passed()) > 0.3f) Approach(); // it runs, too
      return;
    }
    if (!owner.LockAnimal || owner.LockAnimal->hp <= 0) {
      isArrive = false;
      Play(AAnimeType::_idle);
      if ((seek_ += Passed()) < 1) return;
      seek_ = 0;
      owner.LockAnimal = GlobalFunction::GetAnimals(Gate());
      if (owner.LockAnimal) Approach();
      return;
    }
    const float away = glm::distance(Here(), owner.LockAnimal->Where().Position());
    const auto& row = AIAttribute::PZBData();
    if (away > row.stopAttack) return GiveUp();
    if (!isArrive || away > row.attackRange) return Approach();
    owner.aIMove->Init_Rotate(owner.LockAnimal->Where().Position());
    Stab();
  }

  void OnExit() override {
    isAnimalMove = false;
    if (owner.aIAmControl) owner.aIAmControl->SetNPCEffPause();
    owner.LockAnimal = nullptr;
  }

private:
  static constexpr float Enough = 0.6f; // of his health: on the way home he may meet another beast
  static vec3 Gate() { return GMWall::Ins().Gate->transform.Position(); }

  void ToGate() {
    const vec3 gate = Gate();
    owner.SetMove(
        MoveType::walk, gate, owner.LockAnimal ? owner.LockAnimal->Where().Position() : gate,
        [this] {
          GiveUp();
          owner.LockAnimal = GlobalFunction::GetAnimals(Gate());
          isAnimalMove = true;
          if (owner.LockAnimal) Approach();
        },
        AIMoveDistanceType::GoHunting);
  }
  void Approach() {
    chase_ = 0;
    isArrive = false;
    isAnimalMove = true;
    const vec3 at = owner.LockAnimal->Where().Position();
    Go(MoveType::walk, at, at, AIMoveDistanceType::GoHunting, isArrive);
  }
  void GiveUp() {
    isArrive = false;
    if (owner.LockAnimal) owner.LockAnimal->ClearLock();
    owner.LockAnimal = nullptr;
  }

  void Stab() {
    Play(AAnimeType::_stab);
    owner.isHuntingHome = true;
    if (owner.aIAmControl) owner.aIAmControl->SetNPCEffPlay();
    if ((attackCd += Passed()) < owner.aIAttribute.attackCd()) return;
    attackCd = 0;
    const BuildingBase* lodge = owner.WorkBuilding();
    const float strength = lodge ? float(lodge->m_BuildInfoBase->g_MonskeyAttAdd()) : 0;
    if (!owner.LockAnimal->IsInjured(owner, strength)) return;
    owner.LockAnimal = nullptr;
    isArrive = false;
    Play(AAnimeType::_idle);
  }

  bool isArrive = false, isAnimalMove = false;
  float attackCd = 0, chase_ = 0, seek_ = 0;
};

} // namespace

void AddHunting(StateMachine<FSMStateType>& machine, AIFSMControl& owner) {
  machine.AddState<GoHuntingState>(FSMStateType::GoHunting, owner);
}

} // namespace Orbek
