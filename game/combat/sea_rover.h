// The pirates' ship, and with it the course of a raid: some evenings after the last one a sail comes up a minute before
// nightfall; by night they land one by one, until all have fallen, the lighthouse has, or the day breaks.
#pragma once
#include "engine/core/event.h"
#include "engine/core/routine.h"
#include "game/state/raid_records.h"

namespace Orbek {

enum class RaidNews : int {
  Sighted, // a sail
  Soon,    // ten seconds left
  Landing,
  Repelled,
  Lost,
  Dawn, // they leave because the day breaks
};

class SeaRover : public Component {
public:
  inline static Event<RaidNews> OnNews;
  static bool IsNear(); // a sail is in sight, or raiders are on the island
  static bool IsSoon(); // they land within ten seconds

  static int QuietNights(); // at the beginning of this chapter
  // How many nights pass before raiders come; 0: it is tonight. None while nobody would come at all.
  static std::optional<int> NightsLeft();

  void OnInit(); // the chapter begins
  void InvadeOver(bool monsterWin);
  void GiveUp(); // because the day breaks
  void GoToAshore() { landing_.Stop(), landing_ = Run(GoAshoreOneByOne()); }
  void OnFrame() override;

private:
  void ToNight(); // dusk: is it tonight?
  // A dusk that would spare whoever could pay for the next island. Nothing in play calls it: raids come all the same.
  void WiatInvade();
  void ToDay();
  void CountDown();
  void BeginLanding();
  Routine GoAshoreOneByOne();
  void Sail();
  SeaRoverSave& Raid() const;
  const MonsterInvasion_PropertyBase& Wave() const;

  RoutineHandle landing_;
  int today_ = 0;
  bool seen_ = false, warned_ = false; // the player has heard of it
  float left_ = -1;                    // seconds since it has set sail for home; -1: it hasn't
};

} // namespace Orbek
