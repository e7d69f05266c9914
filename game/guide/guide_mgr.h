// Leads a new player. First the chapter's steps one after the other, then what comes at its occasion: the watchtower,
// its guard, the hospital.
//
// A step never remembers what the player has tapped: in each moment it looks at the island and points at the next
// thing. So one may stop the game in the middle of it, close a window or lose a building, and it goes on.
#pragma once
#include "engine/core/routine.h"
#include "game/framework/singleton.h"
#include "game/guide/patience.h"
#include "game/state/guide_step.h"
#include <deque>

namespace Orbek {

struct Lesson;

class GuideMgr : public Singleton<GuideMgr> {
public:
  static bool Leads() { return step_ != GuideStep::GuideNull; } // now; the player can't do anything else
  static bool Gives(int kind); // a step that is still to come before the guide is over has the player build this one
  void CheckTriggerGuide(GuideStep guide); // its occasion is there

  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override { step_ = GuideStep::GuideNull; }

  // What to tap next on the way to a building of this kind, and to somebody who works there. Nothing: wait, or done.
  static GuideTarget NextToBuild(int kind);
  static GuideTarget NextToStaff(int kind);
  static GuideTarget NextToFight(); // in the cave
  static GuideTarget NextToCrate();

private:
  Routine Lead();
  Routine Play(GuideStep step);
  Routine Try(GuideStep step);
  bool MayBegin(GuideStep step) const;
  void Begin(GuideStep step);
  void End(bool done);
  Routine Teach(const Lesson& lesson); // to build something
  Routine Tell(GuideStep step);        // everything else
  // Parts of steps
  Routine Look(SceneObject& at, float distance = 0);
  Routine Tap();
  Routine Story(TextName text);
  Routine Talk(int row);
  Routine Build(int kind, TextName tip, bool placesAlone);
  Routine Staff(int kind, TextName tip);
  Routine ShowNew(std::string icon, TextName what, std::string element); // and where it is found from now on
  Routine Fight();
  Routine OpenCrate();
  void CheckOccasions();
  void Point(const GuideTarget& next);
  bool Supply(int kind, bool gift = false); // what is lacking, or all of it; true: there was something

  NovicGuidePanel& Panel() const;
  std::deque<GuideStep> triggerGuideQue_; // until they are done
  inline static GuideStep step_{};
  bool tapped_ = false;
  Patience patience_;
  OrderedMap<GuideStep, double> later_; // what couldn't be done, and when it is asked for again
};

} // namespace Orbek
