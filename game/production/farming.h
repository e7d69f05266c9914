// Fields: villagers sow, water, weed and mow.
#pragma once
#include "game/production/farm_land_field.h"
#include "game/production/workshop_build_info.h"

namespace Orbek {

// A farm. Each villager has a bed of his own.
class FarmlandBuildInfo : public WorkshopBuildInfo {
public:
  static constexpr float harvestTime = 2.499f; // seconds, however fast the rest goes
  float HarvestResNum() const override;
  float g_CurrCreatTime() const override;
  std::vector<float> PhaseTimes() const override;
  void OnPhase(int place) override;
  void OnBreak(int place) override;
  void OnAiInitComplete() override;
  void OnCreatComplete() override;
  void OnLevelUpComplete() override;
  void OnCompleteMoveBuild() override;

protected:
  virtual int Beds() const;
  virtual float CycleTime() const { return GetCurCDTime(); }

private:
  void LoadFields();
  std::vector<Ref<FarmLandField>> FarmLandFieldList; // by place
};

// A field that all tend together: more hands make the crop larger and ripe sooner.
class CroplandBuildInfo : public FarmlandBuildInfo {
public:
  float GetCurWorkTotalTime() const;
  float CrewTime() const; // seconds of a cycle for all who work here now
  float PerMinute(int workers) const override;

protected:
  int Beds() const override { return 1; }
  float CycleTime() const override { return GetCurWorkTotalTime(); }
};

} // namespace Orbek
