// Buildings that belong to the island from the start: the lighthouse and the base boat.
#pragma once
#include "game/buildings/building_base.h"

namespace Orbek {

enum class PutBuildOnlyID : int { None = 0, LightHouse = 1000000001, BaseBuild = 1000000002 };

// Stands in the scene with its behaviour below it. Any free cells are good enough for it.
class PutBuilding : public BuildingBase {
public:
  int m_PutBuildOnlyID = 0; // of PutBuildOnlyID; its id in the saved game
  int m_BuildTableID = 0;
  FIELDS_AFTER(BuildingBase, m_PutBuildOnlyID, m_BuildTableID, ai_move_pos)

  bool Init(); // with a record that is complete from the beginning; false when the tables don't know it
  const MapGridList& g_CanMoveGrid() override;

protected:
  BuildInfoBase* CreatBuildInfo(const std::string&) override;
  bool HasSite() const override { return false; }
  const std::string& m_BuildUpLvShowName() const override;
  bool DisregardsTerrain() const override { return true; }

private:
  MapGridList m_CanMoveGrid; // chapter 2: round the lighthouse's solid middle
};

} // namespace Orbek
