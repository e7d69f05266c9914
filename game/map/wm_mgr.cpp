#include "game/map/wm_mgr.h"
#include "engine/core/format.h"
#include "game/map/clearing.h"
#include "game/map/grid_map_mgr.h"
#include "game/map/map_view_mgr.h"
#include "game/map/wall_outline.h"
#include "game/state/player_data_mgr.h"
#include "game/villagers/ai_mgr.h"

namespace Orbek {
COMPONENT(WMMgr)
namespace {

void Drop(WMMgr::Nodes& from, const WildMine& node) {
  std::erase_if(from, [&](const Ref<WildMine>& one) { return !one || one == &node; });
}

} // namespace

const WMMgr::Nodes& WMMgr::Of(WildMinesType kind) const {
  return kinds_[size_t(kind) < kinds_.size() ? size_t(kind) : 0]; // the first stays empty
}

void WMMgr::Register(WildMine& node, bool onTheEdge) {
  kinds_[std::min(size_t(node.wildMinesType), kinds_.size() - 1)].push_back(&node);
  if (onTheEdge) res_pro_rebirth.push_back(&node);
  if (node.resoData->isComplete) waiting_.push_back(&node);
  LandChanged();
}
void WMMgr::Remove(WildMine& node) {
  Drop(kinds_[std::min(size_t(node.wildMinesType), kinds_.size() - 1)], node);
  Drop(waiting_, node);
  LandChanged();
}

bool WMMgr::GetIsCreate(int x, int z) {
  const MapResoData* saved = GMData::Data().mapResData.Find(Format("{0}={1}", x, z));
  return !saved || saved->IsCreate();
}

void WMMgr::OnFrame() {
  std::erase_if(waiting_, [](const Ref<WildMine>& node) { return !node || node->GrowBack(); });
}

void WMMgr::ResRecover() {
  GMData::Data()._ResRecoverNum.clear();
  for (const auto& node : std::exchange(res_pro_rebirth, {}))
    if (node) node->ResRecover();
}

void WMMgr::SetAllResShow() {
  Nodes inside;
  for (const Nodes& kind : kinds_)
    for (const auto& node : kind)
      if (node && !ModelControlManager::Current().IsWallInside(node->m_MapRes->m_MapGrid->m_GridPointPos))
        inside.push_back(node);
  ClearInRings(*this, inside, MapViewMgr::Ins().Where().Position());
  for (const auto& node : inside) node->SetOnDestroy();
}

// ---- for villagers ----

WildMine* WMMgr::GetWildMine(WildMinesType kind, vec3 point) const {
  if (SamePoint(point, vec3(0))) point = ModelControlManager::Current().gate;
  const AIMgr* people = AIMgr::InsIfAny();
  WildMine* nearest = nullptr;
  float least = std::numeric_limits<float>::max();
  for (const auto& node : Of(kind)) {
    if (!node || !node->IsCollect() || !node->Object().Active()) continue;
    const vec3 way = node->Where().Position() - point;
    if (const float distance = glm::dot(way, way); distance < least && !(people && people->IsTaken(*node)))
      least = distance, nearest = node.get();
  }
  return nearest;
}

int WMMgr::Left(WildMinesType kind) const {
  return int(
      std::ranges::count_if(Of(kind), [](auto& node) { return node && node->IsCollect() && node->Object().Active(); }));
}

const std::vector<Grld>& WMMgr::GetNullGrld() {
  if (std::exchange(borderKnown_, true)) return border_;
  border_.clear();
  GridMapData& map = GridMapMgr::Ins().g_GridMapData();
  const EditorMapMgr& nodes = EditorMapMgr::Ins();
  const auto hasNode = [&](int x, int z) {
    const MapGrid* cell = map.GetGrid(x, z);
    return cell && cell->g_MapGridState() == MapGridState::OccupyCanMove && nodes.m_EnableRes.Contains({x, z});
  };
  for (int x = 0; x < map.m_WidthNum; ++x)
    for (int z = 0; z < map.m_HeightNum; ++z) {
      if (!nodes._GridIsEnable(x, z) || hasNode(x, z)) continue;
      for (ivec2 way : {ivec2(1, 0), ivec2(0, -1), ivec2(0, 1), ivec2(-1, 0)})
        if (hasNode(x + way.x, z + way.y) || !nodes._GridIsEnableRes(x + way.x, z + way.y)) {
          border_.push_back({x, z});
          break;
        }
    }
  return border_;
}

} // namespace Orbek
