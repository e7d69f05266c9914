// A wild animal: it roams the land round the wall. Some flee when they are hurt, some fight back, some come first.
#pragma once
#include "engine/core/object.h"
#include "game/tables/orbek.h"

struct PZBAnimal_PropertyBase;

namespace Orbek {

class AnimalMove;
class AnimalToAttack;
class MonsterHpUI;

enum class AnimalType : int { GoHunting, Ship }; // Ship: roams outside the wall

class Animal : public Component {
public:
  Ref<SceneObject> ui_pos; // above it
  FIELDS(ui_pos)

  int id = 0; // row of PZBAnimal
  const PZBAnimal_PropertyBase& PZBAnimal() const;
  float hp = 0;
  bool counted = false;              // in the saved number of its kind
  Ref<AnimalToAttack> _AIFSMControl; // who hurt it last

  void IsStart(vec3 pos);
  // Both answer whether it is dead.
  bool IsInjured(AnimalToAttack& _AI, float attack);
  bool IsInjuredDT(float attack, bool crit); // from afar: it doesn't know from whom
  void Provoke(AnimalToAttack& passer);      // who comes too near; most animals don't mind
  void ClearLock();                          // its hunter has given up
  void Death();

private:
  Ref<AnimalMove> animalMove;
  Ref<MonsterHpUI> _PbolHP;
  bool isFlee = false;
};

} // namespace Orbek
