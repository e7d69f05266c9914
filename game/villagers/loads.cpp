#include "game/villagers/loads.h"
#include "game/framework/game_event_system.h"
#include "game/scene/map_cw_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/villagers/ai_mgr.h"

namespace Orbek {
namespace {

struct Load {
  int resource;
  int& num; // in hand
};

bool Fetches(const AIFSMControl& villager) {
  switch (villager.aIData->build_Type) {
  case AIBuild_Type::None:
  case AIBuild_Type::build:
    return true;
  case AIBuild_Type::garrison:
    return !villager.Store() && villager.BuildType() != BuildFunType::Hunting;
  default:
    return false;
  }
}

// Of all who fetch, with empty hands or not; and rewards on their way.
std::vector<Load> AllLoads() {
  std::vector<Load> all;
  const AIMgr* people = AIMgr::InsIfAny();
  if (!people) return all;
  for (const auto& one : people->_AllAI)
    if (one && Fetches(*one)) all.push_back({one->aIData->_id, one->aIData->num});
  for (const auto& one : people->npcLit)
    if (one) all.push_back({one->_MatsID, one->_build_carry_Num});
  if (auto* island = World::Get().Scene().GetBelow<MapCWMgr>()) // not before the first chapter
    for (Goods& one : island->unpaid) all.push_back({one.id, one.num});
  return all;
}

// At the boat; a negative amount is picked up again.
void PutDown(const Load& load, int num) {
  if (num == 0) return;
  GMData::Data().mBasicItems_total[load.resource] += num;
  load.num -= num;
}

void PutBack(const Load& load) {
  if (load.num <= 0) return;
  PutDown(load, load.num);
  GlobalFunction::FillNewStore(load.resource);
  GMData::Data().Meet(load.resource);
  GameEventSystem::m_OnResMatChanage(load.resource, 0); // counters look again, but nothing was gained
}

} // namespace

void PutBack(AIFSMControl& villager) {
  if (Fetches(villager)) PutBack({villager.aIData->_id, villager.aIData->num});
  villager.errand._Hamal_num = 0;
}
void PutBack(NpcMove& hand) { PutBack({hand._MatsID, hand._build_carry_Num}); }
void PutAllLoadsBack() {
  for (const Load& load : AllLoads()) PutBack(load);
}

LoadsPutDown::LoadsPutDown() {
  for (const Load& load : AllLoads()) {
    amounts_.push_back(load.num);
    PutDown(load, load.num);
  }
}
LoadsPutDown::~LoadsPutDown() {
  auto amount = amounts_.begin();
  for (const Load& load : AllLoads()) PutDown(load, -*amount++);
}

} // namespace Orbek
