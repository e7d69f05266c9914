// The calendar: a few diamonds for each day on which one looks in. Once a day a missed one can be caught up with.
#pragma once
#include "game/tables/orbek.h"

namespace Orbek {

struct DailySign {
  static constexpr int Diamonds = 5;

  static void Renew(); // a new month has empty pages
  static int Today();
  static int DaysInMonth();
  static bool Signed(int day);
  static bool CanSign() { return !Signed(Today()); }
  static bool Missed(int day); // none are before the first day of play
  static int FirstMissed();    // 0: none
  static bool CanMakeUp();

  // Both pay. False when there is nothing to sign (any more).
  static bool Sign();
  // The day was chosen before the video; it may be another month by now.
  static bool MakeUp(int day, int month);
  static int Month();
};

} // namespace Orbek
