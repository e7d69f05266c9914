#include "game/state/adv_buff.h"
#include "engine/core/format.h"
#include "game/framework/math_tools.h"
#include "game/state/cd_mgr.h"
#include "game/state/day_clock.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/offer_tables.h"

namespace Orbek {
namespace {

const std::string& Name(const char* pattern, int id, AdvType kind) {
  static std::map<std::tuple<const char*, int, AdvType>, std::string> known;
  static const char* const kinds[] = {"None", "regular", "loop", "other"};
  std::string& name = known[{pattern, id, kind}];
  if (name.empty()) name = Format(pattern, id, kinds[int(kind)]);
  return name;
}

constexpr const char *Effect = "adv_eff_{0}_{1}", *Burial = "adv_Burial_{0}_{1}";

bool Runs(int id, AdvType kind) { return AdvBuff::GetAdvEffCD(id, kind) > 0; }

// Of the offer that is always there: the more often it was taken in a row, the better.
float Regular(const std::vector<float>& byTakes) {
  const int takes = GMData::Data().regADnum;
  return takes < 0 || byTakes.empty() ? 1 : MathToolss::_GetArrayValue(byTakes, takes);
}
float Taken(int id) { return PZB_IntervalAdv_DataGetter::GetDataByID(id).effNum2; }

} // namespace

const std::string& AdvBuff::GetAdvCDId(int id, AdvType kind) { return Name(Effect, id, kind); }
const std::string& AdvBuff::GetAdvBurialCDId(int id, AdvType kind) { return Name(Burial, id, kind); }
float AdvBuff::GetAdvEffCD(int id, AdvType kind) { return CDMgr::Get_AllCD(GetAdvCDId(id, kind)); }
float AdvBuff::GetAdvBurialCD(int id, AdvType kind) { return CDMgr::Get_AllCD(GetAdvBurialCDId(id, kind)); }

float AdvBuff::GetAdBuff(AdvAllType type) {
  const bool regular = Runs(1, AdvType::regular);
  const auto rule = []() -> const auto& { return PZB_ResidentAdv_DataGetter::GetDataByID(1); };
  switch (type) {
  case AdvAllType::Regular:
    return regular ? Regular(rule().addRes) : 1;
  case AdvAllType::loopF:
    return Runs(1, AdvType::loop) ? Taken(1) : 1;
  case AdvAllType::EfficiencyWork:
    return (regular ? Regular(rule().effNum2) : 1) * (1 - DayPhase().efficiency);
  case AdvAllType::Move_SP:
    return Runs(3, AdvType::loop) ? Taken(3) : regular ? Regular(rule().moveSp2) : 1;
  case AdvAllType::Box:
    return Runs(1, AdvType::other) ? Regular(rule().addRes) : 1;
  case AdvAllType::DoubleDrop:
    return Runs(2, AdvType::loop) ? Taken(2) : 1;
  default:
    return 1;
  }
}

} // namespace Orbek
