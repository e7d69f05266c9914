// How a raid feels: the sky reddens when a sail is seen, boats lie on the beach, the lighthouse's fire tells who is
// winning, and what comes of it colours the night.
#pragma once
#include "game/combat/sea_rover.h"

namespace Orbek {

class RaidMood : public Component {
public:
  Ref<SceneObject> Peace; // birds and fish: they stay away
  FIELDS(Peace)
  void OnCreate() override;

private:
  void Hear(RaidNews news);
  void RowHome();
  void MorningAfter();                                 // a lost night
  void Put(Ref<SceneObject>& place, const char* name); // at the gate, in place of what was there; null: nothing
  void Light(const char* time, float seconds);         // of the day; null: that of the clock
  void Fire(const char* effect);                       // on the lighthouse; null: as always
  void Music(int piece);
  bool raid_ = false;                     // from the first sail to the end
  Ref<SceneObject> shore_, fire_, after_; // boats and torches; the fire's; what a raid leaves
};

} // namespace Orbek
