// The work song: while it runs, people work and walk faster, and make more of the same material. Offers join in:
// quick feet, and gatherers who find more.
#pragma once

namespace Orbek {

struct WorkSong {
  float harvest = 1, speed = 1, feet = 1, finds = 1; // factors; 1: nobody sings
  static WorkSong Now();
  bool Runs() const { return harvest > 1; }
};

} // namespace Orbek
