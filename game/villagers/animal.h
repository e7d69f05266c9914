// A wild animal. So far it only stands where it was put.
#pragma once
#include "engine/core/object.h"
#include "game/framework/orbek.h"

namespace Orbek {

enum class AnimalType : int { GoHunting, Ship }; // Ship: roams outside the wall

class Animal : public Component {
public:
  int id = 0; // row of PZBAnimal
  float hp = 0;
  bool _AIAdvance = false; // a hunter is after it
  bool counted = false;    // in the saved number of its kind

  void IsStart(vec3 pos);
  bool IsInjuredDT(float attack, bool crit); // from afar: it doesn't know from whom
  void Death();
};

} // namespace Orbek
