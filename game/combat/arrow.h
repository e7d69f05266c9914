// What a tower shoots, and what it does where it hits.
#pragma once
#include "game/combat/missile.h"
#include "game/tables/defence_tables.h"

namespace Orbek {

class Animal;
class DefenseTower;
class MonsterAi_Invade;

enum class ArrowHit : int { One, Blast, Slow, Burn, Sniper };

// A tower's blow; each of those whom it meets may be hit critically.
struct TowerBlow {
  int atk = 0;
  float CritProb = 0, CritMult = 1;
  void Land(SceneObject& by, MonsterAi_Invade& on) const;
  void Land(Animal& on) const;
  void LandWithin(SceneObject& by, vec3 at, float radius) const; // on everybody there

private:
  std::pair<int, bool> Draw() const;
};

class Arrow : public Missile {
public:
  using Missile::OnStart; // the engine's; the next one launches it
  void OnStart(DefenseTower& tower, Ref<MonsterAi_Invade> target, Ref<Animal> target2);
  void OnFrame() override;

private:
  std::optional<vec3> Aim() const override;
  void Arrive(vec3 at) override;
  Ref<DefenseTower> tower_;
  const DefenseTower_PropertyBase* row_ = nullptr;
  TowerBlow blow_;
  Ref<MonsterAi_Invade> target_;
  Ref<Animal> target2_;

  void Pierce(vec3 from);
  int through_ = 0;                            // raiders whom a bolt may still hit
  std::vector<Ref<MonsterAi_Invade>> pierced_; // whom it has hit
};

// Burning ground.
class Burn2 : public Component {
public:
  void SetBurnReoeat(const TowerBlow& blow, float diameter, float interval, float duration);

private:
  TowerBlow blow_;
  float radius_ = 0;
  int strikes_ = 0; // that are left
};

} // namespace Orbek
