#include "game/combat/monster_box_award.h"
#include "engine/core/random.h"
#include "engine/core/rounding.h"
#include "engine/world/model.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/put_building.h"
#include "game/combat/monster_controller.h"
#include "game/framework/pool_mgr.h"
#include "game/scene/gm_wall.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/constants.h"
#include "game/tables/raid_tables.h"
#include "game/tables/static_value.h"

namespace Orbek {
COMPONENT(MonsterBoxAward)

namespace {

constexpr int MapPiece = StaticValue::MapFragPropID;

OrderedMap<int, int> DrawLoot(const MonsterInvasion_PropertyBase& wave) {
  OrderedMap<int, int> loot;
  if (wave.foodCoe > 0)
    loot[StaticValue::RouPropID] +=
        std::max(50, Truncate(wave.foodCoe * GlobalFunction::GetPropTotalCreat(StaticValue::RouPropID)));
  for (size_t i = 0; i + 1 < wave.BoundReveuenProp.size(); i += 2)
    loot[wave.BoundReveuenProp[i]] += wave.BoundReveuenProp[i + 1];
  const auto lucky = [](const std::vector<int>& roll) { return ruleRandom.Int(0, 100) <= roll[1]; };
  if (const auto& rolls = wave.RoteReveuenProp1; rolls.size() == 3) // one for each lucky roll
    for (int left = rolls[2]; left > 0; --left)
      if (lucky(rolls)) ++loot[rolls[0]];
  for (const auto* roll : {&wave.RoteReveuenProp2, &wave.RoteReveuenProp3})
    if (roll->size() == 3 && lucky(*roll)) loot[(*roll)[0]] += (*roll)[2];
  return loot;
}

// Where the last one fell, but neither in the gate, whose doors would hide it, nor behind the lighthouse.
vec3 InSight(vec3 at) {
  constexpr float Doors = 1.7f, Around = 5, Stairs = 4.6f;
  const float gate = GMWall::Ins().Gate->transform.Position().z;
  if (std::abs(at.z - gate) < Doors) at.z = gate + Doors;
  const auto& lighthouse = BuildingMgr::Ins().m_LightHouseBuild;
  const vec3 light = lighthouse ? lighthouse->Where().Position() : at;
  const bool hidden = lighthouse && glm::distance(at, light) < Around && at.z < light.z + Stairs;
  return hidden ? light + vec3(0, 0, Stairs) : at; // at the foot of the stairs
}

} // namespace

void MonsterBoxAward::Drop(vec3 at) {
  const auto& wave = PlayerDataMgr::GetCurMonsterInvasion();
  auto award = std::make_shared<MonsterBoxAwardSave>();
  award->awards = DrawLoot(wave);
  if (award->awards.empty()) return;
  award->awards[MapPiece] += std::exchange(PlayerDataMgr::GetSeaRoverSave().mapPieceCount, 0);
  if (award->awards[MapPiece] == 0) award->awards.Remove(MapPiece);
  at = InSight(at);
  award->pos_x = at.x;
  award->pos_z = at.z;
  award->downTime = float(Const_DataGetter::Data().MonsterBoxHideTime);
  award->level = wave.boxLev;
  PlayerDataMgr::GetMonsterAwardBox().push_back(award);
  Show(award);
}

void MonsterBoxAward::Show(std::shared_ptr<MonsterBoxAwardSave> award) {
  auto* box = PoolMgr::Ins().Spawn<MonsterBoxAward>("MonsterBox", nullptr, vec3(award->pos_x, 0, award->pos_z));
  if (!box) return;
  box->Get<Model>()->SetModel("lootbox" + std::to_string(std::clamp(award->level, 1, 3)));
  box->award_ = std::move(award);
}

float MonsterBoxAward::AdsFactor() {
  const CardData* trader = GMData::GetCard(CardNpcType::Trader);
  return float(Const_DataGetter::Data().monsterBoxCoe) * (trader ? 1 + trader->GetSkAdd() : 1);
}

OrderedMap<int, int> MonsterBoxAward::ReceiveAward(bool isPlayAds) {
  if (!award_) return {};
  OrderedMap<int, int> paid = award_->awards;
  Vanish();
  for (auto& [id, count] : paid) {
    if (isPlayAds && id != MapPiece) count = Truncate(float(count) * AdsFactor());
    GlobalFunction::AddProp(id, count, true);
  }
  return paid;
}

void MonsterBoxAward::OnFrame() {
  if (!award_ || waits || (award_->downTime -= InWorld().clock.Delta()) >= 0) return;
  PlayerDataMgr::GetSeaRoverSave().mapPieceCount += award_->awards.Get(MapPiece); // the next one has them
  Vanish();
}

void MonsterBoxAward::Vanish() {
  std::erase(PlayerDataMgr::GetMonsterAwardBox(), award_);
  award_ = nullptr;
  MonsterController::Ins().Puff(Where().Position());
  PoolMgr::Ins().Despawn(&Object());
}

} // namespace Orbek
