// What the village makes flies from where it was made to its counter, as far as both are in sight.
#pragma once
#include "engine/core/object.h"
#include "game/tables/orbek.h"

namespace Orbek {

class Income : public Component {
public:
  static constexpr int Most = 8; // at once
  void OnCreate() override;

private:
  void Fly(vec3 from, int resource);
};

} // namespace Orbek
