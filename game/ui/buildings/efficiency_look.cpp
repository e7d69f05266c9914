/*
 * Decides how the main and the minor track of each trade appear as text and picture. Of() finds
 * the building among the EfficiencyTracks, takes the looks of its trade and picks the side. The
 * two Write() functions then turn a track's value, or the extra at the end of a stage, into text
 * by that look.
 */
#include "game/ui/buildings/efficiency_look.h"
#include "engine/core/format.h"
#include "engine/core/rounding.h"
#include "game/framework/language_mgr.h"
#include "game/framework/math_tools.h"
#include "game/production/production_build_info.h"
#include "game/ui/buildings/value_icon.h"
#include "texts/1.h"

namespace Orbek {
namespace {

using Look = EfficiencyLook;
constexpr const char *Time = "icons/hourglass", *Rest = "icons/sleep", *Strong = "X{0}";

struct Looks {
  Look main, minor;
};
Looks OfTrade(EfficiencyTrade trade) {
  // The braces fill tells, unit, sign, icon, places and times, in that order. Where the last two
  // are left out, the defaults "icons/people" and "x{0}" hold, so a new field belongs at the end
  // of the struct.
  switch (trade) {
  case EfficiencyTrade::WareHouse:
    return {{Look::Value, Look::Whole, "", ValueIcon::Tool, "", Strong},
            {Look::Value, Look::Whole, "", ValueIcon::Product}};
  case EfficiencyTrade::Fishing:
    return {{Look::Value, Look::Tenths, "", ValueIcon::Product, "", Strong}, {Look::WorkTime, Look::Seconds, "", Time}};
  case EfficiencyTrade::Home:
    return {{Look::Value, Look::Tenths, "", Rest}, {Look::Gain, Look::Tenths, "+", Rest}};
  case EfficiencyTrade::Smelt:
    return {{Look::Value, Look::Tenths, "", ValueIcon::Product}, {Look::WorkTime, Look::Seconds, "", Time}};
  case EfficiencyTrade::Canteen:
    return {{Look::Gain, Look::Tenths, "+", "icons/drumstick"},
            {Look::Gain, Look::Tenths, "+", Rest, "icons/vegetables"}};
  case EfficiencyTrade::Hospital:
    return {{Look::Gain, Look::Tenths, "-", "icons/heart"}, {Look::Gain, Look::Seconds, "-", Time, "icons/hospital"}};
  case EfficiencyTrade::IronBuild:
    return {{Look::Value, Look::Tenths, "", ValueIcon::Tool}, {Look::WorkTime, Look::Seconds, "", Time}};
  case EfficiencyTrade::GoHuntingBuild:
    return {{Look::Value, Look::Tenths, "", "icons/bow"}, {Look::Value, Look::Tenths, "", "icons/backpack"}};
  case EfficiencyTrade::BarracksBuild:
    return {{Look::Gain, Look::Tenths, "+", "toolicon/Tool_03"}, {Look::Gain, Look::Tenths, "+", "icons/heart"}};
  }
  return {};
}

} // namespace

EfficiencyLook EfficiencyLook::Of(int building, BuildEfficiency::Side side) {
  for (const EfficiencyTracks& tracks : EfficiencyTracks::All())
    if (tracks.building == building) {
      const Looks looks = OfTrade(tracks.trade);
      return side == BuildEfficiency::Main ? looks.main : looks.minor;
    }
  return {};
}

std::string EfficiencyLook::Write(const BuildingBase& building, const BuildEfficiency& track) const {
  float number = track.Current().value;
  // Only the difference counts here: 2 now and 2.5 at the next step give 0.5, which a "+" as sign
  // turns into "+0.5".
  if (tells == Gain) number = track.Next().value - number;
  if (tells == WorkTime) {
    // The working time comes from the building and not from the track, so a building without a
    // ProductionBuildInfo reads 0.
    const auto* maker = dynamic_cast<const ProductionBuildInfo*>(building.m_BuildInfoBase.get());
    number = maker ? maker->g_CurrCreatTime() : 0;
  }
  if (unit == Whole) return sign + MathToolss::GetLongString(number);
  return sign + ToText(RoundDecimal(number, 1)) +
         (unit == Seconds ? LanguageMgr::GetNewTranstion(texts::t1::second) : "");
}

std::string EfficiencyLook::Write(BuildEfficiency::Extra extra) const {
  // A count goes before a factor: 2 more workers read "+2", while no count and a factor of 2 read
  // "x2", or "X2" where the look sets Strong.
  return extra.count > 0 ? Format("+{0}", extra.count) : Format(times, extra.factor);
}

} // namespace Orbek
