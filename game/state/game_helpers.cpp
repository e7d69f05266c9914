#include "game/state/game_helpers.h"
#include "engine/core/format.h"
#include "engine/core/log.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/catche_table.h"
#include "game/buildings/put_building.h"
#include "game/framework/input_test_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/building_kind.h"
#include "game/tables/resource_tables.h"
#include "game/tables/static_value.h"
#include "game/villagers/ai_mgr.h"
#include "game/villagers/ai_mode.h"

namespace Orbek {

bool GameHelpers::g_CanMoveBuildFunction() {
  if (!InputTestMgr::isCloseGuide && !PlayerDataMgr::CheckGuideRate(GuideStep::Build_Tower)) return false;
  return !PlayerDataMgr::IsInvade();
}

// ---- seconds as text ----

namespace {
constexpr int Hour = 3600;
}

std::string GameHelpers::GetTimeStr(int duration) { return Format("{0:00}:{1:00}", duration / 60, duration % 60); }
std::string GameHelpers::GetTimeStr_00_00_00(int duration) {
  const std::string rest = GetTimeStr(duration % Hour);
  return duration < Hour ? rest : Format("{0:00}:{1}", duration / Hour, rest);
}
std::string GameHelpers::TimeToString(int time) {
  return time < Hour + 60 ? GetTimeStr(time) : GetTimeStr_00_00_00(time);
}

// ---- resources ----

std::string GameHelpers::GetSmallPropIcon(int propID) {
  return StaticValue::PropIconABName + ("/" + PZBMainRes_DataGetter::GetDataByID(propID).Iocn);
}
std::string GameHelpers::GetBigPropIcon(int propID) {
  return StaticValue::PropBigIconABName + ("/" + PZBMainRes_DataGetter::GetDataByID(propID).BigIocn);
}

// ---- buildings ----

bool GameHelpers::BuildIsWarehouse(BuildFunType kind) { return KindOf(kind).gathers || kind == BuildFunType::Junkyard; }
bool GameHelpers::CheckBuildIsCanPilfer(int buildID) {
  return buildID > 0 && DBuildingInfo_DataGetter::GetDataByID(buildID).canAttacked > 0;
}
bool GameHelpers::GetBuildUnlock(int _BuildID) {
  if (_BuildID == StaticValue::m_BaseBoatBuildID || _BuildID == StaticValue::m_LightBuildID) return true;
  const auto& boat = BuildingMgr::Ins().m_BoatBuild;
  return boat && CatcheTable::GetUnlockBuild(boat->g_BuildLevel()).Contains(_BuildID);
}
int GameHelpers::GetSleep(int build_id) {
  const auto* building = BuildingMgr::Ins().m_OnlyIDToBuild.Find(build_id);
  const auto* row = building && *building ? (*building)->g_DataLvInfo() : nullptr;
  return row ? row->sleep : 0;
}
int GameHelpers::GetBuildPropID(BuildFunType _type) {
  if (const int resource = KindOf(_type).plunder) return resource;
  LogError(Format("偷窃的资源不对：{0}", int(_type)));
  return StaticValue::WoodPropID;
}

AIMode* GameHelpers::GetAIMode(SceneObject& ai, int mode_id, int build_id) {
  const BuildingBase* building = build_id > 0 ? BuildingMgr::Ins().Find(build_id) : nullptr;
  auto* look = ai.GetBelow<AIMode>(true);
  if (look) look->OnStart(mode_id, building ? building->g_BuildID() : -1);
  return look;
}

// ---- wild animals ----

std::vector<Ref<Animal>> GameHelpers::AnimalsList() {
  std::vector<Ref<Animal>> all;
  for (const auto& [kind, animals] : AIMgr::Ins()._animals) all.insert(all.end(), animals.begin(), animals.end());
  return all;
}
Animal* GameHelpers::GetAnimals(vec3 pos) {
  Animal* nearest = nullptr;
  float distance = std::numeric_limits<float>::infinity();
  for (const auto& animal : AnimalsList()) {
    if (!animal || animal->hp <= 0) continue;
    const float away = glm::distance(animal->Where().Position(), pos);
    if (away < distance && !AIMgr::Ins().IsTaken(*animal)) distance = away, nearest = animal.get();
  }
  return nearest;
}
void GameHelpers::_RemoveAnimal(Animal& animal) {
  for (auto& [kind, animals] : AIMgr::Ins()._animals)
    std::erase_if(animals, [&](const auto& one) { return one == &animal; });
  int* count = GMData::Data().animalsIDShip_Num.Find(animal.id);
  if (animal.counted && count) *count = std::max(0, *count - 1);
}

// ---- scenes ----

void GameHelpers::FindChildPosArray(std::vector<vec3>& fillArray, const SceneObject& parentTrans,
                                    const std::string& childPath) {
  const SceneObject* parent = fillArray.empty() ? parentTrans.Child(childPath) : nullptr;
  if (!parent) return;
  for (const auto& child : parent->Children()) fillArray.push_back(child->transform.Position());
}
void GameHelpers::FindChildPosArray(std::vector<Ref<SceneObject>>& fillArray, const SceneObject& parentTrans,
                                    const std::string& childPath) {
  if (!fillArray.empty()) return;
  const SceneObject* parent = parentTrans.Child(childPath);
  if (!parent) return LogError("找不到 " + childPath);
  fillArray = parent->Children();
}

} // namespace Orbek
