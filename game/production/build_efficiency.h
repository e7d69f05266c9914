// One of a building's two efficiency tracks: it grows step by step, each paid with one material. Steps come in stages,
// and the last one of a stage often brings an extra.
#pragma once
#include "game/buildings/building_base.h"
#include "game/state/refusal.h"
#include "game/tables/efficiency_tables.h"

namespace Orbek {

class BuildEfficiency {
public:
  enum Side { Main, Minor }; // every building may have one of each
  BuildEfficiency(BuildingBase& building, Side side);
  const Side side;

  bool Exists() const; // not every trade has them
  int g_EfficientLv() const;
  bool g_EffIsMaxLv() const;
  int g_EffMaxLv() const;                                    // what the building's own level allows
  int g_BefireEffMaxLv() const;                              // and what the level before it did; 0: there was none
  const BuildEfficiencyCommonData& g_MainCommonData() const; // the present step, with the price of the next
  const BuildEfficiencyCommonData& g_TargetMainCommonData() const; // the last one of its stage; reached: of the next
  // The present stage: its last step, how many it has, and the step before its first.
  int g_StageEndLv() const { return StageEnd(g_MainCommonData().LevelStage); }
  int g_EffLvLenght() const;
  int g_StageStartLv() const { return g_StageEndLv() - g_EffLvLenght(); }
  float StageDone() const; // 0 to 1

  struct Gain {
    float value = 0; // output, strength, seconds ..., by the kind of building
    int count = 0;   // places, beds or stock
  };
  Gain Current() const { return UpTo(g_EfficientLv()); }
  Gain Next() const { return UpTo(g_EfficientLv() + (g_EffIsMaxLv() ? 0 : 1)); }

  // What the target brings besides: a factor on the value, or more places, beds or stock.
  struct Extra {
    float factor = 0;
    int count = 0;
    explicit operator bool() const { return factor > 0 || count > 0; }
  };
  Extra TargetExtra() const { return ExtraOf(g_TargetMainCommonData()); }

  void UpEffLv(); // the next step, paid or not
  Event<> m_OnUpLvComplete;

private:
  Gain UpTo(int level) const;
  static Extra ExtraOf(const BuildEfficiencyCommonData& step);
  const BuildEfficiencyCommonData& Step(int level) const;
  int StageEnd(int stage) const;
  int MostAt(const DBuildingLevelInfo_PropertyBase* level) const;
  int& Level() const;
  Ref<BuildingBase> m_BuildingBase;
};

// The player orders the next step: what stands in the way, or it is paid and done.
Refusal MayUpgrade(const BuildEfficiency& track);
Refusal OrderUpgrade(BuildEfficiency& track);

} // namespace Orbek
