// A fishing hut: cast, wait, pull in.
#pragma once
#include "game/production/workshop_build_info.h"

namespace Orbek {

class FishBuildInfo : public WorkshopBuildInfo {
public:
  float HarvestResNum() const override;
  float g_CurrCreatTime() const override;
  std::vector<float> PhaseTimes() const override;
};

} // namespace Orbek
