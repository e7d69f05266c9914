// All that a villager may be doing. Each state walks and works through his controller, and changes him only by wishes.
#pragma once
#include "game/villagers/ai_fsm_control.h"

namespace Orbek {

class VillagerState : public StateTemplate<AIFSMControl> {
public:
  using StateTemplate::StateTemplate;

protected:
  AIData& Data() const { return *owner.aIData; }
  bool Moves() const { return owner._MoveData._IsMove; }
  static bool IsDay();
  void Play(AAnimeType type) const { owner.Play(type); }
  // There, `arrived` becomes true.
  void Go(MoveType type, vec3 to, vec3 facing, AIMoveDistanceType rule, bool& arrived);
  void GoTo(MoveType type, BuildingBase& home, bool& arrived); // to its door; round the house when that is blocked
  // Others take his place at a site. Later he goes where he is needed most.
  void GiveUpSite();
  // Another place needs him more: a building that burns, or a site that lacks hands.
  bool TakeOnWork();
};

// Those that one file each makes; used by AddStates alone.
void AddGathering(StateMachine<FSMStateType>& machine, AIFSMControl& owner);
void AddBuilding(StateMachine<FSMStateType>& machine, AIFSMControl& owner);
void AddErrands(StateMachine<FSMStateType>& machine, AIFSMControl& owner);
void AddHunting(StateMachine<FSMStateType>& machine, AIFSMControl& owner);
void AddRest(StateMachine<FSMStateType>& machine, AIFSMControl& owner);
void AddHarm(StateMachine<FSMStateType>& machine, AIFSMControl& owner);

inline void AddStates(StateMachine<FSMStateType>& machine, AIFSMControl& owner) {
  for (auto add : {AddGathering, AddBuilding, AddErrands, AddHunting, AddRest, AddHarm}) add(machine, owner);
}

} // namespace Orbek
