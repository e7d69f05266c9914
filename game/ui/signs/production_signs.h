// What one sees of the work in a building: how far each worker is, how far a batch is, what hinders them, and that
// smoke and light are there only while somebody works.
#pragma once
#include "game/ui/signs/building_bars.h"
#include "game/ui/signs/building_tips.h"

namespace Orbek {

class BuildingBase;
class ProductionBuildInfo;

// And how the guests of a building are: patients, and those who sleep.
//
// Stands beside the BuildingBase.
class ProductionSigns : public Component {
public:
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

private:
  void ShowTrouble();
  void ShowRings();
  void ShowBatch();
  void ShowLight();
  void ShowGuests();
  Ref<BuildingBase> building_;
  Ref<ProductionBuildInfo> maker_;
  Ref<WUI_CoalCreat> batch_;
  Ref<WBuildWareHouseUI> full_;
  Ref<WUI_NotHaveNeedMatTip> missing_;
  std::vector<Ref<WUI_WorkerCircle>> rings_; // by place
  size_t patients_ = 0;                      // rows that were ever shown
  float look_ = 0;                           // seconds until the next look at what rarely changes
};

} // namespace Orbek
