// Randomness that tests can seed. One stream for rules and one for looks, so that a new effect shifts no tested draw.
#pragma once
#include "engine/core/maths.h"
#include <random>

namespace ember {

class Random {
public:
  void Seed(uint32_t seed) { source_.seed(seed); }
  // A whole number in [from, to); `from` when that is empty.
  int Int(int from, int to);
  // Both ends included.
  float Float(float from = 0, float to = 1);
  bool Chance(float chance) { return Float() < chance; }
  float Sign() { return Int(0, 2) ? 1.f : -1.f; }
  vec2 InCircle(); // of radius 1
  template <class List> auto& Pick(List& list) { return list[Int(0, int(list.size()))]; }

private:
  std::mt19937 source_{std::random_device{}()};
};

inline Random ruleRandom; // what decides anything
inline Random lookRandom; // what only shows

} // namespace ember
