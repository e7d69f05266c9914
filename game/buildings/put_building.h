// Buildings that belong to the island from the start: the lighthouse and the base boat.
#pragma once
#include "game/buildings/building_base.h"

namespace Orbek {

enum class PutBuildOnlyID : int { None = 0, LightHouse = 1000000001, BaseBuild = 1000000002 };

class PutBuilding : public BuildingBase {
public:
  PutBuildOnlyID m_PutBuildOnlyID{};
  int m_BuildTableID = 0;
  FIELDS_AFTER(BuildingBase, m_PutBuildOnlyID, m_BuildTableID)

  void Init(); // its record, complete from the beginning
};

} // namespace Orbek
