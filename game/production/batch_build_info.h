// Kilns and the like: porters bring the material, and when there is enough for all who work here a batch begins. Some
// need no material.
#pragma once
#include "game/production/production_build_info.h"

namespace Orbek {

class BatchBuildInfo : public ProductionBuildInfo {
public:
  float HarvestResNum() const override;
  float g_CurrCreatTime() const override;

  float AwakeShare() const override; // by night it works as long as the material lasts

  int g_CurrRealNeedNum() const; // material of a batch, for those who are here now
  int g_NeedCreatNum() const;    // material that is still missing
  int m_NeedWaterNum() const;    // second material, taken straight from the stores
  bool m_IsCreat() const;
  float Progress() const; // of the batch, 0 to 1

  int g_Trouble() const override;
  void OnBuildUpData() override;

protected:
  virtual TyType Skill() const; // raises the yield
  virtual float Haste() const;  // share of the time that technology saves

private:
  void Begin();
  void End();
};

class CoalBuildInfo : public BatchBuildInfo {
  float Haste() const override { return 0; }
};
class WeaponBuildingInfo : public BatchBuildInfo {
  TyType Skill() const override;
};
class ExpBuildingInfo : public BatchBuildInfo {
  TyType Skill() const override;
};
class WaterBuildingInfo : public BatchBuildInfo {};
class JunkyardBuildingInfo : public BatchBuildInfo {};

} // namespace Orbek
