// Named countdowns in seconds, kept in the saved game.
#pragma once
#include "game/state/chapter_record.h"

namespace Orbek {

// Works on somebody's set of them.
class Cooldowns {
public:
  Cooldowns(OrderedMap<std::string, CDTime>& all, DateTime& playerLostFocusTime, DateTime& playerDayTime)
      : all_(all), lostFocus_(playerLostFocusTime), day_(playerDayTime) {}

  CDTime& Add(const std::string& id, float cd, bool offTimesCD = true, bool remove = true); // unless it is there
  void Replace(const std::string& id, float cd, bool offTimesCD, bool remove); // an old one keeps its flags
  CDTime& Lengthen(const std::string& id, float cd, bool offTimesCD = true, bool remove = true);
  float Left(const std::string& id) const; // 0 when there is none
  void Reduce(const std::string& id, float cd);
  CDTime* Find(const std::string& id) { return all_.Find(id); }

  // When the service starts: takes off the time away. Those that have run out go. Returns the seconds.
  int TakeOffAbsence();
  // One second; or all that has passed while nothing ticked: in the background, or while a window stopped the game.
  // Then one has waited, but what lasts for a while goes on from where it was.
  int Tick();
  int StampLeaving();  // the application loses focus, or the chapter is left; returns what hadn't been counted yet
  bool NewDay() const; // since the last stamp
  void StampDay();

private:
  // Takes off what has passed since the last stamp, if it is so much.
  int Pass(int atLeast, bool closed);
  OrderedMap<std::string, CDTime>& all_;
  DateTime &lostFocus_, &day_;
};

// "01:40" and "01:01:40"; whole hours, or whole days, aren't shown.
std::string CooldownText(float seconds);
std::string CooldownTextWithHours(float seconds);

} // namespace Orbek
