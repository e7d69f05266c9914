// A tap on an iron deposit tells what it is good for.
#pragma once
#include "engine/core/object.h"
#include "game/tables/orbek.h"

namespace Orbek {

class IronCollider : public Component {
public:
  void OnCreate() override;
};

} // namespace Orbek
