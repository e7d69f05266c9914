// A hunting lodge: whoever has come in is well again, and a moment later goes after the next animal.
#pragma once
#include "game/production/production_build_info.h"

namespace Orbek {

class GoHuntingInfo : public ProductionBuildInfo {
public:
  float g_CurrBagAddFloat() const; // what a hunter brings home
  int BagAt(const DBuildingLevelInfo_PropertyBase& level) const override;
  int StrengthAt(const DBuildingLevelInfo_PropertyBase& level) const override; // of his stabs
  float g_CreatFoodForNum(int hunters) const;                                  // of a trip
  float PerMinute(int hunters) const override;

  void OnBuildUpData() override;
  void MsgAIBuildEnter(AIFSMControl& hunter) override;
  void MsgAIBuildOuit(AIFSMControl& hunter, bool isHave, std::function<void()> mOuit, RestType need) override;
  void MsgAIBuildDeath(AIFSMControl& hunter) override;
  void OnRemoveGarrAI(AIFSMControl& hunter) override;

private:
  void Forget(const AIFSMControl& hunter);
  struct Hunter {
    Ref<AIFSMControl> ai;
    float inside = 0; // seconds since he came in; below 0: he is out
  };
  std::vector<Hunter> hunterAi;
};

} // namespace Orbek
