// Diamonds for watching videos, with a pause between two. What is counted is saved by the amount that is paid.
#pragma once
#include "game/tables/orbek.h"

namespace Orbek {

struct DiamondVideos {
  int diamonds = 10;
  int extra = 0;      // on top, the first time on a day
  int videos = 1;     // for each payment; 0: it never pays, below 0: every one pays
  double minutes = 5; // from one video to the next

  int SecondsToVideo() const;
  int Progress() const; // videos towards the next payment
  bool FirstToday() const;
  // Counts one that was watched, and pays. Returns how much.
  int Watched() const;
};

} // namespace Orbek
