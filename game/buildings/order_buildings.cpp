// The player orders a building, confirms its place, and moves it.
#include "engine/core/format.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/catche_table.h"
#include "game/buildings/move_build_contral.h"
#include "game/framework/camera_moves.h"
#include "game/framework/music_mgr.h"
#include "game/framework/pool_mgr.h"
#include "game/framework/raycast_mgr.h"
#include "game/guide/guide_mgr.h"
#include "game/map/grid_map_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/static_value.h"
#include "game/villagers/ai_mgr.h"

namespace Orbek {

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
  if (!PlayerDataMgr::CheckGuideRate(GuideStep::Build_Tower))
    if (const auto* copies = CatcheTable::m_BuildCreatSetData.Find(_buildID))
      if (const auto* indices = copies->Find(GetBuildNum(_buildID) + 1)) {
        const MapGridList cells = Cells(_buildID, *indices);
        if (int(cells.size()) == row.Xnum * row.Znum && SelectGridHelp::CanCarry(cells, MapGridType(row.CreatTerrain)))
          return OpenCreatControl(CreatBuildPre(_buildID, SelectGridHelp::GetGridPoint(cells), false, false, false));
      }
  OpenCreatControl(CreatBuildPre(_buildID, PlaceFor(row), true, true, false));
}

void BuildingMgr::OpenCreatControl(BuildingBase* building) {
  if (!building) return;
  m_CurrOperation = building;
  building->SetCreatPos(building->Where().Position());
  SetSelectPattern(true);
  SetCameraMove(building->Object());
}

OrderedMap<int, int> BuildingMgr::GetCreatMats(int _buildID) const {
  // A hut takes nothing while nobody has a home, nor does the first lumber camp: else there may never be people or wood
  // again. What the guide asks for is free, too.
  const bool first = (_buildID == StaticValue::m_HomeBuildID && OfKind(BuildFunType::HomeBuild).empty()) ||
                     (_buildID == StaticValue::m_WoodBuildID && GetBuildNum(_buildID) == 0);
  if (first || GuideMgr::Gives(_buildID)) return {};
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
  m_IsSelectPattern = RaycastMgr::asleep = on;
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
  SetCameraMove(building.Object());
}
void BuildingMgr::EndMove() {
  SetSelectPattern(false);
  const auto control = std::exchange(m_MoveBuildContral, nullptr);
  PoolMgr::Ins().Despawn(&control->Object());
}
void BuildingMgr::MoveBuildComplete(vec3 way) {
  const auto building = m_MoveBuildContral->g_BuildingBase();
  EndMove();
  building->OnCompleteMoveBuild();
  OnBuildMoveCallBack(*building, way);
}
void BuildingMgr::CancleMoveBuild() {
  const auto building = m_MoveBuildContral->g_BuildingBase();
  EndMove();
  if (building) building->OnCloseMoveBuild();
}

} // namespace Orbek
