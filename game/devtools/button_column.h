// Developers' buttons below one another.
#pragma once
#include "engine/core/object.h"
#include "engine/ui/immediate.h"
#include "game/tables/orbek.h"

namespace Orbek {

struct ButtonColumn {
  float x = 0, width = 160;
  float y = 100;
  // Uses the present y and moves it on by 44, the height of 40 and a gap of 4: from 100 the
  // buttons lie at 100, 144, 188. One that isn't asked for leaves no gap.
  bool Press(const std::string& text) { return Use<Immediate>().Button({x, (y += 44) - 44, width, 40}, text); }
  void Toggle(const std::string& name, SceneObject* object) {
    if (object && Press((object->ActiveSelf() ? "关闭" : "打开") + name)) object->SetActive(!object->ActiveSelf());
  }
};

} // namespace Orbek
