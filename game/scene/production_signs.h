// What one sees of the work in a building: how far each worker is, how far a batch is, what hinders them, and that
// smoke and light are there only while somebody works.
#pragma once
#include "game/scene/building_bars.h"
#include "game/scene/building_tips.h"

namespace Orbek {

class BuildingBase;
class ProductionBuildInfo;

// Stands beside the BuildingBase.
class ProductionSigns : public Component {
public:
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

private:
  void ShowTrouble();
  void ShowRings();
  void ShowLight();
  Ref<BuildingBase> building_;
  Ref<ProductionBuildInfo> maker_;
  Ref<WBuildWareHouseUI> full_;
  Ref<WUI_NotHaveNeedMatTip> missing_;
  std::vector<Ref<WUI_WorkerCircle>> rings_; // by place
  float look_ = 0;                           // seconds until the next look at what rarely changes
};

} // namespace Orbek
