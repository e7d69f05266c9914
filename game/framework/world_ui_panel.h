#pragma once
#include "game/framework/ui_base.h"

namespace Orbek {

// The layer of the widgets that follow buildings and units.
class WorldUIPanel : public UIBase {
public:
  Ref<SceneObject> m_Level01, m_Level02; // their places start at the lower left corner of the screen
  FIELDS_AFTER(UIBase, m_Level01, m_Level02)
};

} // namespace Orbek
