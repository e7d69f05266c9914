// Who fights for the settlement on foot. By day he has time, and keeps off animals that attack; in a raid he takes his
// post and goes for whoever comes near.
#pragma once
#include "game/combat/monster_base.h"

namespace Orbek {

class MonsterAi_Invade;

class Defender : public MonsterBase {
public:
  bool Wounded(SceneObject& by, int hit, bool crit) override;
  bool IsNotAttack() override;
  void CheckInvadeTarget() override;
  void AttackTargetEvent() override;
  void OnClipEvent(const std::string& event) override;
  bool EndsChase() override;
  bool InReach() const override;
  void OnFrame() override;

protected:
  void Begin(vec3 at); // his attributes are set

  virtual const MonsterCheckCollider<MonsterAi_Invade>& Enemies() const = 0;
  virtual void AtEase() = 0;              // in every frame without danger
  virtual vec3 Post() const = 0;          // where he waits for raiders
  virtual const char* Stroke() const = 0; // the effect of his weapon
  virtual void KeepHp() = 0;              // in his record
  virtual void Fall() = 0;                // he is dead
  vec3 Approach(const SceneObject& target) const override;

private:
  bool OverGate(vec3 at) const; // it holds, and somebody there is outside
  struct Ease;
  struct Ready;
  MonsterCheckCollider<Animal> animals_; // that attack
};

} // namespace Orbek
