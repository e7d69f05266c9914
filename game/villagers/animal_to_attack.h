// Whoever a wild animal can bite: villagers and those who fight. Shows hit points, and knows the animal that is hunted.
#pragma once
#include "game/villagers/animal.h"

namespace Orbek {

class MonsterHpUI;

class AnimalToAttack : public Component {
public:
  bool isWall = false;              // stands outside the wall
  Ref<Animal> LockAnimal;           // his prey
  bool isHuntingHome = false;       // has struck on this trip, and eats only after it
  bool isHuntingGoHomeTime = false; // he was called home

  // True when that puts him out of the fight.
  virtual bool IsInjured(float _ATK, Animal* LockAnimal) = 0;
  virtual bool IsNotAttack() = 0; // no animal may start on him now
  virtual void DeductHp(int curHp, int allHp, SceneObject& ui_pos);
  void OnDestroy() override;

protected:
  Ref<MonsterHpUI> _PbolHP; // goes with him
};

} // namespace Orbek
