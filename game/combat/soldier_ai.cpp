/*
 * Ties a villager to his barracks and lets him fight as a soldier until he is sent home. OnBegin
 * comes first, since the rest needs both of them. While he serves, Defender's OnFrame drives him;
 * after MonsterReturn_soldier, OnFrame here walks him to the door and hands him to Release. His
 * health is held twice, as curHp here and as HP on the villager, and KeepHp carries the first over
 * to the second.
 */
#include "game/combat/soldier_ai.h"
#include "engine/core/random.h"
#include "engine/core/rounding.h"
#include "game/buildings/build_info_base.h"
#include "game/combat/soldier_camp_build.h"
#include "game/state/player_data_mgr.h"
#include "game/villagers/ai_fsm_control.h"

namespace Orbek {
COMPONENT(SoldierAi)

namespace {

constexpr float Patience = 20; // seconds; a closed gate may stand between him and the door

// Whom a soldier after the first follows, and in which of the places behind him. By how many they are.
std::pair<int, int> ComputeFollowPosIndex(int soldiers, int curIndex) {
  using Places = std::vector<std::pair<int, int>>;
  // Each pair is the index of the one ahead and a row of Places in AtEase. Of five soldiers the
  // last, curIndex 4, gets {2, 3}: straight behind soldier 2, at 1.1.
  static const std::map<int, Places> formations = {
      {2, {{0, 3}}}, {3, {{0, 1}, {0, 2}}}, {4, {{0, 0}, {0, 3}, {1, 3}}}, {5, {{0, 1}, {0, 2}, {1, 3}, {2, 3}}}};
  const auto found = formations.find(soldiers);
  if (found == formations.end() || curIndex < 1 || curIndex > int(found->second.size())) return {0, 0};
  return found->second[size_t(curIndex) - 1];
}

} // namespace

void SoldierAi::OnBegin(SoldierCamp_build& camp, AIFSMControl& villager) {
  soldierCamp = &camp;
  _chrAI = &villager;
  AiInfo = {
      .aiStype = AiStype::soldier, .beginAttackRange = 1.5f, .attackCD = 0.5f, .walkSpeed = 0.9f, .runSpeed = 2.2f};
  // Has to follow the assignment of AiInfo, which would wipe the damage and health that Arm fills
  // in.
  Arm();
  Begin(camp.Door());
}
void SoldierAi::Arm() {
  const auto& level = *soldierCamp->Info().m_DataLvInfo();
  AiInfo.damage = level.WorkerArrack;
  AiInfo.MaxHp = SoldierCamp_build::HpAt(level);
  // If a healthy villager has 100 and WorkerHP is 1.5, one at 40 starts with 60 of 150, and KeepHp
  // turns that back into 40.
  AiInfo.curHp = std::clamp(Truncate(_chrAI->aIData->HP * level.WorkerHP), 1, AiInfo.MaxHp);
}

const MonsterCheckCollider<MonsterAi_Invade>& SoldierAi::Enemies() const { return soldierCamp->GetCheckCollider(); }
vec3 SoldierAi::Post() const { return soldierCamp->PreparePos(followIndex); }

// The first one goes round the barracks, the others keep their places behind him and each other.
void SoldierAi::AtEase() {
  if (followIndex > 0) {
    const auto [ahead, place] = ComputeFollowPosIndex(int(soldierCamp->SoldierAis().size()), followIndex);
    const Ref<SoldierAi> leader = soldierCamp->SoldierAis()[size_t(ahead)];
    if (!leader) return;
    static constexpr vec3 Places[] = {{0, 0, -0.9f}, {0.6f, 0, -0.7f}, {-0.6f, 0, -0.7f}, {0, 0, -1.1f}};
    Stroll(leader->Where().ToWorld(Places[place]), AiInfo.walkSpeed * 1.3f, "walk", "idle");
    return;
  }
  // The idle time runs down only once he has arrived. It starts at 0, so he leaves the first
  // corner at once and rests at the later ones.
  if (!Stroll(soldierCamp->PatrolPos(_patrolIndex), AiInfo.walkSpeed, "walk", "idle")) return;
  if ((downTime_idle -= InWorld().clock.Delta()) > 0) return;
  downTime_idle = ruleRandom.Float(3, 8.5f);
  ++_patrolIndex;
}

void SoldierAi::MonsterReturn_soldier() {
  begin = false;
  isReturn = true;
  patience_ = Patience;
  DropTarget();
}
void SoldierAi::Rejoin() {
  begin = true;
  isReturn = false;
  ChangeState(EAiState::Ai_Idle);
}
void SoldierAi::OnFrame() {
  if (!isReturn) return Defender::OnFrame();
  const bool there = Stroll(soldierCamp->Door(), AiInfo.runSpeed, "run", "idle");
  const bool dies = !_chrAI || _chrAI->mFSMStateType() == FSMStateType::Death;
  // The door, the villager's death or the end of his patience: whichever comes first. Release
  // gives the object back to the pool, so nothing may follow it here.
  if (there || dies || (patience_ -= InWorld().clock.Delta()) <= 0) soldierCamp->Release(*this);
}

// His wounds are the villager's.
void SoldierAi::KeepHp() {
  if (_chrAI) _chrAI->aIData->HP = float(AiInfo.curHp) / float(std::max(1, AiInfo.MaxHp)) * _chrAI->aIAttribute.HP();
}
void SoldierAi::Heal(int hp) {
  AiInfo.curHp = std::min(AiInfo.MaxHp, AiInfo.curHp + hp);
  KeepHp();
}
void SoldierAi::Fall() {
  const DeathType cause = PlayerDataMgr::IsInvade() ? DeathType::enemy : DeathType::beast;
  if (_chrAI) _chrAI->Wish(FSMStateType::Death, cause); // his barracks hears of it
}

} // namespace Orbek
