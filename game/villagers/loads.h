// What builders, porters, keepers, hired hands and heroes have fetched, and haven't handed in yet. None of it is lost:
// when an errand ends early, it is back in the stores. What gatherers and hunters carry is their own affair.
#pragma once
#include "game/tables/orbek.h"
#include <vector>

namespace Orbek {

class AIFSMControl;
class NpcMove;

// Also into a full store; no task counts it as gathered.
void PutBack(AIFSMControl& villager);
void PutBack(NpcMove& hand);
void PutAllLoadsBack(); // the island is being left

// Errands aren't saved. While this lives, every load lies at the boat instead, and nobody hears of it; from there the
// next start brings it to the stores.
class LoadsPutDown {
public:
  LoadsPutDown();
  ~LoadsPutDown();
  LoadsPutDown(const LoadsPutDown&) = delete;

private:
  std::vector<int> amounts_;
};

} // namespace Orbek
