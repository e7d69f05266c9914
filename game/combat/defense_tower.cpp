/*
 * Gives each guard of a tower a shooter, and keeps the lists of raiders and animals within range
 * that can be read from outside. OnWork refreshes those lists; guards who come and go change
 * sagittary_, after which the remaining archers are placed anew. The numbers for a shot come from
 * the table row of the present level, altered by the hero's factor.
 */
#include "game/combat/defense_tower.h"
#include "engine/core/rounding.h"
#include "game/buildings/build_info_base.h"
#include "game/combat/monster_ai_invade.h"
#include "game/combat/monster_controller.h"
#include "game/combat/sagittary.h"
#include "game/framework/pool_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/villagers/ai_fsm_control.h"
#include "game/villagers/animal.h"

namespace Orbek {
COMPONENT(DefenseTower)

const DefenseTower_PropertyBase& DefenseTower::DefenseTower_Proper() const {
  const BuildingBase& building = Info().g_BuildingBase();
  // The table is asked with levels from zero: a building of level 1 asks for 0.
  return DefenseTower_DataGetter::GetDataBySameID(building.g_BuildID(), building.g_BuildLevel() - 1);
}
// Without the hero's card the factor is 1 and changes nothing.
float DefenseTower::spNpc() const {
  const CardData* card = GMData::GetCard(Info().m_DataInfo().spNpc);
  return card ? 1 + card->GetSkAdd() : 1;
}
// The factor works on the pause or on the strength, not on both. With 1.25, ATK 10 and AtkCD 2,
// these two buildings get 10 and 1.6, others 12 and 2.
bool DefenseTower::HeroHastens() const {
  constexpr int Watchtower = 1012, Catapult = 1022;
  const int building = Info().m_DataInfo().ID;
  return building == Watchtower || building == Catapult;
}
int DefenseTower::Atk() const {
  const auto& row = DefenseTower_Proper();
  return HeroHastens() ? row.ATK : Truncate(spNpc() * float(row.ATK));
}
float DefenseTower::cd() const {
  const auto& row = DefenseTower_Proper();
  return HeroHastens() ? row.AtkCD / spNpc() : row.AtkCD;
}

void DefenseTower::OnWork(float) {
  const vec3 here = Where().Position();
  const float reach = radius();
  const auto near = [&](const auto& one) { return glm::distance(one.Where().Position(), here) <= reach; };
  auto& all = MonsterController::Ins();
  monsters_.Step(all._monsterAiList(), [&](const MonsterAi_Invade& raider) { return raider.begin && near(raider); });
  animals_.Step(all.Animals(), [&](const Animal& animal) { return animal.hp > 0 && near(animal); });
}

// ---- guards ----

void DefenseTower::OnEnter(AIFSMControl& villager) {
  auto& all = MonsterController::Ins();
  // A tower without turning weapons takes an archer from the pool; otherwise the guard works a
  // weapon on a new child object.
  Sagittary* shooter = rotaTran.empty() ? PoolMgr::Ins().Spawn<Sagittary>("Arc_ani_d", &Object())
                                        : &Object().AddChild("Gunner").Add<FortBarbette>();
  if (!shooter) return;
  shooter->OnInit(*this, villager);
  sagittary_.push_back(shooter);
  // Before the puff, which should rise where the archer ends up.
  SetSagittaryPos();
  all.Puff(shooter->Where().Position());
}

// The archers of a level stand on its platform, each in his own place.
void DefenseTower::SetSagittaryPos() {
  // The index in the list is the archer's place, so those who are gone must not take one up.
  std::erase_if(sagittary_, [](auto& one) { return !one; });
  if (!multiPos_ || sagittary_.empty()) return;
  // A level beyond the last platform uses the last: level 4 with three children takes the third.
  const int level = std::min(Info().g_BuildingBase().g_BuildLevel(), man_Pos->ChildCount());
  const float height = man_Pos->Child(level - 1)->transform.Position().y;
  // One group of places for each number of archers: two of them use the second group. With more
  // archers than the largest group has places, the last place is shared.
  const SceneObject& places = *multiPos_->Child(std::min(int(sagittary_.size()), multiPos_->ChildCount()) - 1);
  for (int i = 0; i < int(sagittary_.size()); ++i) {
    const vec3 at = places.Child(std::min(i, places.ChildCount() - 1))->transform.Position();
    sagittary_[size_t(i)]->Where().SetPosition({at.x, height, at.z});
  }
}

// Does nothing for a guard who has no shooter here, so OnGone may follow OnLeave.
void DefenseTower::Dismiss(const AIFSMControl& guard) {
  const auto his = std::ranges::find_if(sagittary_, [&](auto& one) { return one && one->thisAi == &guard; });
  if (his == sagittary_.end()) return;
  MonsterController::Ins().Puff((*his)->Where().Position());
  (*his)->End();
  sagittary_.erase(his);
  SetSagittaryPos();
}

void DefenseTower::OnGone(AIFSMControl& villager) { Dismiss(villager); }
// The answer is the same either way; what keeps him here in a raid is that go isn't called.
bool DefenseTower::OnLeave(AIFSMControl& villager, RestType, const std::function<void()>& go) {
  if (PlayerDataMgr::IsInvade()) return true; // nobody leaves his post now
  Dismiss(villager);
  go();
  return true;
}
void DefenseTower::OnPlace() { SetSagittaryPos(); }
void DefenseTower::OnEnd() {
  // The list is emptied first, so whatever End sets off finds no shooters in it.
  for (const auto& one : std::exchange(sagittary_, {}))
    if (one) one->End();
}

} // namespace Orbek
