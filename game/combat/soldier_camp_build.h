// Barracks. Each villager who serves there is a soldier outside; together they go round, and in a raid each has his
// post. Who is dismissed is free at once, also in the saved game, but goes back to the door before he does anything
// else.
#pragma once
#include "game/buildings/build_part.h"
#include "game/combat/monster_check_collider.h"

namespace Orbek {

class MonsterAi_Invade;
class SoldierAi;

class SoldierCamp_build : public BuildPart {
public:
  std::string soldier = "soldier2"; // how they look
  bool small = false;               // a guardhouse
  FIELDS(soldier, small)

  float radius() const;                                          // so far they look after
  static int HpAt(const DBuildingLevelInfo_PropertyBase& level); // a soldier's when he is well
  const std::vector<Ref<SoldierAi>>& SoldierAis() const { return soldiers_; }
  const MonsterCheckCollider<MonsterAi_Invade>& GetCheckCollider() const { return monsters_; }
  vec3 Door() const;
  vec3 PatrolPos(int index) const;
  vec3 PreparePos(int index) const;
  void Release(SoldierAi& soldier); // he takes off his armour where he stands

  void OnPlace() override;
  void OnWork(float passed) override;
  void OnEnd() override;
  void OnEnter(AIFSMControl& villager) override;
  void OnGone(AIFSMControl& villager) override;
  bool CallBack() override;
  bool OnLeave(AIFSMControl& villager, RestType need, const std::function<void()>& go) override;

private:
  vec3 Beside(vec3 offset) const; // walkable ground near the building
  void Enlist(SoldierAi& soldier);
  void Dismiss(SoldierAi& soldier); // the others close up
  std::vector<Ref<SoldierAi>> soldiers_;
  std::vector<Ref<SoldierAi>> ReturnSoldier; // on their way to the door
  MonsterCheckCollider<MonsterAi_Invade> monsters_;
  float heal_ = 0; // seconds since they were last looked after
};

} // namespace Orbek
