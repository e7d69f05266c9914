// How the eighteen efficiency tracks are shown: a main and a minor one for each trade.
#pragma once
#include "game/production/build_efficiency.h"

namespace Orbek {

struct EfficiencyLook {
  enum Tells { Value, Gain, WorkTime }; // what it gives, what the next step adds to that, how long the work takes now
  enum Unit { Whole, Tenths, Seconds };
  Tells tells;
  Unit unit;
  const char* sign;                    // before the number
  const char* icon;                    // of the value; see ValueIcon
  const char* places = "icons/people"; // of what the end of a stage adds: workers, beds, stock
  const char* times = "x{0}";          // how the factor is written that it brings

  static EfficiencyLook Of(int building, BuildEfficiency::Side side);
  std::string Write(const BuildingBase& building, const BuildEfficiency& track) const;
  std::string Write(BuildEfficiency::Extra extra) const;
};

} // namespace Orbek
