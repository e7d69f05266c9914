#pragma once
#include "game/combat/monster_base.h"

namespace Orbek {

class SoldierAi : public MonsterBase {
public:
  bool Wounded(SceneObject&, int, bool) override { return !begin; }
  void CheckInvadeTarget() override {}
  void AttackTargetEvent() override {}
};

} // namespace Orbek
