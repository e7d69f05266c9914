// One of a building's two efficiency tracks: it grows step by step, each paid with one material. No window sells them
// yet, and CatcheTable must have filed the steps.
#pragma once
#include "game/buildings/building_base.h"
#include "game/tables/efficiency_tables.h"

namespace Orbek {

class BuildEfficiency {
public:
  enum Side { Main, Minor }; // every building may have one of each
  BuildEfficiency(BuildingBase& building, Side side) : m_BuildingBase(&building), side_(side) {}

  int g_EfficientLv() const;
  bool g_EffIsMaxLv() const;
  int g_EffMaxLv() const;                                          // what the building's own level allows
  const BuildEfficiencyCommonData& g_MainCommonData() const;       // the present step, with the price of the next
  const BuildEfficiencyCommonData& g_TargetMainCommonData() const; // the last one of its stage; reached: of the next

  struct Gain {
    float value = 0; // output, strength, seconds ..., by the kind of building
    int count = 0;   // places, beds or stock
  };
  Gain Current() const { return UpTo(g_EfficientLv()); }
  Gain Next() const { return UpTo(g_EfficientLv() + (g_EffIsMaxLv() ? 0 : 1)); }

  // The next step. Whoever calls it has checked what the building allows, and paid.
  void UpEffLv();
  Event<> m_OnUpLvComplete;

private:
  Gain UpTo(int level) const;
  const BuildEfficiencyCommonData& Step(int level) const;
  int StageEnd(int stage) const;
  int& Level() const;
  Ref<BuildingBase> m_BuildingBase;
  Side side_;
};

} // namespace Orbek
