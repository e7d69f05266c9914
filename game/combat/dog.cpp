/*
 * Lets a dog roam until a raider comes within 4 units, then sends it from one refuge to the next
 * until none is near. OnFrame refreshes the list of raiders before the states run, and both states
 * decide by that list alone.
 */
#include "game/combat/dog.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/put_building.h"
#include "game/combat/monster_ai_invade.h"
#include "game/combat/monster_controller.h"

namespace Orbek {
COMPONENT(Dog)

struct Dog::Ease : StateTemplate<Dog> {
  using StateTemplate::StateTemplate;
  void OnStay() override {
    if (owner.monsters_.Known().empty()) owner.Roam();
    else owner.ChangeState(EAiState::Ai_Flee);
  }
};
struct Dog::Flee : StateTemplate<Dog> {
  using StateTemplate::StateTemplate;
  // Its own place as the first goal: Stroll has arrived at once, and a refuge is chosen without
  // delay.
  void OnEnter() override { to = Here(); }
  void OnStay() override {
    const vec3 here = Here();
    const MonsterAi_Invade* from = owner.monsters_.Nearest(here);
    if (!from) return owner.ChangeState(EAiState::Ai_Idle);
    if (owner.Stroll(to, owner.AiInfo.runSpeed, "run", "idle")) to = Refuge(here, from->Where().Position());
  }
  // Of the places around the one that is farthest from him.
  static vec3 Refuge(vec3 here, vec3 threat) {
    // Twelve places are tried, 3 units away and 30 degrees apart. With the raider 2 units off, the
    // one straight away from him lies at 5 and wins; if none is farther than here, the dog stays.
    vec3 best = here;
    for (int i = 0; i < 12; ++i) {
      const vec3 way = FromEuler({0, float(i) * 30, 0}) * vec3(0, 0, 3);
      const auto place = Use<Navigation>().Nearest(here + way, 0.5f);
      if (place && glm::distance(*place, threat) > glm::distance(best, threat) &&
          Use<Navigation>().CanReach(here, *place))
        best = *place;
    }
    return best;
  }
  vec3 to{0};
};

void Dog::OnStart() {
  AiInfo = {.aiStype = AiStype::Dog, .walkSpeed = 1.2f, .runSpeed = 2.8f};
  if (const auto& lighthouse = BuildingMgr::Ins().m_LightHouseBuild)
    Where().SetPosition(lighthouse->GetMinimumGrid_rand());
  machine_.AddState<Ease>(EAiState::Ai_Idle, *this);
  machine_.AddState<Flee>(EAiState::Ai_Flee, *this);
  begin = true;
  machine_.Begin(EAiState::Ai_Idle);
}

void Dog::OnFrame() {
  monsters_.Step(MonsterController::Ins()._monsterAiList(), [&](const MonsterAi_Invade& raider) {
    return raider.begin && glm::distance(raider.Where().Position(), Where().Position()) <= 4;
  });
  MonsterBase::OnFrame();
}

} // namespace Orbek
