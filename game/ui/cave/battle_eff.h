// All that flashes and flies in a fight.
#pragma once
#include "engine/core/object.h"
#include "game/cave/battle_mgr.h"

namespace Orbek {

// The four moments of a skill. Those that it doesn't have are empty.
class SkillEff : public Component {
public:
  Ref<SceneObject> efCast, efFlightIng, efContinue, efHit;
  FIELDS(efCast, efFlightIng, efContinue, efHit)
  SceneObject& Of(Ef_SkilType stage) const;
};

class BattleEff : public Component {
public:
  Ref<SceneObject> EF_BossDeath_OBJ, EF_BossInjured_obj, EF_BossAttack_obj; // its end, what it takes, what it deals
  Ref<SceneObject> EF_PopAttack_OBJ, EF_PopAttack_2F;                       // attacks from afar, and hand to hand
  Ref<SceneObject> MeleeAttackObj;                                          // at a hero who strikes with a skill
  Ref<SceneObject> LookAt_pos, BOSSInjured_Text;                            // where all flies; where damage rises
  std::vector<Ref<SkillEff>> skillEffs;
  FIELDS(EF_BossDeath_OBJ, EF_BossInjured_obj, EF_BossAttack_obj, EF_PopAttack_OBJ, EF_PopAttack_2F, MeleeAttackObj,
         LookAt_pos, BOSSInjured_Text, skillEffs)

  void SetHide();
  void MeleeAttack();
  void RemoteAttack(SceneObject& from, float speed);
  void MeleeAttackEF(SceneObject& at);
  void BossAttack();
  void BossInjuredEF(int num, int skillType);
  void BossDeathEff();
  void SetSkillEff(int skill, Ef_SkilType stage, SceneObject& hero, float speed);
  void SetSkillEffStop(int skill, bool alsoWhatLasts);

private:
  void Fly(SceneObject& what, SceneObject& from, float seconds);
  void Aim(SceneObject& what) const; // its upper end shows where all flies
};

} // namespace Orbek
