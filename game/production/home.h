// A dwelling: beds, and those who sleep in them. Who lives where is kept with the villagers.
#pragma once
#include "game/buildings/build_info_base.h"

namespace Orbek {

class HomeBuildingInfo : public BuildInfoBase {
public:
  std::vector<Ref<AIFSMControl>> dwellingAI; // in the order in which they came
  int g_MaxNumAdd() const;                   // beds; none until it is built
  static int g_InitMaxNum();                 // villagers who come with the first one
  bool ISFull() const;                       // despite its name: a bed is free
  bool AddDwellingAi(AIFSMControl& ai);      // false: no bed is free
  void RemoveDwellingAi(const AIFSMControl& chrAI);

  // Sleep restores so much stamina in so many seconds.
  float g_RecoverTime() const override;
  float g_RecoverNum() const override;
  float add_per_s_num() const;

  // For the signs above: somebody sleeps; somebody lies ill.
  bool _isSleep() const;
  bool _HealthShow() const;

  void OnDestory() override;
};

} // namespace Orbek
