// A dwelling. Who lives in it is kept with the villagers.
#pragma once
#include "game/buildings/build_info_base.h"

namespace Orbek {

class HomeBuildingInfo : public BuildInfoBase {
public:
  int g_MaxNumAdd() const; // beds; none until it is built

  // Sleep restores so much stamina in so many seconds.
  float g_RecoverTime() const override;
  float g_RecoverNum() const override;
  float add_per_s_num() const;

  // For the signs above it: somebody sleeps, and he is so ill that he needs a doctor.
  bool _isSleep() const;
  bool _HealthShow() const;

  void OnDestory() override;
};

} // namespace Orbek
