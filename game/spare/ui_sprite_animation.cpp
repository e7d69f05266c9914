#include "game/spare/ui_sprite_animation.h"

namespace Orbek {
COMPONENT(UISpriteAnimation)
} // namespace Orbek
