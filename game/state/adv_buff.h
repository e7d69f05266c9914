// What a watched video improves for a while.
#pragma once
#include "game/framework/orbek.h"
#include <array>

namespace Orbek {

enum class AdvAllType : int { None, Regular, loopF, EfficiencyWork, Move_SP, Box, DoubleDrop, end };

struct AdvBuff {
  inline static std::array<float, size_t(AdvAllType::end)> factors{1, 1, 1, 1, 1, 1, 1}; // 1: nothing runs
  static float GetAdBuff(AdvAllType type) { return factors[size_t(type)]; }
};

} // namespace Orbek
