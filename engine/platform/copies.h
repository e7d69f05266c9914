// Copies of the running game. Each plays some commands from this moment on; here nothing has happened.
#pragma once
#include "engine/core/world.h"
#include <array>
#include <deque>

namespace ember {

class Copies : public System {
public:
  static constexpr std::array<Step, 0> Steps{};
  void OnStep(Step) override {}

  void Play(const std::string& commands); // parted by ";"
  void HearFrom(size_t left = 0);         // waits until no more than so many are at work; the script fails with them

private:
  std::deque<int> atWork_; // processes
};

} // namespace ember
