// Villagers who fetch material for their building from the stores. They wait inside until something is missing.
#pragma once
#include "game/buildings/build_part.h"

namespace Orbek {

class Porters : public BuildPart {
public:
  bool fire = false; // they feed one: wait beside it, and leave their beds when it wants something
  FIELDS(fire)

  // Everybody who waits brings a load of this; `then` hears how much.
  void Send(int resource, const std::function<void(int)>& then);

  void OnJoin(AIFSMControl& villager) override;
  void OnEnter(AIFSMControl& villager) override;
  void OnGone(AIFSMControl& villager) override;
  bool OnLeave(AIFSMControl& villager, RestType need, const std::function<void()>& go) override;

private:
  bool MayGo(const AIFSMControl& villager) const;
  void HandOver(AIFSMControl& villager);
  std::vector<Ref<AIFSMControl>> waiting_;
};

} // namespace Orbek
