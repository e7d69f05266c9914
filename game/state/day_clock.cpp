#include "game/state/day_clock.h"
#include "engine/core/log.h"
#include "game/framework/game_event_system.h"
#include "game/state/player_data_mgr.h"

namespace Orbek {
COMPONENT(DayClock)
namespace {

DayData& Saved() { return GMData::Data().mDayData; }
int Proportion(DayTimest part) { return PZBDayNight_DataGetter::GetDataByID(int(part)).Proportion; }

void TellDayOrNight() {
  GMData::Data()._ResRecoverNum.clear(); // the woods may grow again
  LogInfo(Saved().isDayOrNight ? "白天" : "夜晚");
  GameEventSystem::OnDayOrRightChanage();
}

} // namespace

const PZBDayNight_PropertyBase& DayPhase() {
  const bool day = Saved().isDayOrNight;
  const auto& end = PZBDayNight_DataGetter::GetDataByID(int(day ? DayTimest::dusk : DayTimest::dawn));
  const bool ending = Saved().dayCd >= 0 && Saved().dayCd <= float(end.Proportion);
  return ending ? end : PZBDayNight_DataGetter::GetDataByID(int(day ? DayTimest::daytime : DayTimest::night));
}

int DayClock::Length(bool day) {
  return std::max(1, day ? Proportion(DayTimest::daytime) + Proportion(DayTimest::dusk)
                         : Proportion(DayTimest::night) + Proportion(DayTimest::dawn));
}
int DayClock::Left() { return int(Saved().dayCd); }

void DayClock::OnCreate() {
  DayData& saved = Saved();
  if (saved.dayNum < 0) saved.dayNum = 0, saved.dayCd = float(Length(saved.isDayOrNight));
}

void DayClock::OnStart() {
  if (PlayerDataMgr::IsOnGuide()) return;
  TellDayOrNight();
  DaySetting(Left());
}

void DayClock::OnFixed() {
  if (PlayerDataMgr::IsOnGuide()) return;
  passed_ += Clock::FixedStep;
  if (passed_ < 1) return;
  passed_ = 0;
  DaySetting(Left() - 1);
  second(Left());
}

void DayClock::DaySetting(int left) {
  DayData& saved = Saved();
  const bool over = left <= 0;
  if (over) {
    if (!saved.isDayOrNight) ++saved.dayNum;
    saved.isDayOrNight = !saved.isDayOrNight;
    left = Length(saved.isDayOrNight);
  }
  saved.dayCd = float(left);
  if (!over) return;
  TellDayOrNight();
  turned(saved.isDayOrNight);
}

} // namespace Orbek
