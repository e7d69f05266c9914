// Whoever AIMove carries: villagers and hired hands.
#pragma once
#include "game/villagers/move_data.h"
#include "game/villagers/villager_types.h"

namespace Orbek {

class BuildingBase;

class IWalker {
public:
  virtual ~IWalker() = default;
  MoveData _MoveData;

  // A tree, prey or a patient is taken, and a place at a site filled, exactly as long as somebody is on his way there
  // or at it. Nothing is marked: whoever looks for one asks the others. So nobody has to give anything back, whatever
  // comes between.
  virtual bool IsAfter(const Component& thing) const = 0;
  virtual bool Helps(const BuildingBase& site) const = 0; // hauls, builds or repairs

  virtual bool MayWalk() const = 0; // not inside a building, nor dying
  virtual void PlayGait() = 0;
  virtual void Play(AAnimeType type) = 0;
};

} // namespace Orbek
