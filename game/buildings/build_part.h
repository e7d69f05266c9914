// A share of what a building does, such as its stock or its crew. It stands beside the BuildInfoBase, which tells it
// what happens. Kinds are put together from such parts: a behaviour of its own only adds what nobody else does.
#pragma once
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_base.h"

namespace Orbek {

class BuildPart : public Component {
public:
  BuildInfoBase& Info() const { return *Get<BuildInfoBase>(); }

  virtual void OnRun() {}       // the building begins to work: it is finished, or was loaded with its villagers
  virtual void OnPlace() {}     // it stands elsewhere, or has another level
  virtual void OnWork(float) {} // every frame while it runs; seconds
  virtual void OnEnd() {}       // it is demolished; it still has its record and nobody works in it any more
  // Villagers. One who joins may never arrive, and one may arrive who joined before the building ran.
  virtual void OnJoin(AIFSMControl&) {}
  virtual void OnEnter(AIFSMControl&) {}
  virtual void OnGone(AIFSMControl&) {} // dead, or taken away
  // One more is wanted. True: somebody who was just leaving has joined again.
  virtual bool CallBack() { return false; }
  // He is called to his bed or his meal. Whoever returns true calls `go` once he may.
  virtual bool OnLeave(AIFSMControl&, RestType, const std::function<void()>& /*go*/) { return false; }
};

} // namespace Orbek
