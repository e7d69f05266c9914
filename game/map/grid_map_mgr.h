// The way to the grid, and its cells drawn while a building is being placed.
#pragma once
#include "engine/world/draw_once.h"
#include "game/framework/singleton.h"
#include "game/map/footprint.h"

namespace Orbek {

class GridMapMgr : public Singleton<GridMapMgr> {
public:
  int m_ShowXnum = 11, m_ShowZnum = 11; // cells shown round the pointer
  // Colours of cells: the building fits, doesn't fit, others that are free, others that aren't.
  vec4 m_CanCreatMat{.16f, .72f, .08f, .95f}, m_NotCanCreatMat{.9f, .08f, .04f, .95f}, m_DefaultMat{1, 1, .9f, .7f},
      m_LineMat{.9f, .1f, .05f, .45f};
  FIELDS(m_ShowXnum, m_ShowZnum, m_CanCreatMat, m_NotCanCreatMat, m_DefaultMat, m_LineMat)

  void Init();
  GridMapData& g_GridMapData(); // on the same object
  float m_MapY() { return g_GridMapData().g_GridMapY(); }
  // Null outside the map.
  MapGrid* GetMapGrid(int x, int z) { return g_GridMapData().GetGrid(x, z); }
  MapGrid* GetMapGrid(vec3 point) { return g_GridMapData().GetGrid(point); }

  // Both draw for this frame only.
  void OpenShowGrid(vec3 point, MapGridType terrain);
  void OpenShowBuildGrid(const MapGridList& cells);

private:
  void Draw(const MapGrid& cell, vec4 color, bool over);
  Ref<GridMapData> m_GridMapData;
  std::optional<SelectGridBase> window_;
  std::shared_ptr<const Mesh> m_GridMesh, edge_, cross_;
  Material look_;
};

} // namespace Orbek
