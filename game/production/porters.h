// Villagers who fetch material for their building from the stores. They wait inside until something is missing.
#pragma once
#include "game/buildings/build_part.h"

namespace Orbek {

class Porters : public BuildPart {
public:
  bool outside = false; // they wait beside it
  FIELDS(outside)

  // Everybody who waits brings a load of this; `then` hears how much.
  void Send(int resource, const std::function<void(int)>& then);

  void OnEnter(AIFSMControl& villager) override;
  void OnGone(AIFSMControl& villager) override;
  bool OnLeave(AIFSMControl& villager, RestType need, const std::function<void()>& go) override;

private:
  std::vector<Ref<AIFSMControl>> waiting_;
};

} // namespace Orbek
