// Knows all villagers, and finds one for a job.
#pragma once
#include "game/framework/singleton.h"
#include "game/villagers/ai_fsm_control.h"
#include "game/villagers/animal.h"
#include "game/villagers/npc_move.h"

namespace Orbek {

class AIMgr : public Singleton<AIMgr> {
public:
  std::vector<Ref<AIFSMControl>> _AllAI;
  std::vector<Ref<NpcMove>> npcBuild; // heroes and hired hands who can build
  OrderedMap<AnimalType, std::vector<Ref<Animal>>> _animals{{AnimalType::GoHunting, {}}, {AnimalType::Ship, {}}};

  void IsStart(); // the chapter is on the screen

  bool ISMonkeyNum(int n) const;           // so many could take a job
  bool GetMonkey(BuildingBase& building);  // one of them goes to work there
  bool RemoveGarr(BuildingBase& building); // its last worker leaves
};

} // namespace Orbek
