// Keys, and a column of buttons on the left, that try things out in the running game. Outside the release model only.
#pragma once
#include "engine/core/object.h"
#include "game/devtools/gift_taps.h"

namespace Orbek {

class TestInput : public Component {
public:
  void OnFrame() override;

private:
  void DeBugtest();
  GiftTaps gifts_;
  bool isOpenDebugtest = false, isOpenBuildDes = false;
};

} // namespace Orbek
