#pragma once
#include "game/combat/monster_base.h"

namespace Orbek {

class MonsterAi_Invade;

// The dog strolls about the settlement, and runs from raiders.
class Dog : public MonsterBase {
public:
  void OnStart() override;
  void OnFrame() override;
  bool Wounded(SceneObject&, int, bool) override { return false; }
  void CheckInvadeTarget() override {}
  void AttackTargetEvent() override {}

private:
  struct Ease;
  struct Flee;
  MonsterCheckCollider<MonsterAi_Invade> monsters_;
};

} // namespace Orbek
