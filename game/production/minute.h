// What a minute brings and takes, summed afresh from the buildings that stand. The ledger asks for it as it usually is;
// whoever shows it to the player adds the work song, if one runs. What is told `IncludingCost` is for him, too: it
// knows what is missing or full at this moment. The rest is the usual minute, by which gifts and absences are paid.
#pragma once
#include "game/production/production_build_info.h"
#include "game/production/wild_yield.h"
#include "game/state/global_function.h"

namespace Orbek {

class Minute {
public:
  explicit Minute(const WorkSong& song = {}) : song_(song) {}
  using Flow = GlobalFunction::Flow;

  float Creat(int resource) const;
  float MaxCreat(int resource) const;
  Flow CreatIncludingCost(int resource) const;
  float Cost(int resource) const;
  Flow CostIncludingCost(int resource) const;
  Flow Advanced(int resource, bool withStock) const; // planks, ingots, coal
  float FoodCost(float seconds) const;

private:
  using Rate = float (ProductionBuildInfo::*)() const;
  using StoreRate = float (ISaveResBuildable::*)() const;

  float Food(Rate rate) const;
  enum class Makers { All, WithRoom }; // whose store is full rests
  bool Rests(const ISaveResBuildable& store, int goods) const { return store.Room() == 0 && goods != used_; }
  float OfStores(int resource, StoreRate rate, Makers makers) const;
  float Made(int resource) const { return OfStores(resource, &ISaveResBuildable::g_CreatNumForMin, Makers::WithRoom); }
  float UsedBy(const ISaveResBuildable& store) const;
  float Used(int goods) const; // by those who make them
  float Need(int resource, Makers makers) const;
  float Ratio(int building) const;
  float WildLimit(int resource) const { return WildYield(resource) * song_.harvest * song_.finds; }
  float Comes(int resource) const { return std::min(Creat(resource), WildLimit(resource)); }
  float Supply(int input, bool withStock) const;
  float SecondInputShare(int goods, bool withStock) const;
  Flow AsInputAllows(int goods) const;
  Flow AsStockAllows(int goods) const;
  std::pair<float, float> ShareOfWood(bool withStock) const;
  float FoodCooked() const;
  WorkSong song_;
  int used_ = 0; // goods of which something is used, so that their makers work although all stores are full
};

} // namespace Orbek
