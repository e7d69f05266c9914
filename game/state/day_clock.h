// Counts the chapter's days and nights. What they bring hears of them by the events.
#pragma once
#include "game/framework/singleton.h"
#include "game/state/chapter_record.h"
#include "game/tables/world_tables.h"

namespace Orbek {

enum class DayTimest : int { daytime = 1, dusk, night, dawn }; // the parts of a day; their rows have these IDs

// The part of the day that it is in this chapter.
const PZBDayNight_PropertyBase& DayPhase();
inline DayTimest DayTime() { return DayTimest(DayPhase().ID); }

// Stands still while the guide leads, while game time does, and while the main screen isn't there.
class DayClock : public Singleton<DayClock> {
public:
  static int Length(bool day);                                                // seconds
  static float Minutes() { return float(Length(true) + Length(false)) / 60; } // of a day and its night
  static int Left();                                                          // seconds of the present day or night

  // GameEventSystem::OnDayOrRightChanage also tells how it is when a chapter begins; these are only about what happens.
  inline static Event<int> second;  // one has passed: what is left of the day or the night
  inline static Event<bool> turned; // a day has begun (true) or a night, and the event above has told everybody

  void DaySetting(int left);              // goes on from here; at 0 with the next day or night
  void SwitchMap() { SetEnabled(false); } // the chapter is being left: its time stands still

  void OnCreate() override; // the first day of a new chapter: who shows it needn't wait
  void OnStart() override;
  void OnFixed() override;

private:
  float passed_ = 0; // of the next second
};

} // namespace Orbek
