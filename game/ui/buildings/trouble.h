// Why a building does less than it could, in one line. Meanwhile the next level keeps to itself, so that the sheet
// stays low.
#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/ui/buildings/building_panel.h"

namespace Orbek {

class BuildingTrouble : public BuildingPanel {
public:
  Ref<SceneObject> Trouble, Frozen, Brings;
  Ref<Text> TroubleText;
  Ref<Image> TroubleIcon; // what is missing
  FIELDS(Trouble, Frozen, Brings, TroubleText, TroubleIcon)

protected:
  void Show() override;
};

} // namespace Orbek
