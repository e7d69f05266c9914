// Where a new building may stand, and where the game offers to put it.
#include "engine/input/input.h"
#include "engine/nav/nav.h"
#include "engine/world/camera.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/lighthouse.h"
#include "game/buildings/place_search.h"
#include "game/buildings/put_building.h"
#include "game/buildings/warmth.h"
#include "game/map/grid_map_mgr.h"
#include "game/map/wall_outline.h"
#include "game/tables/defence_tables.h"

namespace Orbek {
namespace {

PlaceSearch Search(const LightHouseBuild* lighthouse) {
  const MapGrid* center = lighthouse ? lighthouse->g_MapGrid : nullptr;
  return {GridMapMgr::Ins().g_GridMapData(), center ? center->Index() : GridIndexData(),
          center ? lighthouse->m_ViewDistance() / 2 : 0};
}

// Whether one still comes from the gate to all to which one comes now, and to the new building as well.
bool LeavesAllWaysOpen(const BuildingMgr& all, const MapGridList& cells) {
  constexpr float Rim = .35f, Beside = .8f; // of a footprint, walkable; things stand in their places
  auto& ground = Use<Navigation>();
  const vec3 gate = ModelControlManager::Current().gate, here = SelectGridHelp::GetGridPoint(cells);
  const auto reached = [&](vec3 place) {
    const auto beside = ground.Nearest(place, Beside);
    return beside && ground.CanReach(gate, *beside);
  };
  std::vector<vec3> doors;
  for (const auto& building : all.m_AllBuilds)
    if (const vec3 door = building->GetMinimumGrid(gate); reached(door)) doors.push_back(door);
  if (doors.empty()) return true; // no map to walk on
  const float size = cells.front()->m_Size;
  const vec2 half = ToMap(cells.back()->m_GridPointPos - cells.front()->m_GridPointPos) / 2.f + size / 2 - Rim;
  const MapGridList rim =
      SelectGridHelp::GetRim(GridMapMgr::Ins().g_GridMapData(), cells.front()->Index(), cells.back()->Index());
  doors.push_back((*std::ranges::min_element(rim, {}, [&](const MapGrid* cell) {
                    return glm::distance(cell->m_GridPointPos, gate);
                  }))->m_GridPointPos);
  return ground.Supposing({ToMap(here), glm::max(half, vec2(0)), {1, 0}, Obstacle::Clearance},
                          [&] { return std::all_of(doors.begin(), doors.end(), reached); });
}

// One looks from the front and from above: what stands behind the lighthouse is hidden.
bool IsInSight(const BuildingMgr& all, const MapGridList& cells) {
  constexpr float Behind = 9, Beside = 2;
  if (!all.m_LightHouseBuild) return true;
  const vec3 house = all.m_LightHouseBuild->Where().Position();
  const auto hidden = [&](const MapGrid* cell) {
    const vec3 away = cell->m_GridPointPos - house;
    return away.z < 0 && away.z > -Behind && std::abs(away.x) < Beside;
  };
  return std::ranges::none_of(cells, hidden);
}

bool Anywhere(const MapGridList&) { return true; }

MapGridList FindSeen(const BuildingMgr& all, int x, int z, MapGridType terrain, const PlaceSearch::Accept& wanted) {
  return Search(all.m_LightHouseBuildInfo.get()).Find(x, z, terrain, [&](const MapGridList& cells) {
    return wanted(cells) && IsInSight(all, cells) && LeavesAllWaysOpen(all, cells);
  });
}
MapGridList FindPlace(const BuildingMgr& all, int x, int z, MapGridType terrain) {
  const MapGridList seen = FindSeen(all, x, z, terrain, Anywhere);
  if (!seen.empty()) return seen;
  return Search(all.m_LightHouseBuildInfo.get()).Find(x, z, terrain, [&](const MapGridList& cells) {
    return LeavesAllWaysOpen(all, cells);
  });
}

// Towers look first where they reach archers before the gate, then where they reach who stands at it: elsewhere they
// would watch a raid and never shoot.
MapGridList FindPost(const BuildingMgr& all, const DBuildingInfo_PropertyBase& row, const PlaceSearch::Accept& wanted) {
  struct {
    float before, margin;
  } constexpr Posts[] = {{4, 1.5f}, {1, 0.5f}};
  const auto& towers = DefenseTower_DataGetter::GetArray();
  const auto tower = std::ranges::find(towers, row.ID, &DefenseTower_PropertyBase::id);
  if (tower == towers.end()) return {};
  for (const auto& post : Posts) {
    const vec3 target = ModelControlManager::Current().gate + vec3(0, 0, post.before);
    const auto reaches = [&](const MapGridList& cells) {
      return glm::distance(SelectGridHelp::GetGridPoint(cells), target) < tower->radius - post.margin &&
             wanted(cells) && LeavesAllWaysOpen(all, cells);
    };
    const MapGridList found =
        Search(all.m_LightHouseBuildInfo.get()).Find(row.Xnum, row.Znum, MapGridType(row.CreatTerrain), reaches);
    if (!found.empty()) return found;
  }
  return {};
}

} // namespace

// What can freeze stands by a bonfire, if there is room.
vec3 BuildingMgr::PlaceFor(const DBuildingInfo_PropertyBase& row) const {
  const auto warm = [&](const MapGridList& cells) {
    const vec3 place = SelectGridHelp::GetGridPoint(cells);
    return std::ranges::any_of(OfKind(BuildFunType::Bonfire), [&](auto& fire) { return Warms(*fire, place); });
  };
  const MapGridType terrain = MapGridType(row.CreatTerrain);
  MapGridList found;
  if (row.FrozenTime > 0) {
    found = FindPost(*this, row, warm);
    if (found.empty()) found = FindSeen(*this, row.Xnum, row.Znum, terrain, warm);
  }
  if (found.empty()) found = FindPost(*this, row, Anywhere);
  return found.empty() ? GetCreatBuildPos(row.Xnum, row.Znum, terrain) : SelectGridHelp::GetGridPoint(found);
}

bool BuildingMgr::HaveBuildPos(int x, int z, MapGridType terrain) const {
  return !FindPlace(*this, x, z, terrain).empty();
}

vec3 BuildingMgr::GetCreatBuildPos(int x, int z, MapGridType terrain) const {
  if (const MapGridList cells = FindPlace(*this, x, z, terrain); !cells.empty()) {
    LogInfo("Drelk---找到合适的位置");
    return SelectGridHelp::GetGridPoint(cells);
  }
  if (const MapGrid* cell = Search(m_LightHouseBuildInfo.get()).FirstFree()) {
    LogInfo("Drelk---没有找到合适的位置，就返回里灯塔最近的格子的中心点");
    return cell->m_GridPointPos;
  }
  const auto camera = Camera::Main();
  const auto middle = camera ? camera->ToGround(Use<Input>().ScreenSize() * 0.5f) : std::nullopt;
  if (middle) LogInfo("Drelk---没有找到合适的位置，就返回屏幕的中心点");
  return middle.value_or(vec3(0));
}

} // namespace Orbek
