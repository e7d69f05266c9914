// The way to the grid, and its cells drawn while a building is being placed.
#pragma once
#include "engine/world/draw_once.h"
#include "game/framework/singleton.h"
#include "game/map/footprint.h"

namespace Orbek {

class GridMapMgr : public Singleton<GridMapMgr> {
public:
  int m_ShowXnum = 5, m_ShowZnum = 5; // cells shown round the pointer
  // Colours of cells: the building fits, doesn't fit, others that are free, others that aren't.
  vec4 m_CanCreatMat{.35f, .85f, .35f, .75f}, m_NotCanCreatMat{.95f, .3f, .25f, .75f}, m_DefaultMat{1, 1, 1, .35f},
      m_LineMat{.95f, .3f, .25f, .5f};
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
  void Draw(const MapGrid& cell, const Material& look);
  Ref<GridMapData> m_GridMapData;
  std::optional<SelectGridBase> window_;
  std::shared_ptr<const Mesh> m_GridMesh;
  Material canCreat_, notCanCreat_, default_, line_;
};

} // namespace Orbek
