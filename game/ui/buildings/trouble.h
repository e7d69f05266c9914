// Why a building does less than it could, in one line.
#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/ui/buildings/building_panel.h"

namespace Orbek {

class BuildingTrouble : public BuildingPanel {
public:
  Ref<SceneObject> Trouble, Frozen;
  Ref<Text> TroubleText;
  Ref<Image> TroubleIcon; // what is missing
  FIELDS(Trouble, Frozen, TroubleText, TroubleIcon)

protected:
  void Show() override;
};

} // namespace Orbek
