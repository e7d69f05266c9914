// Gold makes the boat prettier, level by level, and the island more famous.
#pragma once
#include "engine/ui/button.h"
#include "game/ui/buildings/building_panel.h"
#include "game/ui/price.h"

namespace Orbek {

class BaseBuildUpgradePanel : public BuildingPanel {
public:
  Ref<Text> LevText, PowerText, AddPowerText, TotalPowerText;
  Ref<Price> Material;
  Ref<Button> UpgradeBtn;
  FIELDS(LevText, PowerText, AddPowerText, TotalPowerText, Material, UpgradeBtn)
  void OnCreate() override;

protected:
  void Show() override;

private:
  void Upgrade();
};

} // namespace Orbek
