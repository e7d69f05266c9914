// The player's hand on buildings: ordering, placing, moving and tapping them.
#include "engine/core/format.h"
#include "engine/nav/nav.h"
#include "engine/ui/pointer.h"
#include "engine/world/camera.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/catche_table.h"
#include "game/buildings/lighthouse.h"
#include "game/buildings/move_build_contral.h"
#include "game/buildings/place_search.h"
#include "game/framework/camera_moves.h"
#include "game/framework/music_mgr.h"
#include "game/framework/pool_mgr.h"
#include "game/framework/raycast_mgr.h"
#include "game/framework/tag_mgr.h"
#include "game/map/grid_map_mgr.h"
#include "game/map/wall_outline.h"
#include "game/state/player_data_mgr.h"
#include "game/state/static_value.h"
#include "game/tables/defence_tables.h"
#include "game/villagers/ai_mgr.h"

namespace Orbek {
namespace {
constexpr float TapDistance = 20; // pixels; a longer way is a drag

// How far beside a building's middle a finger is on the screen, in pixels. Buildings stand close, and the box of one
// covers what stands behind it: whose middle is nearest is meant.
float Aside(vec2 finger, const Camera& camera, const Collider& box) {
  const vec3 middle = box.Where().Position() + box.center, up(0, box.size.y, 0);
  const vec2 low = camera.ToScreen(middle - up * .3f), way = vec2(camera.ToScreen(middle + up * .1f)) - low;
  const float part = glm::clamp(glm::dot(finger - low, way) / std::max(1.f, glm::dot(way, way)), 0.f, 1.f);
  return glm::distance(finger, low + way * part);
}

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

MapGridList FindPlace(const BuildingMgr& all, int x, int z, MapGridType terrain) {
  return Search(all.m_LightHouseBuildInfo.get()).Find(x, z, terrain, [&](const MapGridList& cells) {
    return LeavesAllWaysOpen(all, cells);
  });
}

// Towers look first where they reach archers before the gate: elsewhere they would watch a raid and never shoot.
MapGridList FindPost(const BuildingMgr& all, const DBuildingInfo_PropertyBase& row) {
  constexpr float Before = 4, Margin = 1.5f;
  const auto& towers = DefenseTower_DataGetter::GetArray();
  const auto tower = std::ranges::find(towers, row.ID, &DefenseTower_PropertyBase::id);
  if (tower == towers.end()) return {};
  const vec3 target = ModelControlManager::Current().gate + vec3(0, 0, Before);
  const auto reaches = [&](const MapGridList& cells) {
    return glm::distance(SelectGridHelp::GetGridPoint(cells), target) < tower->radius - Margin &&
           LeavesAllWaysOpen(all, cells);
  };
  return Search(all.m_LightHouseBuildInfo.get()).Find(row.Xnum, row.Znum, MapGridType(row.CreatTerrain), reaches);
}
} // namespace

// ---- ordering ----

MapGridList BuildingMgr::Cells(int _buildID, const std::vector<GridIndexData>& indices) {
  MapGridList cells;
  for (const GridIndexData& index : indices)
    if (MapGrid* cell = GridMapMgr::Ins().g_GridMapData().GetGrid(index)) cells.push_back(cell);
    else LogError(Format("Drelk---建筑创建配置配表有问题，未找到{0}:{1}数据的相应的格子配置", _buildID, _buildID));
  return cells;
}

BuildingBase* BuildingMgr::Spawn() { return PoolMgr::Ins().Spawn<BuildingBase>("BuidlingTemplate", &Object()); }

BuildingBase* BuildingMgr::CreatBuildPre(int _BuildId, vec3 _CreatPos, bool _isCanDrag, bool _isMoveScebe,
                                         bool _isDefault) {
  BuildingBase* building = Spawn();
  if (!building) return nullptr;
  building->Object().name = Format("{0}:({1}, {2})", _BuildId, _CreatPos.x, _CreatPos.z);
  building->SetData(_BuildId, _CreatPos, 1, _isCanDrag, _isMoveScebe, _isDefault);
  return building;
}

// While the guide leads, certain buildings have a place of their own; not when something else stands there.
void BuildingMgr::CreatBuild(int _buildID) {
  Cancle();
  const auto& row = DBuildingInfo_DataGetter::GetDataByID(_buildID);
  const auto terrain = MapGridType(row.CreatTerrain);
  if (!PlayerDataMgr::CheckGuideRate(GuideStep::Build_Tower))
    if (const auto* copies = CatcheTable::m_BuildCreatSetData.Find(_buildID))
      if (const auto* indices = copies->Find(GetBuildNum(_buildID) + 1)) {
        const MapGridList cells = Cells(_buildID, *indices);
        if (int(cells.size()) == row.Xnum * row.Znum && SelectGridHelp::CanCarry(cells, terrain))
          return OpenCreatControl(CreatBuildPre(_buildID, SelectGridHelp::GetGridPoint(cells), false, false, false));
      }
  const MapGridList post = FindPost(*this, row);
  const vec3 place = post.empty() ? GetCreatBuildPos(row.Xnum, row.Znum, terrain) : SelectGridHelp::GetGridPoint(post);
  OpenCreatControl(CreatBuildPre(_buildID, place, true, true, false));
}

void BuildingMgr::OpenCreatControl(BuildingBase* building) {
  if (!building) return;
  m_CurrOperation = building;
  building->SetCreatPos(building->Where().Position());
  SetSelectPattern(true);
  SetCameraMove(building->Object());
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

OrderedMap<int, int> BuildingMgr::GetCreatMats(int _buildID) const {
  // The first lumber camp takes nothing: without one there may never be any wood.
  if (_buildID == StaticValue::m_WoodBuildID && GetBuildNum(_buildID) == 0) return {};
  const auto* factors = CatcheTable::m_BuildCreatCost.Find(_buildID);
  const float factor = factors ? factors->Get(GetBuildNum(_buildID), 1) : 1;
  OrderedMap<int, int> mats;
  for (auto& [material, amount] : CatcheTable::GetBuildMinorMats(_buildID, 1))
    mats.Set(material, int(std::ceil(factor * float(amount))));
  return mats;
}

// ---- confirm and cancel ----

bool BuildingMgr::Affirem() {
  if (m_MoveBuildContral) return m_MoveBuildContral->AffirmMovePos();
  if (!m_CurrOperation || m_CurrOperation->m_BuildSave || !m_CurrOperation->m_CurrPosCanCreat()) return false;
  SetSelectPattern(false);
  const auto mats = GetCreatMats(m_CurrOperation->g_BuildID());
  m_CurrOperation->AffirmCreat(&mats);
  MusicMgr::Ins().PlayMusicEff(SoundType::confirm_Build);
  return true;
}
void BuildingMgr::Cancle() {
  if (m_MoveBuildContral) m_MoveBuildContral->CancleContral();
  if (!m_CurrOperation || m_CurrOperation->m_BuildSave) return;
  SetSelectPattern(false);
  m_CurrOperation->CancleCreat();
}
void BuildingMgr::AffiremCreat(BuildingBase& building) {
  OnBuildCreat(building);
  AIMgr::Ins().GetMonkeyCreat(building);
}
void BuildingMgr::CancleCreat(BuildingBase& building) {
  if (m_CurrOperation == &building) m_CurrOperation = nullptr;
}

void BuildingMgr::SetSelectPattern(bool on) {
  m_IsSelectPattern = on;
  OnSelectPattern(on);
}

// ---- moving ----

void BuildingMgr::MoveBuild(BuildingBase& building) {
  if (!building.m_BuildComplete()) return;
  Cancle();
  m_MoveBuildContral = PoolMgr::Ins().Spawn<MoveBuildContral>("MoveBuildContral", &Object());
  if (!m_MoveBuildContral) return;
  m_MoveBuildContral->SetData(building);
  SetSelectPattern(true);
  building.OnStartMoveBuild();
  m_MoveBuildContral->SetMovePos(building.Where().Position());
}
void BuildingMgr::EndMove() {
  SetSelectPattern(false);
  const auto control = std::exchange(m_MoveBuildContral, nullptr);
  PoolMgr::Ins().Despawn(&control->Object());
}
void BuildingMgr::MoveBuildComplete() {
  const auto building = m_MoveBuildContral->g_BuildingBase();
  EndMove();
  building->OnCompleteMoveBuild();
  OnBuildMoveCallBack(*building);
}
void BuildingMgr::CancleMoveBuild() {
  const auto building = m_MoveBuildContral->g_BuildingBase();
  EndMove();
  if (building) building->OnCloseMoveBuild();
}

// ---- taps ----

void BuildingMgr::BuildLickUpData() {
  const auto& input = Use<Input>();
  const auto& pointers = Use<Pointers>();
  if (input.Pressed()) {
    m_IsLickUI = pointers.OverInterface();
    // The buttons that belong to placing lie on the buildings' layer; any other one ends it.
    const auto button = m_IsSelectPattern && m_IsLickUI ? pointers.ButtonUnder() : std::nullopt;
    if (button && button->layer != StaticValue::m_BuildLayer && button->tag != TagMgr::GetTag(TagType::Monster))
      Cancle();
    m_CurrLickBuild = nullptr;
    monsterBoxAward = nullptr;
    m_MouseDownPos = input.Position();
    const auto camera = Camera::Main();
    if (!camera) return;
    float least = 1e9f;
    for (auto& hit : Use<Physics>().HitAll(camera->ToRay(m_MouseDownPos), StaticValue::m_MaxRayDistance,
                                           TagMgr::Mask(LayerType::Buildings) | TagMgr::Mask(LayerType::MonsterBox))) {
      if (hit.Object().tag == TagMgr::GetTag(TagType::MonsterBox)) {
        monsterBoxAward = &hit.Object();
        break;
      }
      auto* building = hit.Object().Get<BuildingBase>();
      const float aside = Aside(m_MouseDownPos, *camera, *hit.collider);
      if (building && aside < least) least = aside, m_CurrLickBuild = building;
    }
  }
  if (!input.Released()) return;
  const auto building = std::exchange(m_CurrLickBuild, nullptr);
  const auto box = std::exchange(monsterBoxAward, nullptr);
  if (std::exchange(m_IsLickUI, false)) return;
  if (box) RaycastMgr::tapped(*box);
  else if (building && glm::distance(input.Position(), m_MouseDownPos) <= TapDistance) building->OnPlayerLickBuild();
}

} // namespace Orbek
