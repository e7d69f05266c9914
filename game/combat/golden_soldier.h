#pragma once
#include "game/combat/defender.h"

namespace Orbek {

// The golden warrior keeps near the lighthouse. When he falls he rises again after a while.
class GoldenSoldier : public Defender {
public:
  std::shared_ptr<GoldenSoldierSave> soldierSave; // shared with the saved game

  void OnBegin(std::shared_ptr<GoldenSoldierSave> save);
  void OnFrame() override;

private:
  const MonsterCheckCollider<MonsterAi_Invade>& Enemies() const override { return monsters_; }
  void AtEase() override { Roam(); }
  vec3 Post() const override { return Where().Position(); }
  const char* Stroke() const override { return "HZ_RW_jinjia_s_ani"; }
  void KeepHp() override { soldierSave->curHp = AiInfo.curHp; }
  void Fall() override;
  MonsterCheckCollider<MonsterAi_Invade> monsters_;
  float getOutOfWar_ = 0, recBloodTime_ = 0; // seconds without a fight; towards the next step of healing
};

} // namespace Orbek
