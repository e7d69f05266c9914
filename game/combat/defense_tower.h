// A tower. Each of its guards shoots at raiders, and at wild animals that come too near: as an archer, or with the
// tower's own weapon.
#pragma once
#include "game/buildings/build_part.h"
#include "game/combat/monster_check_collider.h"
#include "game/tables/defence_tables.h"

namespace Orbek {

class Animal;
class MonsterAi_Invade;
class Sagittary;

class DefenseTower : public BuildPart {
public:
  // ---- template ----
  Ref<SceneObject> man_Pos, multiPos_;    // archers: how high each level's stand; where one, two or three of them stand
  std::vector<Ref<SceneObject>> rotaTran; // weapons: each level's, which turns; shots begin at its first child
  FIELDS(man_Pos, multiPos_, rotaTran)

  // ---- numbers of its present level ----
  const DefenseTower_PropertyBase& DefenseTower_Proper() const;
  int Atk() const;
  float cd() const; // seconds between shots, without frost
  float radius() const { return DefenseTower_Proper().radius; }
  float spNpc() const;      // the factor of its hero, if the player has him
  bool HeroHastens() const; // he makes it quicker; others make it hit harder

  const std::vector<Ref<Sagittary>>& _sagittary() const { return sagittary_; }
  const MonsterCheckCollider<MonsterAi_Invade>& _AllMonsterList() const { return monsters_; }
  const MonsterCheckCollider<Animal>& _AllMonsterList2() const { return animals_; }

  void OnPlace() override;
  void OnWork(float passed) override;
  void OnEnd() override;
  void OnEnter(AIFSMControl& villager) override;
  void OnGone(AIFSMControl& villager) override;
  bool OnLeave(AIFSMControl& villager, RestType need, const std::function<void()>& go) override;

private:
  void SetSagittaryPos();
  void Dismiss(const AIFSMControl& guard);
  std::vector<Ref<Sagittary>> sagittary_;
  MonsterCheckCollider<MonsterAi_Invade> monsters_;
  MonsterCheckCollider<Animal> animals_;
};

} // namespace Orbek
