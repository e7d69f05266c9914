#pragma once
#include "game/combat/missile.h"
#include "game/combat/monster_ai_invade.h"

namespace Orbek {

// What a raider throws.
class MonsterBullet : public Missile {
public:
  void OnInit(const Blow& blow, const Monsters_PropertyBase& thrower);

private:
  std::optional<vec3> Aim() const override;
  void Arrive(vec3 at) override;
  Blow blow_;
  std::string hitEffName_;
};

} // namespace Orbek
