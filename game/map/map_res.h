// A wild node in its cell.
#pragma once
#include "game/framework/singleton.h"
#include "game/map/grid_map_data.h"

namespace Orbek {

class WildMine;

class MapRes : public Component, public IOccupyGridable {
public:
  Ref<WildMine> m_WildMine;
  Ref<SceneObject> m_ModelParent, m_ObstacleObj;
  FIELDS(m_ModelParent, m_ObstacleObj)

  GridIndexData m_GridIndexData;
  GridSetData m_GridSetData;
  MapGrid* m_MapGrid = nullptr;
  bool m_ResIsDestroy = false; // gone for good

  void SetData(GridIndexData index, GridSetData entry);
  void OpenOccupy();
  void CloseOccupy();
  void OnUseUp() { CloseOccupy(); }
  void SetDestroy();
};

// Brings the map's wild nodes to life as the lighthouse reveals them.
class EditorMapMgr : public Singleton<EditorMapMgr> {
public:
  MapSetData m_MapSetData;
  OrderedMap<GridIndexData, Ref<MapRes>> m_EnableRes; // all that stand

  void Init();
  void SetViewRes(MapGrid& center, int viewDistance);    // reveals
  void SetCreatGrid(MapGrid& center, int creatDistance); // opens for building
  void SetResOnUpLv();                                   // frees the cells of nodes that are gone for good
  void EnableRes(GridIndexData index, GridSetData entry);
  void OnGridDestory(MapRes& res) { m_EnableRes.Remove(res.m_GridIndexData); }
  WildMine* GetMapRes(vec3 point); // what one can gather under a point, or null

  bool GridIsEnable(int x, int z) const;     // revealed
  bool _GridIsEnable(int x, int z) const;    // and land
  bool _GridIsEnableRes(int x, int z) const; // or water
};

} // namespace Orbek
