// Lumber camp, quarry, gleaners' hut: villagers walk out, gather one thing in the wild and bring it here.
#pragma once
#include "game/production/production_build_info.h"

namespace Orbek {

class WareHouseBuildingInfo : public ProductionBuildInfo {
public:
  int g_Trouble() const override;                  // also what it gathers, while hardly any is left
  static std::string g_ToolIconName(int building); // what its people carry

  // ---- one gatherer ----
  int StrengthAt(const DBuildingLevelInfo_PropertyBase& level) const override; // of a stroke
  int BagAt(const DBuildingLevelInfo_PropertyBase& level) const override;

  // A minute, by the mean way into the woods; with no workers also the most is 0.
  float PerMinute(int workers) const override;
  float g_MaxCreatNumForMin() const override;
  float SongAdds(const WorkSong& song) const override;
  float AwakeShare() const override { return 1; }

  // ---- where they gather: near the building unless the player chose a place ----
  vec3 m_CurrSelectPos() const;
  void SetSelectPos(vec3 place);

  void OnBuildUpData() override;
  void OnCreatComplete() override;
  void OnCompleteMoveBuild() override;
  void MsgAIBuildOuit(AIFSMControl&, bool isHave, std::function<void()> mOuit, RestType) override;

private:
  float OfOne(const WorkSong& song) const; // a minute
  bool IsWood() const;
  bool IsGleaner() const;
  float m_FireTime = 0; // seconds for which it has burned without help
};

} // namespace Orbek
