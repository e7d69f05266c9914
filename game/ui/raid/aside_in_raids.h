#pragma once
#include "engine/core/object.h"
#include "game/tables/orbek.h"

namespace Orbek {

// Its object fades while raiders are ashore, so that one sees the fight.
class AsideInRaids : public Component {
public:
  void OnFrame() override;

private:
  bool aside_ = false;
};

} // namespace Orbek
