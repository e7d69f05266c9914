// A villager. So far only what buildings know of one.
#pragma once
#include "engine/core/object.h"
#include "game/state/chapter_record.h"

namespace Orbek {

class LightHouseBuild;

// What he does now, and what he is asked to do.
enum class FSMStateType : int {
  None, // inside a building
  Idle,
  buildIng,
  Collection,
  TransportIng,
  Rest,
  Death,
  ChangeBuild, // on the way to work
  Injury,
  Hos,
  Hamal,
  GoHunting,
  RepairBuild,
  InvadeIng,
  bonfire
};
enum class AIMode_Type : int { mIntiMode, buildMode }; // looks: his own, that of his building's workers

struct AIAttribute {
  float _BuildSpeedNum = 0; // labour a second
  int _repairNum = 0;       // hit points a second
};

class AIFSMControl : public Component {
public:
  std::shared_ptr<AIData> aIData = std::make_shared<AIData>(); // shared with the saved game
  AIAttribute aIAttribute;
  FSMStateType mFSMStateType = FSMStateType::Idle;
  AIMode_Type mode = AIMode_Type::mIntiMode;
  Ref<LightHouseBuild> m_lightHouseBuild;
  bool isParaBolInti = true; // ready for the next load

  bool IsBuild() const { return mFSMStateType == FSMStateType::buildIng; }
  bool IsRepair() const { return mFSMStateType == FSMStateType::RepairBuild; }
  void AddMode(AIMode_Type to) { mode = to; }
  // Leaves his work.
  void OnRemoveBuild() { DisDwelling(); }
  void DisDwelling() {
    aIData->_build_id = 0;
    aIData->build_Type = AIBuild_Type::idle;
    mFSMStateType = FSMStateType::Idle;
  }
};

} // namespace Orbek
