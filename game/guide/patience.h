// How long the guide insists. What it asks for may have become impossible: who taps in vain is let go.
#pragma once
#include "game/ui/guide/novic_guide_panel.h"

namespace Orbek {

class Patience {
public:
  void Begin() {
    asked_.clear();
    Renew();
  }
  void Ask(const GuideTarget& target) { // what he was asked before is nothing new
    if (std::ranges::count(asked_, target)) return;
    asked_.push_back(target);
    Renew();
  }
  void Renew() { // something goes on
    taps_ = 0;
    since_ = World::Get().clock.UnscaledNow();
  }
  void Tap() { ++taps_; }
  bool Over() const { return taps_ >= Taps && World::Get().clock.UnscaledNow() > since_ + Seconds; }

private:
  static constexpr int Taps = 8;
  static constexpr double Seconds = 8; // children tap fast, and builders have a way to go
  std::vector<GuideTarget> asked_;
  int taps_ = 0;
  double since_ = 0;
};

} // namespace Orbek
