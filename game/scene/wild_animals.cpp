// The animals that roam outside the wall.
#include "engine/core/format.h"
#include "engine/core/random.h"
#include "game/framework/pool_mgr.h"
#include "game/scene/gm_wall.h"
#include "game/scene/map_cw_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/raid_tables.h"
#include "game/villagers/ai_mgr.h"

namespace Orbek {
namespace {

// Looked up anew at each call, so the limits follow wall_level at once.
const PZBShip_PropertyBase& Wild() { return PZBShip_DataGetter::GetDataByID(GMData::Data().wall_level); }
std::vector<Ref<Animal>>& Roaming() { return AIMgr::Ins()._animals[AnimalType::Ship]; }

} // namespace

void GMWall::SetAnimalInfo() {
  animalsID_CDTime.clear();
  for (int id : Wild().canId) animalsID_CDTime.Set(id, 0);
}

// Those that are behind the wall now, or too far out.
void GMWall::RemoveStrayAnimals() {
  // A copy, so that a Death that takes an animal out of the manager's lists can't upset the loops.
  const auto all = AIMgr::Ins()._animals;
  for (const auto& [kind, animals] : all)
    for (const auto& animal : animals)
      if (animal && !cur_Quadrangle.IsAllWallInside(animal->Where().Position())) animal->Death();
}

void GMWall::OnFrame() {
  const float passed = World::Get().clock.Delta();
  if (_Time > 0) {
    _Time -= passed;
    return;
  }
  // The first frame after the wait only brings back the saved animals; the timers below start with
  // the frame after it.
  if (!std::exchange(isOneAnimal, true)) return ComeBack();
  const PZBShip_PropertyBase& row = Wild();
  auto& saved = GMData::Data().animalsIDShip_Num;
  // When maxNum is reached the loop ends, so the kinds not yet visited keep their time and go on
  // from there later.
  for (size_t i = 0; i < row.canId.size() && int(Roaming().size()) < row.maxNum; ++i) {
    const int id = row.canId[i];
    float& time = animalsID_CDTime[id];
    time += passed;
    if (saved.Get(id) >= row.canNum[i]) time = 0; // full: its time stands still
    if (time < row.canCD[i]) continue;
    time = 0;
    // The time is spent even if nothing could be made: the next attempt waits a whole canCD again,
    // and the saved number stays as it was.
    if (CreateAnimal(id)) ++saved[id];
  }
}

// Those of an earlier visit. Who finds no room any more no longer counts.
void GMWall::ComeBack() {
  auto& saved = GMData::Data().animalsIDShip_Num;
  for (auto& [id, count] : saved) {
    int back = 0;
    while (back < count && CreateAnimal(id)) ++back;
    // With 5 saved and room for 3, the count drops to 3, so new ones can make up for the rest
    // later.
    count = back;
  }
}

bool GMWall::CreateAnimal(int id) {
  if (int(Roaming().size()) >= Wild().maxNum) return false;
  const vec3 at = Get_Animal_pos();
  // Get_Animal_pos answers with the zero vector when it finds no place, so nothing is spawned
  // there.
  Animal* animal = at == vec3(0) ? nullptr : SpawnAnimal(id, at);
  if (animal) animal->counted = true;
  return animal;
}

// Unlike the other overload this one doesn't ask for maxNum and leaves the saved numbers alone.
// The new animal still stands in Roaming and so takes up room that the timed ones would have.
void GMWall::CreateAnimal(vec3 pos) {
  const auto& kinds = Wild().canId;
  if (kinds.empty()) return;
  const int id = ruleRandom.Pick(kinds);
  LogInfo(Format("{0} 变成僵尸ID{1}", dataId(), id));
  SpawnAnimal(id, pos);
}

Animal* GMWall::SpawnAnimal(int id, vec3 at) {
  auto* animal =
      PoolMgr::Ins().Spawn<Animal>(PZBAnimal_DataGetter::GetDataByID(id).mode, MapCWMgr::Ins().AnimalTran.get());
  if (!animal) return nullptr;
  animal->Object().name = Format("动物+{0}", Roaming().size());
  animal->id = id;
  Roaming().push_back(animal);
  animal->IsStart(at);
  return animal;
}

vec3 GMWall::Get_Animal_pos() {
  const vec3 at = cur_Quadrangle.GetCreatePos(MapCWMgr::Ins().AnimalTran.get());
  if (at == vec3(0)) LogError("更新动物移动的点位有误");
  return at;
}

} // namespace Orbek
