// What belongs to the island and stamps itself into the grid when a chapter begins.
#pragma once
#include "game/map/footprint.h"

namespace Orbek {

class MapObstacle : public Component {
public:
  int m_Xnum = 3, m_Znum = 3; // cells
  virtual void GridObstracle() = 0;
  FIELDS(m_Xnum, m_Znum)

protected:
  // Moves it to the middle of its cells; false, after a line in the log, when there is no room.
  bool Settle(std::optional<vec3> middle);
};

// A fixed thing that nobody can build on.
class BuildObstacle : public MapObstacle {
public:
  void GridObstracle() override;

private:
  std::optional<BuildGridSelectControl> m_BuildGridSelectControl;
};

// Something that moves, and blocks the free cells below it as it goes.
class MoveObstacle : public Component, public IOccupyGridable {
public:
  int m_SizeX = 1, m_SizeZ = 1; // cells
  FIELDS(m_SizeX, m_SizeZ)
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

private:
  Ref<GridMapData> map_;
  std::optional<GridSelectController> m_MoveObstacleSelect;
};

// Blocks certain cells while it is shown.
class SuppressibleObstacle : public Component, public IOccupyGridable {
public:
  std::vector<GridIndexData> m_ObstacleIndexs;
  FIELDS(m_ObstacleIndexs)
  void OnStart() override { OnGameObjShow(); } // the grid may have come after it
  void OnEnable() override { OnGameObjShow(); }
  void OnDisable() override;

private:
  void OnGameObjShow();
};

// Ground of another kind, such as an iron deposit. It stays so when the object is hidden.
class SetGridType : public MapObstacle {
public:
  MapGridType m_MapGridType = MapGridType::IronRes;
  FIELDS(m_Xnum, m_Znum, m_MapGridType)
  void GridObstracle() override;
  const MapGridList& g_CurrSetGrid() const { return m_GridSelectController->g_CurrShowGrid(); }

private:
  std::optional<GridSelectController> m_GridSelectController;
};

} // namespace Orbek
