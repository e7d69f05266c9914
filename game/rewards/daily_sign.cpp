#include "game/rewards/daily_sign.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/static_value.h"

namespace Orbek {
namespace {

DateTime Date() { return World::Get().clock.Date(); }

bool Mark(int day) {
  bool& signedThen = PlayerDataMgr::data->SignedDate[size_t(day) - 1];
  if (std::exchange(signedThen, true)) return false;
  GlobalFunction::AddProp(StaticValue::DiamPropID, DailySign::Diamonds);
  return true;
}

} // namespace

void DailySign::Renew() {
  PlayerData& data = *PlayerDataMgr::data;
  const DateTime now = Date();
  if (data.PreviousSignYear != now.Year()) data.PreviousResign = 0;
  const bool first = data.PreviousSignYear == 0;
  if (std::exchange(data.PreviousSignYear, now.Year()) == now.Year() && data.PreviousSignMonth == now.Month()) return;
  data.PreviousSignMonth = now.Month();
  data.SignedFrom = first ? now.Day() : 1;
  data.SignedDate = {};
}

int DailySign::Today() { return Date().Day(); }
int DailySign::Month() { return Date().Month(); }
int DailySign::DaysInMonth() {
  const DateTime now = Date();
  int days = 28;
  while (days < 31 && DateTime::At(now.Year(), now.Month(), 1).Plus(days * 86400.0).Month() == now.Month()) ++days;
  return days;
}
bool DailySign::Signed(int day) {
  Renew();
  return PlayerDataMgr::data->SignedDate[size_t(day) - 1];
}
bool DailySign::Missed(int day) { return !Signed(day) && day < Today() && day >= PlayerDataMgr::data->SignedFrom; }
int DailySign::FirstMissed() {
  for (int day = 1; day < Today(); ++day)
    if (Missed(day)) return day;
  return 0;
}
bool DailySign::CanMakeUp() { return FirstMissed() > 0 && PlayerDataMgr::data->PreviousResign != Date().DayOfYear(); }

bool DailySign::Sign() {
  Renew();
  return Mark(Today());
}
bool DailySign::MakeUp(int day, int month) {
  Renew();
  if (month != Month() || !CanMakeUp() || Signed(day)) return false;
  PlayerDataMgr::data->PreviousResign = Date().DayOfYear();
  return Mark(day);
}

} // namespace Orbek
