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
  void Tap() {
    ++taps_;
    tapped_ = World::Get().clock.UnscaledNow();
  }
  bool Over() const {
    const double now = World::Get().clock.UnscaledNow();
    return taps_ >= Taps && now > since_ + Seconds && now > tapped_ + Works;
  }

private:
  static constexpr int Taps = 8;
  static constexpr double Seconds = 8; // children tap fast
  static constexpr double Works = 0.3; // the last tap may have been the right one
  std::vector<GuideTarget> asked_;
  int taps_ = 0;
  double since_ = 0, tapped_ = 0;
};

} // namespace Orbek
