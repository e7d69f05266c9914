// A card hero or hired hand on the island. So far only what buildings know of one.
#pragma once
#include "engine/core/object.h"
#include "game/framework/orbek.h"

namespace Orbek {

class BuildingBase;
enum class NpcFSMStateType : int { None, Idle, Hamal, bonfire, Build, BuildCarry, Ship };

class NpcMove : public Component {
public:
  NpcFSMStateType mNpcFSMStateType = NpcFSMStateType::Idle;
  float _BuildSpeedNum = 0; // labour a second
  Ref<BuildingBase> building;
  bool IsBuild(const BuildingBase& at) const {
    return mNpcFSMStateType == NpcFSMStateType::Build && building.get() == &at;
  }
};

} // namespace Orbek
