// Whoever AIMove carries: villagers and hired hands.
#pragma once
#include "game/villagers/move_data.h"
#include "game/villagers/villager_types.h"

namespace Orbek {

class IWalker {
public:
  virtual ~IWalker() = default;
  MoveData _MoveData;
  virtual bool MayWalk() const = 0; // not inside a building, nor dying
  virtual void PlayGait() = 0;
  virtual void Play(AAnimeType type) = 0;
};

} // namespace Orbek
