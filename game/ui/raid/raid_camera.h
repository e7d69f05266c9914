// The view goes where raiders fight: to the gate when they land, to the lighthouse once they are there, and back.
#pragma once
#include "game/framework/singleton.h"

namespace Orbek {

class RaidCamera : public Singleton<RaidCamera> {
public:
  bool SeesFight() const;
  void LookAtFight();
  void OnCreate() override;
  void OnFrame() override;

private:
  void Follow(); // unless the player is busy
  SceneObject& Fight() const;
  bool inside_ = false; // they fight at the lighthouse
  float awayFor_ = 0;   // so long nobody has been there
};

} // namespace Orbek
