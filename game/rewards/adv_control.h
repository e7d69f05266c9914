// The offers that help for a while: shows them in turn, grants what was taken, and tells buildings of what changes.
#pragma once
#include "engine/core/event.h"
#include "engine/core/routine.h"
#include "game/framework/singleton.h"
#include "game/rewards/goods.h"
#include "game/state/adv_buff.h"

namespace Orbek {

class AdvControl : public Singleton<AdvControl> {
public:
  int adv_show_id = -1;                // the one of the turn that is on show; -1: none
  bool isStop = false;                 // the player looks at it: it stays
  inline static Event<int> OnShowLoop; // another one is on show, or none: -1

  // What an offer of goods holds; it stays what it was once somebody has seen it.
  int Promised(int id);

  // The offer was taken: begins to help, or pays. Returns what it paid.
  Goods OnClickBtnCom(int ad_id, AdvType advType);

  static bool MaySing(); // another verse of the work song would be heard to its end
  void Show(int id);     // for its time; -1: none

  static float Trade(); // a trader gets more out of every gift: 1.2

  void OnStart() override;

  // ---- why an offer is held back ----
  static bool IsRouPropID();      // there is food enough
  static bool IsEfficiencyWork(); // the stores are full enough
  static bool IsMove_SP();        // nothing is being built
  static bool IsBox();            // there is wood enough

private:
  Routine ADUpdate();
  void Tick();
  void TellBuildings();
  void ShowNext();
  bool MayShow(int id) const;

  OrderedMap<int, int> promised_;
  std::array<float, size_t(AdvAllType::end)> told_{1, 1, 1, 1, 1, 1, 1}; // the factors that buildings know
  int last_ = -1;                                                        // the offer before
  size_t turn_ = 0;
  bool waits_ = false;    // more drops: their turn came when the day was too short for them
  float onShow_ = 0;      // seconds left
  double quietUntil_ = 0; // game time before which no other comes
};

} // namespace Orbek
