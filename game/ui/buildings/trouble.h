// Why a building does less than it could, in one line. Meanwhile the next level keeps to itself, so that the sheet
// stays low.
#pragma once
#include "engine/ui/text.h"
#include "game/ui/buildings/building_panel.h"

namespace Orbek {

class BuildingTrouble : public BuildingPanel {
public:
  Ref<SceneObject> Trouble, Frozen, Brings;
  Ref<Text> TroubleText;
  FIELDS(Trouble, Frozen, Brings, TroubleText)

protected:
  void Show() override;
};

} // namespace Orbek
