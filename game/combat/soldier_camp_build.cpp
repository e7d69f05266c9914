/*
 * Keeps one soldier outside for each villager who serves, and passes him between two lists:
 * soldiers_ for those on duty, ReturnSoldier for those walking back to the door. OnEnter puts a
 * soldier on duty, OnGone moves him to the second list, and Release takes him out of both and
 * returns him to the pool. A villager who comes back while his soldier is still walking gets the
 * same soldier again. OnWork watches for raiders within the radius and heals between raids.
 */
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

namespace {
SoldierAi* SoldierOf(const AIFSMControl& villager, const std::vector<Ref<SoldierAi>>& among) {
  const auto his = std::ranges::find_if(among, [&](auto& one) { return one && one->_chrAI == &villager; });
  return his == among.end() ? nullptr : his->get();
}
} // namespace

float SoldierCamp_build::radius() const {
  const auto& all = Const_DataGetter::Data();
  return small ? all.SoldierCampRadius2 : all.SoldierCampRadius;
}

int SoldierCamp_build::HpAt(const DBuildingLevelInfo_PropertyBase& level) {
  return Truncate(AIAttribute().HP() * level.WorkerHP);
}

// ---- places ----

vec3 SoldierCamp_build::Beside(vec3 offset) const {
  const vec3 at = Where().Position() + offset;
  // Where no walkable ground is found within reach, the plain point has to do.
  return Use<Navigation>().Nearest(at, 3).value_or(at);
}
vec3 SoldierCamp_build::Door() const { return Beside({0, 0, 2}); }
vec3 SoldierCamp_build::PatrolPos(int index) const {
  // About a quarter turn for each index: 0 lies at z +2.6, 1 at x +2.6, 2 at z -2.6. The index may
  // grow on and on, it just goes round again.
  const float angle = float(index) * 1.57f;
  return Beside(vec3(std::sin(angle), 0, std::cos(angle)) * 2.6f);
}
vec3 SoldierCamp_build::PreparePos(int index) const { // in a row, towards the sea
  return Beside({(float(index) - 2) * 0.8f, 0, 2.6f});
}

// ---- soldiers ----

void SoldierCamp_build::Enlist(SoldierAi& soldier) {
  // Taken before he is added, so it equals his place in the list; the first gets 0 and leads.
  soldier.followIndex = int(soldiers_.size());
  soldiers_.push_back(&soldier);
  MonsterController::Ins().AddDefender(soldier);
}
void SoldierCamp_build::Dismiss(SoldierAi& soldier) {
  MonsterController::Ins().RemoveDefender(soldier);
  std::erase(soldiers_, Ref(&soldier));
  // AtEase looks up the one ahead by his index, so the numbers must match the list again. If the
  // leader goes, the next one becomes 0 and leads.
  for (size_t i = 0; i < soldiers_.size(); ++i)
    if (soldiers_[i]) soldiers_[i]->followIndex = int(i);
}
void SoldierCamp_build::Release(SoldierAi& soldier) {
  Dismiss(soldier);
  std::erase(ReturnSoldier, Ref(&soldier));
  const vec3 at = soldier.Where().Position();
  if (const auto& villager = soldier._chrAI) {
    villager->Where().SetPosition(at);
    villager->inArms = false;
  }
  MonsterController::Ins().Puff(at);
  soldier.begin = false;
  // Comes last, because the place and the villager are read from the soldier before.
  PoolMgr::Ins().Despawn(&soldier.Object());
}

void SoldierCamp_build::OnEnter(AIFSMControl& villager) {
  // He keeps his object and his wounds; neither Spawn nor OnBegin is needed.
  if (SoldierAi* leaving = SoldierOf(villager, ReturnSoldier)) {
    std::erase(ReturnSoldier, Ref(leaving));
    villager.inArms = false;
    Enlist(*leaving);
    return leaving->Rejoin();
  }
  auto* made = PoolMgr::Ins().Spawn<SoldierAi>("Monster_Soldier", MonsterController::Ins()._soldierParent.get());
  if (!made) return;
  made->Get<Model>()->SetModel(soldier);
  Enlist(*made);
  made->OnBegin(*this, villager);
}

void SoldierCamp_build::OnGone(AIFSMControl& villager) {
  SoldierAi* his = SoldierOf(villager, soldiers_);
  if (!his) return;
  // The dead don't walk home: the soldier vanishes at once, while others stay villagers in arms
  // until they reach the door.
  if (villager.mFSMStateType() == FSMStateType::Death) return Release(*his);
  Dismiss(*his);
  ReturnSoldier.push_back(his);
  villager.inArms = true;
  his->MonsterReturn_soldier();
}

// The first who hasn't been given other work meanwhile.
bool SoldierCamp_build::CallBack() {
  for (const auto& one : ReturnSoldier) {
    AIFSMControl* villager = one ? one->_chrAI.get() : nullptr;
    if (!villager || villager->aIData->build_Type != AIBuild_Type::idle ||
        villager->mFSMStateType() == FSMStateType::Death)
      continue;
    BuildingBase& barracks = Info().g_BuildingBase();
    villager->SetDispatchAI(barracks.g_OnlyID());
    villager->Wish(FSMStateType::None); // he is there already
    barracks.OnAIBuildEnter(*villager);
    // Stops at the first one, as OnEnter takes its soldier out of the list that this loop walks
    // through.
    return true;
  }
  return false;
}

bool SoldierCamp_build::OnLeave(AIFSMControl& villager, RestType, const std::function<void()>& go) {
  SoldierAi* his = SoldierOf(villager, soldiers_);
  // The answer is true here as well, but go isn't called, so he stays at his post.
  if (PlayerDataMgr::IsInvade() || (his && his->ISCombat())) return true; // not now
  if (his) Release(*his);
  go();
  return true;
}

void SoldierCamp_build::OnPlace() {
  // Those on their way home are armed anew too. Health and its maximum grow by the same factor, so
  // a wounded soldier keeps his share.
  for (const auto* list : {&soldiers_, &ReturnSoldier})
    for (const auto& one : *list)
      if (one && one->_chrAI) one->Arm();
}
void SoldierCamp_build::OnEnd() {
  // The braces copy both lists, which is needed here: Release erases from the originals while the
  // loop runs.
  for (const auto& list : {soldiers_, ReturnSoldier})
    for (const auto& one : list)
      if (one) Release(*one);
}

void SoldierCamp_build::OnWork(float passed) {
  const vec3 here = Where().Position();
  const float reach = radius();
  monsters_.Step(MonsterController::Ins()._monsterAiList(), [&](const MonsterAi_Invade& raider) {
    return raider.begin && glm::distance(raider.Where().Position(), here) <= reach;
  });
  const auto& blood = Info().m_DataLvInfo()->RecoveryBlood; // seconds, percent
  // In a raid the time isn't even counted. With {10, 5} and a maximum of 150, each soldier on duty
  // who isn't fighting gets 7 every ten seconds, 7.5 cut down.
  if (PlayerDataMgr::IsInvade() || blood.size() < 2 || (heal_ += passed) < blood[0]) return;
  heal_ = 0;
  for (const auto& one : soldiers_)
    if (one && !one->ISCombat()) one->Heal(Truncate(blood[1] * 0.01f * float(one->AiInfo.MaxHp)));
}

} // namespace Orbek
