#pragma once
#include "game/tables/card_tables.h"
#include "game/villagers/npc_move.h"

namespace Orbek {

void AddStates(StateMachine<NpcFSMStateType>& machine, NpcMove& owner);

// What somebody does between his strolls, by his card.
class NpcDuty {
public:
  explicit NpcDuty(NpcMove& owner) : owner(owner) {}
  virtual ~NpcDuty() = default;
  virtual bool OnFrame(float passed) = 0; // true: he is at it, and doesn't stroll

protected:
  // True once in so many seconds.
  bool Due(float passed, float every) {
    if ((since_ += passed) < every) return false;
    since_ = 0;
    return true;
  }
  NpcMove& owner;

private:
  float since_ = 0;
};
std::unique_ptr<NpcDuty> DutyOf(NpcMove& owner); // null: he only strolls

} // namespace Orbek
