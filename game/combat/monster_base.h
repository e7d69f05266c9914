// Whoever fights: raiders, soldiers, the golden warrior. The dog is one of them, too, though it only runs.
#pragma once
#include "engine/motion/clip_player.h"
#include "engine/nav/nav.h"
#include "engine/world/model.h"
#include "game/combat/monster_check_collider.h"
#include "game/framework/state_machine.h"
#include "game/scene/unit_bars.h"
#include "game/state/raid_records.h"
#include "game/villagers/animal_to_attack.h"

namespace Orbek {

class Animal;
class BuildingBase;
class MonsterBase;

enum class EAiState : int {
  None,
  Ai_Chase,
  Ai_Attack_Begin, // strikes, rests, strikes again
  Ai_Wounded = 4,
  Ai_Return = 6,
  goAshore = 8, // leaps from his boat
  InvadeOver_Hail = 10,
  Ai_Flee,
  Ai_Idle = 13,
  Ai_Walk,
  Ai_prepareWalk, // to his post
  Ai_prepare,
};
enum class AttackerObj : int { None, soldier, build, monster, animal, door };

struct AiAttributes {
  AiStype aiStype = AiStype::monster;
  float beginAttackRange = 1.5f;
  float attackCD = 2, attackSpeed = 1; // seconds between two attacks; how fast one plays
  float walkSpeed = 1, runSpeed = 1;
  int MaxHp = 100, curHp = 100;
  float damage = 0; // to units
};

struct MonsterTarget {
  Ref<SceneObject> target;
  AttackerObj attackerObj = AttackerObj::None;
  Ref<MonsterBase> Target_Ai;
  Ref<Animal> Target_animal;
  vec3 pathEndpos{0}; // where one stands to strike it
};

// How large monkeys are drawn.
inline constexpr float MonkeySize = 1.25f;

class MonsterBase : public AnimalToAttack {
public:
  Ref<SceneObject> hitPos; // what arrows aim at
  FIELDS(hitPos)

  AiAttributes AiInfo;
  MonsterTarget _Target;
  bool begin = false; // it is in the fight

  EAiState AiState() const { return machine_.Applied(); }
  void ChangeState(EAiState state) { machine_.Wish(state); }
  bool ISCombat() const { return AiState() == EAiState::Ai_Chase || AiState() == EAiState::Ai_Attack_Begin; }

  // What it goes for, and the place from which it strikes; nothing to forget it.
  void SetTarget(SceneObject* target, AttackerObj kind, vec3 from);
  void SetTarget(MonsterBase& unit, AttackerObj kind);
  void SetTarget(Animal& animal);
  void DropTarget() { _Target = {}; }
  virtual bool InReach() const;

  // True when it is dead. What a critical hit adds is in the number already.
  virtual bool Wounded(SceneObject& by, int hit, bool crit) = 0;
  bool IsInjured(float _ATK, Animal* animal) override;
  bool IsNotAttack() override { return true; }
  virtual void CheckInvadeTarget() = 0;      // in every frame: whom to go for
  virtual void AttackTargetEvent() = 0;      // the moment in which a blow lands
  virtual bool EndsChase() { return false; } // there is nobody to chase; it has wished for something else

  void Play(std::string_view clip, float speed = 1);
  void Walk(float speed, vec3 to); // on the ground, as near as it gets
  void Stand(std::string_view clip = "idle");
  // Walks there, and rests when it is there: then true.
  bool Stroll(vec3 to, float speed, const char* gait, const char* rest);
  void Roam(); // now and then to another place behind the wall

  void OnCreate() override;
  void OnClipEvent(const std::string& event) override;
  void OnFixed() override { machine_.Apply(); }
  void OnFrame() override;
  void OnLate() override;
  void OnDisable() override { begin = false; }

protected:
  void AddFight();                               // the states of chasing and attacking
  void ShowBar(int hp, int max, int shield = 0); // shield: what the one that holds had
  void ShowHit(int hit, bool crit, int hp, int max, int shield = 0);
  void Flash();
  void Tint(vec4 color); // until another one comes; none when its alpha is 0
  virtual void Swing();  // an attack begins
  void BreakOff();       // it was hit in the middle of one

  StateMachine<EAiState> machine_;
  Ref<Agent> agent_;
  Ref<ClipPlayer> clips_;
  const char* bar_ = "SoldierHpUI";
  float slow_ = 0;           // part of its speed that is gone
  const char* gait_ = "run"; // in a chase

  virtual vec3 Approach(const SceneObject& target) const { return target.transform.Position(); } // it moves

private:
  struct Chase;
  struct Attack;
  void Paint(vec4 color);
  vec4 tint_{0};
  float rest_ = 100; // seconds since its last attack
  float swing_ = 0;  // seconds that the present one may still take
  vec3 goal_{0};     // of its roaming
  float stay_ = 0;   // seconds until it goes on
};

} // namespace Orbek
