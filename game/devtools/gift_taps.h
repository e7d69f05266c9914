// Taps that give developers more of something: a counter of its resource, the sign of a hero's pieces five of them.
#pragma once
#include "game/framework/ui_base.h"

namespace Orbek {

class GiftTaps {
public:
  void Look(); // whether a window has come that knows none yet

private:
  Ref<UIBase> main_, hero_;
};

} // namespace Orbek
