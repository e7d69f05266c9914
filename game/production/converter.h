// Sawmill and smelter: each worker fetches the material for his next batch from the stores himself.
#pragma once
#include "game/production/workshop_build_info.h"

namespace Orbek {

class SmeltBuildInfo : public WorkshopBuildInfo {
public:
  bool Begin(Crew::Hand& hand, WorkPlace& place) override;
  float PerMinute(int workers) const override; // with the way to the stores and back
  float SongAdds(const WorkSong& song) const override;

private:
  float ToStores() const; // seconds for the way there and back
};

class SmeltingPlantBuildInfo : public SmeltBuildInfo {
public:
  float HarvestResNum() const override;
};

class SwaWoodBuildInfo : public SmeltBuildInfo {
public:
  float HarvestResNum() const override;
  float g_CurrCreatTime() const override; // wood freezes, ovens don't
};

} // namespace Orbek
