// Opens the windows of raids: news of one, the ship that was tapped, what was left on the beach.
#pragma once
#include "engine/core/object.h"
#include "game/tables/orbek.h"

namespace Orbek {

class RaidWindows : public Component {
public:
  void OnCreate() override;
};

} // namespace Orbek
