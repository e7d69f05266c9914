#pragma once
#include "game/combat/defender.h"

namespace Orbek {

class AIFSMControl;
class SoldierCamp_build;

// A villager in arms. What hurts him hurts the villager, and he falls with him.
class SoldierAi : public Defender {
public:
  Ref<AIFSMControl> _chrAI;
  Ref<SoldierCamp_build> soldierCamp;
  int followIndex = 0; // the first one leads

  void OnBegin(SoldierCamp_build& camp, AIFSMControl& villager);
  void Arm(); // as his barracks can by now
  void Heal(int hp);
  void MonsterReturn_soldier(); // he is out of the fight, and goes back to the door
  void Rejoin();                // he turns round
  void OnFrame() override;

private:
  const MonsterCheckCollider<MonsterAi_Invade>& Enemies() const override;
  void AtEase() override;
  vec3 Post() const override;
  const char* Stroke() const override { return "HZ_RW_zhanshi_s_ani"; }
  void KeepHp() override;
  void Fall() override;
  int _patrolIndex = 0;
  float downTime_idle = 0;
  bool isReturn = false;
  float patience_ = 0; // seconds that he still tries to reach the door
};

} // namespace Orbek
