// A raider. He goes for the gate, then for the lighthouse, and turns on soldiers who stand in his way.
#pragma once
#include "game/combat/monster_base.h"
#include "game/tables/raid_tables.h"

namespace Orbek {

class Defender;
class WildMine;

// A raider's blow, by hand or thrown. It lands even if he has fallen meanwhile.
struct Blow {
  MonsterTarget at;
  int damage = 0, buildHit = 0; // to units; to the gate and the lighthouse
  void Land(SceneObject& by) const;
};

class MonsterAi_Invade : public MonsterBase {
public:
  static constexpr int Chief = 5; // his row in each chapter

  std::shared_ptr<MonsterSave> monsterSave; // shared with the saved raid
  const Monsters_PropertyBase& monsters_Proper() const { return *row_; }

  void Init(std::shared_ptr<MonsterSave> save, const MonsterInvasion_PropertyBase& wave);

  bool Wounded(SceneObject& by, int hit, bool crit) override;
  // Of several who slow him down the strongest counts; each one's next hit renews his part.
  void SlowDown(SceneObject& by, float percent, float seconds);
  void InvadeOver_Hail(); // they have won
  void MonsterReturn();   // back to the boats
  void DespawnThis(bool isdeath);

  void CheckInvadeTarget() override;
  bool InReach() const override;
  void AttackTargetEvent() override;
  bool EndsChase() override;
  void OnClipEvent(const std::string& event) override;
  void OnFrame() override;

private:
  struct Leap;
  struct Hurt;
  struct Hail;
  struct Return;
  void GoForGate();
  void BreakShield();
  void ShakeTree();

  struct Slowness {
    Ref<SceneObject> by;
    float part, seconds;
  };
  const Monsters_PropertyBase* row_ = nullptr;
  const MonsterInvasion_PropertyBase* wave_ = nullptr;
  MonsterCheckCollider<Defender> defenders_; // within its reach
  std::vector<Slowness> slowness_;
  Ref<WildMine> tree; // that he is running through
  int shield_ = 0;    // hit points that it began with
};

} // namespace Orbek
