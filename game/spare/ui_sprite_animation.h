// Pictures that run on a sign in the world: those of the archive, one after another.
#pragma once
#include "engine/ui/canvas.h"
#include "game/spare/frame_animation.h"
#include "game/tables/orbek.h"

namespace Orbek {

class UISpriteAnimation : public FrameAnimation {
public:
  void OnAttach() override {
    Object().GetOrAdd<Canvas>().world = true;
    Object().GetOrAdd<Image>().touch = false;
  }
};

} // namespace Orbek
