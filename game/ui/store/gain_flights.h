// Gains, where one sees them on the island:
//
//   AddResPop::Show(place, StaticValue::WoodPropID, 5);     work brought something: it pops up there and fades
//   RewardFly::Show(place, StaticValue::GlobPropID, 300);   something was found: it flies from there to its counter
//
// They only show: whoever calls them adds to the stores.
#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/world/particles.h"
#include "game/tables/orbek.h"

namespace Orbek {

class AddResPop : public Component {
public:
  Ref<Image> resImg;
  Ref<Text> resCount;
  FIELDS(resImg, resCount)

  // Of one place only the newest is seen; neighbours who bring the same share a number. The height of the place counts
  // from the ground.
  static void Show(vec3 at, int resID, int resCount);

  void Init(vec3 startPos);
  void StartPop(int resID, int resCount);

private:
  vec3 startPos_{0};
  float size_ = 1; // of the template: those over the island are small
  double since_ = 0;
  int resID_ = 0, resCount_ = 0; // what it tells
  Sequence sequence_;
};

class RewardFly : public Component {
public:
  Ref<Image> iconImg;
  Ref<Text> countText;
  Ref<Particles> exportPar, tuoweiPar; // as it jumps out; behind it
  FIELDS(iconImg, countText, exportPar, tuoweiPar)

  static void Show(vec3 from, int rewardType, int rewardAmount);
  void StartFly(int rewardType, int rewardAmount); // from where it is
};

} // namespace Orbek
