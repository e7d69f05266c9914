// What a beaten crew leaves on the beach. It waits for a tap, and goes after a while.
#pragma once
#include "engine/core/object.h"
#include "game/state/raid_records.h"

namespace Orbek {

class MonsterBoxAward : public Component {
public:
  static void Drop(vec3 at); // with the loot of the present wave, if there is any
  static void Show(std::shared_ptr<MonsterBoxAwardSave> award);

  const MonsterBoxAwardSave& awardSave() const { return *award_; }
  OrderedMap<int, int> ReceiveAward(bool isPlayAds); // a video makes it more. Returns what was paid
  static float AdsFactor();
  // While it holds, the box doesn't go: a video for it runs.
  bool waits = false;

  void OnFrame() override;

private:
  void Vanish();
  std::shared_ptr<MonsterBoxAwardSave> award_; // shared with the saved game
};

} // namespace Orbek
