// How far down the top of the main screen reaches. It grows with the goods that one has, so it is measured, here and
// nowhere else: whatever keeps clear of it asks.
#pragma once
#include "engine/ui/rect.h"
#include "game/tables/orbek.h"

namespace Orbek {

class ScreenTop : public Component {
public:
  Ref<Rect> FirstRow, Top, mainRItems_T;
  Ref<Rect> EFFAdv_Obj; // gives way downwards
  FIELDS(FirstRow, Top, mainRItems_T, EFFAdv_Obj)

  // Heights on the canvas, from its lower edge.
  static float BelowNotch();
  static float BelowDiamonds() { return BelowNotch() - diamonds_; } // they stay when all else steps aside
  static float BelowAll() { return BelowNotch() - all_; }           // that is up there now, a raid's bar included

  void OnCreate() override;
  void OnFrame() override;

private:
  inline static float diamonds_ = 0, all_ = 0; // down from the notch
  float boosts_ = 0;                           // where the template has them
};

} // namespace Orbek
