#include "game/ui/small/world_ui_panel.h"

namespace Orbek {
COMPONENT(WorldUIPanel)
}
