// Who shoots from a tower.
#pragma once
#include "engine/motion/clip_player.h"
#include "game/villagers/ai_fsm_control.h"

namespace Orbek {

class Animal;
class DefenseTower;
class MonsterAi_Invade;

// An archer; one for each guard.
class Sagittary : public Component {
public:
  Ref<SceneObject> firlPos; // where his arrows begin
  FIELDS(firlPos)

  void OnInit(DefenseTower& tower, AIFSMControl& guard);
  virtual void End(); // his guard has left

  Ref<AIFSMControl> thisAi; // the guard
  Ref<DefenseTower> tower;
  Ref<MonsterAi_Invade> target;
  Ref<Animal> target2;

  void OnClipEvent(const std::string& event) override;
  void OnFrame() override;

protected:
  virtual void Rest(); // nobody is near
  virtual void LookAt(vec3 at);
  virtual void PlayAttackAnima(); // and then OnAttack
  virtual vec3 Muzzle() const { return firlPos->transform.Position(); }
  void OnAttack(); // lets it fly

private:
  bool Engaged() const;
  void Choose();
  std::optional<vec3> Aim() const;
  float curCD_ = 100; // seconds since the last shot
};

// The tower's weapon: its guard serves it unseen.
class FortBarbette : public Sagittary {
public:
  void End() override { Object().Destroy(); }

protected:
  void Rest() override {}
  void LookAt(vec3 at) override;
  void PlayAttackAnima() override;
  vec3 Muzzle() const override;

private:
  SceneObject& Weapon() const; // of the present level
};

} // namespace Orbek
