#include "game/combat/soldier_camp_build.h"
#include "engine/core/rounding.h"
#include "engine/nav/nav.h"
#include "game/buildings/build_info_base.h"
#include "game/combat/monster_ai_invade.h"
#include "game/combat/monster_controller.h"
#include "game/combat/soldier_ai.h"
#include "game/framework/pool_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/constants.h"
#include "game/villagers/ai_fsm_control.h"

namespace Orbek {
COMPONENT(SoldierCamp_build)

float SoldierCamp_build::radius() const {
  const auto& all = Const_DataGetter::Data();
  return small ? all.SoldierCampRadius2 : all.SoldierCampRadius;
}

// ---- places ----

vec3 SoldierCamp_build::Beside(vec3 offset) const {
  const vec3 at = Where().Position() + offset;
  return Use<Navigation>().Nearest(at, 3).value_or(at);
}
vec3 SoldierCamp_build::Door() const { return Beside({0, 0, 2}); }
vec3 SoldierCamp_build::PatrolPos(int index) const {
  const float angle = float(index) * 1.57f;
  return Beside(vec3(std::sin(angle), 0, std::cos(angle)) * 2.6f);
}
vec3 SoldierCamp_build::PreparePos(int index) const { // in a row, towards the sea
  return Beside({(float(index) - 2) * 0.8f, 0, 2.6f});
}

// ---- soldiers ----

void SoldierCamp_build::OnEnter(AIFSMControl& villager) {
  auto* made = PoolMgr::Ins().Spawn<SoldierAi>("Monster_Soldier", MonsterController::Ins()._soldierParent.get());
  if (!made) return;
  made->Get<Model>()->SetModel(soldier);
  made->followIndex = int(soldiers_.size());
  soldiers_.push_back(made);
  MonsterController::Ins().AddDefender(*made);
  made->OnBegin(*this, villager);
}

// He takes off his armour where he stands.
void SoldierCamp_build::Dismiss(AIFSMControl& villager) {
  const auto his = std::ranges::find_if(soldiers_, [&](auto& one) { return one && one->_chrAI == &villager; });
  if (his == soldiers_.end()) return;
  SoldierAi& soldier = **his;
  soldier.begin = false;
  const vec3 at = soldier.Where().Position();
  villager.Where().SetPosition(at);
  auto& all = MonsterController::Ins();
  all.RemoveDefender(soldier);
  all.Puff(at);
  soldiers_.erase(his);
  for (size_t i = 0; i < soldiers_.size(); ++i)
    if (soldiers_[i]) soldiers_[i]->followIndex = int(i);
  PoolMgr::Ins().Despawn(&soldier.Object());
}

void SoldierCamp_build::OnPlace() {
  for (const auto& one : soldiers_)
    if (one && one->_chrAI) one->Arm();
}
void SoldierCamp_build::OnGone(AIFSMControl& villager) { Dismiss(villager); }
void SoldierCamp_build::OnEnd() {
  const auto all = soldiers_;
  for (const auto& one : all)
    if (one && one->_chrAI) Dismiss(*one->_chrAI);
}
bool SoldierCamp_build::OnLeave(AIFSMControl& villager, RestType, const std::function<void()>& go) {
  const auto his = std::ranges::find_if(soldiers_, [&](auto& one) { return one && one->_chrAI == &villager; });
  if (PlayerDataMgr::IsInvade() || (his != soldiers_.end() && (*his)->ISCombat())) return true; // not now
  Dismiss(villager);
  go();
  return true;
}

void SoldierCamp_build::OnWork(float passed) {
  const vec3 here = Where().Position();
  const float reach = radius();
  monsters_.Step(MonsterController::Ins()._monsterAiList(), [&](const MonsterAi_Invade& raider) {
    return raider.begin && glm::distance(raider.Where().Position(), here) <= reach;
  });
  const auto& blood = Info().m_DataLvInfo()->RecoveryBlood; // seconds, percent
  if (PlayerDataMgr::IsInvade() || blood.size() < 2 || (heal_ += passed) < blood[0]) return;
  heal_ = 0;
  for (const auto& one : soldiers_)
    if (one && !one->ISCombat()) one->Heal(Truncate(blood[1] * 0.01f * float(one->AiInfo.MaxHp)));
}

} // namespace Orbek
