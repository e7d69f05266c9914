// The way into the cave from the island: the landing stage, and a sign over it once the cave is open.
#pragma once
#include "engine/ui/button.h"
#include "game/scene/world_ui.h"

namespace Orbek {

class UIPlayLevel : public WorldUISign {
public:
  Ref<Button> m_MySelfBtn;
  Ref<SceneObject> weapon, box; // the heroes are ready; they have come back with something
  FIELDS(m_MySelfBtn, weapon, box)
  void OnCreate() override;
  void OnFrame() override;
};

// Stands beside the MonkeyBuild.
class CaveEntrance : public Component {
public:
  Ref<SceneObject> UI_Tran; // where the sign floats
  FIELDS(UI_Tran)
  void OnStart() override;
  void OnDestroy() override;

private:
  void CheckUnlock();
  Ref<UIPlayLevel> uIPlayLevel_;
};

} // namespace Orbek
