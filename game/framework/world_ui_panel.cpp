#include "game/framework/world_ui_panel.h"

namespace Orbek {
COMPONENT(WorldUIPanel)
}
