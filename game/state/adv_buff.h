// What watched videos and other offers improve for a while.
#pragma once
#include "game/tables/orbek.h"
#include <string>

namespace Orbek {

// Kinds of offers: the one that is always there, those that take turns, the chest on the map.
enum class AdvType : int { None, regular, loop, other };
enum class AdvAllType : int { None, Regular, loopF, EfficiencyWork, Move_SP, Box, DoubleDrop, end };

struct AdvBuff {
  // The factor at this moment; 1: nothing runs. That of work also knows the time of day.
  static float GetAdBuff(AdvAllType type);
  // On a stroke, and on what one can carry home of it.
  static float Gathering() { return GetAdBuff(AdvAllType::Regular) * GetAdBuff(AdvAllType::DoubleDrop); }

  // Names of cooldowns in the saved game: how long an offer helps; how long until it may come back.
  static const std::string& GetAdvCDId(int id, AdvType kind);
  static const std::string& GetAdvBurialCDId(int id, AdvType kind);
  static float GetAdvEffCD(int id, AdvType kind);
  static float GetAdvBurialCD(int id, AdvType kind);
};

} // namespace Orbek
