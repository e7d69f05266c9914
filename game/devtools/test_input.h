// Keys, and a column of buttons on the left, that try things out in the running game. Outside the release model only.
#pragma once
#include "engine/core/object.h"
#include "game/framework/orbek.h"

namespace Orbek {

class TestInput : public Component {
public:
  void OnFrame() override;

private:
  void DeBugtest();
  bool isOpenDebugtest = false, isOpenBuildDes = false;
};

} // namespace Orbek
