#include "game/map/map_view_mgr.h"
#include "engine/core/log.h"
#include "engine/nav/nav.h"
#include "engine/world/touch_camera.h"
#include "game/map/grid_map_mgr.h"
#include "game/map/map_res.h"
#include "game/start/chapter_scene.h"
#include "game/state/player_data_mgr.h"

namespace Orbek {
COMPONENT(MapViewMgr)

void MapViewMgr::Init(vec3 centerPos) {
  m_CenterGrid = GridMapMgr::Ins().GetMapGrid(centerPos);
  if (!m_CenterGrid) return LogError("灯塔未放置在地图上？");
  m_CenterPos = m_CenterGrid->m_GridPointPos;
  Where().SetPosition(m_CenterPos);
}

void MapViewMgr::SetViewDistance(int viewDistance, float yunViewDistance, int creatDistance) {
  if (!m_CenterGrid) return;
  const float size = m_CenterGrid->m_Size;
  m_CurrViewDistance = float(viewDistance + 1) * .5f * size;
  maxSafetyDistance_ = size * float(m_OffsetDistance + viewDistance + 1) * .5f;
  if (yunViewDistance > view_.now) view_.Aim(yunViewDistance); // what was seen stays so
  SetWalkable();
  EditorMapMgr::Ins().SetViewRes(*m_CenterGrid, viewDistance + m_OffsetDistance);
  SetGrid(creatDistance + 8);
}

void MapViewMgr::SetWalkable() {
  const float half = maxSafetyDistance_ + 1;
  if (const auto& marker = SceneReferenceMgr::Ins().m_MapNavSourceTag) {
    marker->transform.SetPosition({m_CenterPos.x, marker->transform.Position().y, m_CenterPos.z});
    marker->transform.SetLocalScale({half * 2, marker->transform.LocalScale().y, half * 2});
  }
  const vec2 center(m_CenterPos.x, m_CenterPos.z);
  const GridMapData& map = GridMapMgr::Ins().g_GridMapData();
  Use<Navigation>().SetGround({center - half, center + half}, [&](vec2 point) {
    const MapGrid* cell = map.GetGrid(vec3(point.x, 0, point.y));
    return cell && cell->m_MapGridType() != MapGridType::Water;
  });
}

void MapViewMgr::SetGrid(int creatDistance) {
  if (m_CenterGrid) EditorMapMgr::Ins().SetCreatGrid(*m_CenterGrid, creatDistance);
}
void MapViewMgr::SetSafetyDistance(int, float yunSafetyDistance) { safety_.Aim(yunSafetyDistance); }

void MapViewMgr::SetMoveDistance(const std::vector<int>& distances) {
  TouchCamera* touch = World::Get().Scene().GetBelow<TouchCamera>(true); // it may not be active yet
  if (!touch || distances.size() < 4) return;
  // Left, right, top and bottom of the screen: from the lighthouse, or in later chapters from the middle of the map.
  vec2 low(-distances[0], -distances[2]), high(distances[1], distances[3]);
  if (PlayerDataMgr::CurChapterID() != 1) low.x = -low.x, high.y = -high.y;
  else if (m_CenterGrid) {
    low = vec2(m_CenterPos.x, m_CenterPos.z) + low * m_CenterGrid->m_Size;
    high = vec2(m_CenterPos.x, m_CenterPos.z) + high * m_CenterGrid->m_Size;
  }
  touch->min = low;
  touch->max = high;
}

bool MapViewMgr::Size::Glide(float seconds) {
  if (now == target) return false;
  now = MoveTowards(now, target, speed * seconds);
  return true;
}

// Later chapters are seen as far as the fire reaches.
float MapViewMgr::Clear() const { return PlayerDataMgr::CurChapterID() == 1 ? view_.now : safety_.now; }
bool MapViewMgr::IsClear(vec3 point) const {
  constexpr float Billows = 3; // the clouds hang over their edge
  return glm::distance(vec2(point.x, point.z), vec2(m_CenterPos.x, m_CenterPos.z)) < Clear() - Billows;
}

void MapViewMgr::OnFrame() {
  const float seconds = World::Get().clock.Delta();
  const bool view = view_.Glide(seconds), safety = safety_.Glide(seconds);
  if (!view && !safety) return;
  Clouds* clouds = Get<Clouds>();
  if (!clouds) return;
  clouds->OwnMaterial().Set("_fangwei", Clear());
  if (PlayerDataMgr::CurChapterID() == 1) clouds->OwnMaterial().Set("_color_fangwei", safety_.now);
}

} // namespace Orbek
