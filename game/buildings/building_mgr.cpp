#include "game/buildings/building_mgr.h"
#include "engine/core/format.h"
#include "engine/core/timers.h"
#include "game/buildings/catche_table.h"
#include "game/buildings/lighthouse.h"
#include "game/buildings/monkey_build.h"
#include "game/buildings/move_build_contral.h"
#include "game/buildings/put_building.h"
#include "game/buildings/warmth.h"
#include "game/framework/game_event_system.h"
#include "game/framework/pool_mgr.h"
#include "game/framework/raycast_mgr.h"
#include "game/guide/task_mgr.h"
#include "game/map/grid_map_mgr.h"
#include "game/map/obstacles.h"
#include "game/start/chapter_scene.h"
#include "game/start/game_entry.h"
#include "game/state/global_function.h"
#include "game/state/offline_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/constants.h"
#include "game/tables/static_value.h"

namespace Orbek {
COMPONENT(BuildingMgr)
COMPONENT(MonkeyBuild)

namespace {
constexpr int FirstID = 1000000;
constexpr double UntilWanted = 0.5; // seconds before builders hear of a site

void Drop(BuildingMgr::Buildings* list, const BuildingBase& building) {
  if (list) std::erase_if(*list, [&](auto& entry) { return entry == &building; });
}

// A new building goes first: until it stands, no other can be ordered. Boat, lighthouse and what a task asks for open
// the way to more.
int Urgency(const BuildingBase& site) {
  if (!site.m_BuildComplete()) return 0;
  const BuildFunType kind = site.m_BuildFunType();
  const bool leads = kind == BuildFunType::BaseBoat || kind == BuildFunType::LightHouse;
  return leads || TaskMgr::Asks(TaskType::UpgradeBuild, site.g_BuildID()) ? 1 : 2;
}
} // namespace

// ---- a chapter begins ----

void BuildingMgr::Init() {
  Stores::byResource.clear();
  SceneObject& island = *SceneReferenceMgr::Ins().m_GameObjParent;
  for (PutBuilding* building : island.GetAllBelow<PutBuilding>()) {
    if (building->m_PutBuildOnlyID == int(PutBuildOnlyID::LightHouse)) m_LightHouseBuild = building;
    if (building->m_PutBuildOnlyID == int(PutBuildOnlyID::BaseBuild)) m_BoatBuild = building;
  }
  for (auto& building : {m_LightHouseBuild, m_BoatBuild})
    if (building && building->Init()) OnBuildCreat(*building);
  if (m_LightHouseBuild && m_LightHouseBuild->m_BuildSave)
    m_LightHouseBuildInfo = m_LightHouseBuild->GetBelow<LightHouseBuild>(true);

  RecoverBuilds(true);
  for (MapObstacle* obstacle : island.GetAllBelow<MapObstacle>()) obstacle->GridObstracle();
  for (SetGridType* iron : island.GetAllBelow<SetGridType>()) m_MapIrons.push_back(iron);
  RecoverBuilds(false);
  m_MonkeyBuild = island.GetBelow<MonkeyBuild>();
  HearTaps();
}

void BuildingMgr::RecoverBuilds(bool work) {
  for (auto& [id, record] : m_BuildSaveDic()) {
    if (record.m_IsPutBuild) continue;
    if (!DBuildingInfo_DataGetter::GetData().Has(record.m_BuildID)) {
      if (!work)
        LogError(Format("A saved building is of the unknown kind {0}; it stays in the saved game.", record.m_BuildID));
      continue;
    }
    const auto kind = BuildFunType(DBuildingInfo_DataGetter::GetDataByID(record.m_BuildID).BuildFunction);
    if ((kind == BuildFunType::WorkBuild) != work) continue;
    BuildingBase* building = Spawn();
    if (!building) return;
    building->SetData(record);
    OnBuildCreat(*building);
  }
}

void BuildingMgr::OnAIInitComplete() {
  for (auto& building : Buildings(m_AllBuilds)) building->m_BuildInfoBase->OnAiInitComplete();
  for (int resource : Stores::keptInStores) GlobalFunction::FillNewStore(resource); // what was being carried
  OfflineMgr::Ins().Init();
  CreatHomeBuildForGuide();
  GameEntry* entry = GameEntry::Present();
  if (!entry) return;
  if (entry->m_IsInit) GameEventSystem::OnMapChanageComplete(PlayerDataMgr::CurChapterID());
  entry->m_IsInit = true;
}

// The buildings that a chapter begins with.
void BuildingMgr::CreatHomeBuildForGuide() {
  const int chapter = PlayerDataMgr::CurChapterID();
  bool& stand = PlayerDataMgr::data->m_IsSetBuild[chapter];
  if (stand || !GridMapMgr::Ins().GetMapGrid(0, 0)) return; // without a map there is no place for them
  for (auto& [id, copies] : CatcheTable::m_BuildCreatAtMapSetData)
    for (auto& [copy, indices] : copies) {
      BuildingBase* building = CreatBuildPre(id, SelectGridHelp::GetGridPoint(Cells(id, indices)), false, true, true);
      if (!building) return;
      building->AffirmCreat();
      building->QuickCreatComplete();
    }
  if (chapter != 1) {
    if (m_LightHouseBuildInfo) m_LightHouseBuildInfo->OnOneGotoSnow();
  } else if (const int wood = Const_DataGetter::Data().InitWoodNum; wood > 0) {
    GlobalFunction::AddProp(StaticValue::WoodPropID, wood);
  }
  stand = true;
}

void BuildingMgr::OnDestroy() {
  Stores::byResource.clear();
  RaycastMgr::asleep = false;
}

// ---- the saved records ----

OrderedMap<int, S_Build>& BuildingMgr::m_BuildSaveDic() {
  return PlayerDataMgr::data->S_BuildSaveDic[PlayerDataMgr::CurChapterID()];
}
int BuildingMgr::GetbuildOnly() {
  int id = FirstID + 1;
  while (m_BuildSaveDic().Contains(id)) ++id;
  return id;
}
S_Build* BuildingMgr::CreatBuildSave(int _OnlyID, int _buildID, int _buildLv, vec3 _creatPos) {
  if (m_BuildSaveDic().Contains(_OnlyID)) return LogError("该建筑分配的唯一ID有误，已在存档中使用"), nullptr;
  S_Build& record = m_BuildSaveDic()[_OnlyID];
  record.m_OnlyID = _OnlyID;
  record.m_BuildID = _buildID;
  record.m_BuildLv = _buildLv;
  record.m_CreatPosX = _creatPos.x;
  record.m_CreatPosZ = _creatPos.z;
  return &record;
}

// ---- queries ----

BuildingBase* BuildingMgr::Find(int onlyID) const {
  const auto* found = m_OnlyIDToBuild.Find(onlyID);
  return found ? found->get() : nullptr;
}

const BuildingMgr::Buildings& BuildingMgr::OfID(int _BuildID) const {
  static const Buildings none;
  const Buildings* found = m_TableIDToBuild.Find(_BuildID);
  return found ? *found : none;
}
const BuildingMgr::Buildings& BuildingMgr::OfKind(BuildFunType kind) const {
  static const Buildings none;
  const Buildings* found = m_FunctionIDToBuild.Find(kind);
  return found ? *found : none;
}

BuildingMgr::Found BuildingMgr::IsHaveNeedBuild() const {
  for (auto& site : m_CreatBuildings)
    if (!site->m_IsFillEndurance() && int(site->_MonkeyHelp().size()) < site->m_Construction() && site->CanGoOn())
      return {true, site};
  return {};
}
BuildingMgr::Found BuildingMgr::IsNPCHaveNeedBuild() const {
  for (auto& site : m_CreatBuildings)
    if (!site->m_IsFillEndurance() && int(site->m_NpcHelp().size()) < site->m_Construction()) return {true, site};
  return {};
}
BuildingMgr::Found BuildingMgr::IsHaveNeedRepairBuild() const {
  for (auto& [id, building] : m_OnlyIDToBuild)
    if (building->m_BuildComplete() && building->m_BuildInfoBase->IsFire() &&
        int(building->_MonkeyHelp().size()) < building->m_Construction())
      return {true, building};
  return {};
}
bool BuildingMgr::GetBuildLv(int build_id, int need_BuildLevel) const {
  const Buildings& all = OfID(build_id);
  return std::any_of(all.begin(), all.end(), [&](auto& one) { return one->g_BuildLevel() >= need_BuildLevel; });
}
bool BuildingMgr::IsHaveBuildCreating() const {
  return std::any_of(m_AllBuilds.begin(), m_AllBuilds.end(), [](auto& one) { return !one->m_BuildComplete(); });
}
int BuildingMgr::g_MaxPeopleAdd() const {
  int beds = 0;
  for (auto& home : OfKind(BuildFunType::HomeBuild))
    if (home->m_BuildComplete() && home->g_DataLvInfo()) beds += home->g_DataLvInfo()->PeopleCap;
  return beds;
}
int BuildingMgr::GetFoodNum() const {
  int food = 0;
  for (auto& canteen : OfKind(BuildFunType::Canteen)) food += canteen->m_BuildSave->m_MaterialNum;
  return food;
}

// ---- registration ----

void BuildingMgr::OnBuildCreat(BuildingBase& building) {
  m_AllBuilds.push_back(&building);
  m_TableIDToBuild[building.g_BuildID()].push_back(&building);
  if (m_OnlyIDToBuild.Contains(building.g_OnlyID())) LogError("场景中出现了俩个唯一ID相同的建筑，需检查");
  else m_OnlyIDToBuild.Set(building.g_OnlyID(), &building);
  m_FunctionIDToBuild[building.m_BuildFunType()].push_back(&building);
  WantBuilders(building);
  if (auto* store = building.m_BuildInfoBase->Get<ISaveResBuildable>())
    Stores::byResource[building.m_DataInfo().SavePropID].push_back(store);
  OnBuildCreatCallBack(building);
}

void BuildingMgr::OnBuildDestory(BuildingBase& building) {
  const int id = building.g_OnlyID(), goods = building.m_BuildSave ? building.m_BuildSave->m_MaterialNum : 0;
  if (!m_BuildSaveDic().Remove(id)) LogError("Drelk---建筑摧毁逻辑有问题");
  Drop(&m_AllBuilds, building);
  Drop(m_TableIDToBuild.Find(building.g_BuildID()), building);
  Drop(m_FunctionIDToBuild.Find(building.m_BuildFunType()), building);
  m_OnlyIDToBuild.Remove(id);
  NoMoreBuilders(building);
  if (auto* store = building.m_BuildInfoBase->Get<ISaveResBuildable>()) {
    const int resource = building.m_DataInfo().SavePropID;
    std::erase(Stores::byResource[resource], store);
    GlobalFunction::UpDataRes(resource, -goods);
  }
  if (building.m_BuildFunType() == BuildFunType::Bonfire && OfKind(BuildFunType::Bonfire).empty())
    for (auto& other : m_AllBuilds) other->m_BuildInfoBase->SetFrozen(other->m_DataInfo().FrozenTime > 0);
  OnBuildDesCallBack(building);
}

// Not before it has stood for a moment: what is complete at once never gets on the list.
void BuildingMgr::WantBuilders(BuildingBase& building) {
  if (building.m_IsFillEndurance()) return;
  After(*this, UntilWanted, [this, site = Ref(&building)] {
    if (!site || !site->m_BuildSave || site->m_IsFillEndurance()) return;
    auto& sites = m_CreatBuildings;
    if (std::ranges::find(sites, site) != sites.end()) return;
    // The player may have called another one to the front.
    const auto later = [&](auto& one) { return Urgency(*one) > Urgency(*site); };
    sites.insert(std::ranges::find_if(sites, later), site);
  });
}
void BuildingMgr::NoMoreBuilders(BuildingBase& building) {
  const size_t before = m_CreatBuildings.size();
  Drop(&m_CreatBuildings, building);
  if (m_CreatBuildings.size() < before) LogInfo(Format("Drelk---建筑{0}已清除建筑容器", building.g_OnlyID()));
}

void BuildingMgr::SentBuildCreatEvent(BuildingBase& building) {
  GlobalFunction::FillNewStore(building.m_DataInfo().SavePropID);
  OnBuildCompleteCallBack(building);
  OnBuildCreatOrUpLevelCallBack(building.m_BuildFunType(), building);
  NoMoreBuilders(building);
}
void BuildingMgr::SentBuildUplevelStartEvent(BuildingBase& building) {
  WantBuilders(building);
  OnBuildUplevelStartCallBack(building);
}
void BuildingMgr::SentBuildUplevelEvent(BuildingBase& building) {
  OnBuildUplevelCallBack(building);
  NoMoreBuilders(building);
  OnBuildCreatOrUpLevelCallBack(building.m_BuildFunType(), building);
}

// ---- frost, in the chapter of snow ----

// The frost comes with the first bonfire, and stays when the last one is gone.
void BuildingMgr::FreezeRule() {
  if (PlayerDataMgr::CurChapterID() != 2) return;
  const Buildings& fires = OfKind(BuildFunType::Bonfire);
  const auto frozen = [](const auto& building) { return building->m_BuildInfoBase->g_isFrozen(); };
  if (fires.empty() && std::ranges::none_of(m_AllBuilds, frozen)) return;
  const auto warms = [](const BuildingBase& fire, const BuildingBase& building) {
    const auto& coal = fire.m_BuildSave->m_CoalData;
    return coal && coal->m_IsCreat && Warms(fire, building.Where().Position());
  };
  for (auto& building : Buildings(m_AllBuilds)) {
    const bool warm = building->m_DataInfo().FrozenTime <= 0 ||
                      std::any_of(fires.begin(), fires.end(), [&](auto& fire) { return warms(*fire, *building); });
    building->m_BuildInfoBase->SetFrozen(!warm);
  }
}

void BuildingMgr::OnFrame() {
  BuildLickUpData();
  FreezeRule();
}

} // namespace Orbek
