/*
 * Moves a fighter on foot between ease, readiness, chase and blows. Whether an invasion is on
 * decides where CheckInvadeTarget looks: in the subclass's list of raiders, or among the animals
 * that OnFrame gathers in peace. The two states defined here only wait until a target turns up or
 * peace and raid change places. A subclass fills in AiInfo first and then calls Begin, which
 * starts the machine.
 */
#include "game/combat/defender.h"
#include "engine/core/rounding.h"
#include "game/combat/monster_ai_invade.h"
#include "game/combat/monster_controller.h"
#include "game/combat/sea_rover.h"
#include "game/framework/pool_mgr.h"
#include "game/scene/gm_wall.h"
#include "game/state/game_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/villagers/animal.h"

namespace Orbek {

struct Defender::Ease : StateTemplate<Defender> {
  using StateTemplate::StateTemplate;
  void OnStay() override {
    if (PlayerDataMgr::IsInvade()) owner.ChangeState(EAiState::Ai_prepare);
    else if (owner._Target.target) owner.ChangeState(EAiState::Ai_Chase);
    else if (MonsterController::Ins().Cheers()) owner.Stand("hail");
    else owner.AtEase();
  }
};
struct Defender::Ready : StateTemplate<Defender> {
  using StateTemplate::StateTemplate;
  void OnStay() override {
    if (!PlayerDataMgr::IsInvade()) return owner.ChangeState(EAiState::Ai_Idle);
    if (owner._Target.target) return owner.ChangeState(EAiState::Ai_Chase);
    const auto& ship = MonsterController::Ins().seaRover;
    // He turns to the ship only once Stroll reports that he stands at his post, and only while
    // there is a ship.
    if (owner.Stroll(owner.Post(), owner.AiInfo.runSpeed, "run", "prepare") && ship)
      owner.Where().LookAtLevel(ship->Where().Position());
  }
};

void Defender::Begin(vec3 at) {
  AddFight();
  machine_.AddState<Ease>(EAiState::Ai_Idle, *this);
  machine_.AddState<Ready>(EAiState::Ai_prepare, *this);
  Where().SetPosition(at);
  begin = true;
  // One who appears in the middle of a raid goes straight to his post.
  machine_.Begin(PlayerDataMgr::IsInvade() ? EAiState::Ai_prepare : EAiState::Ai_Idle);
}

// ---- whom to go for ----

void Defender::OnFrame() {
  if (begin && !PlayerDataMgr::IsInvade())
    animals_.Step(MonsterController::Ins().Animals(), [&](const Animal& animal) {
      // The distance is the animal's own, from its row, so a fiercer kind can draw him from
      // farther away.
      const auto& row = animal.PZBAnimal();
      return row.strikeAttack == 1 && animal.hp > 0 &&
             glm::distance(animal.Where().Position(), Where().Position()) <= row.detAtt;
    });
  MonsterBase::OnFrame();
}

// In a raid he is fickle: unless he is in the middle of a blow or within reach, he lets his raider
// go and takes the nearest one again. In peace he sticks to one animal as long as the list knows
// it, even if another comes nearer.
void Defender::CheckInvadeTarget() {
  const vec3 here = Where().Position();
  if (PlayerDataMgr::IsInvade()) {
    // OnFrame doesn't feed this list during a raid, so old entries would otherwise stay in it.
    animals_.Clear();
    if (_Target.Target_Ai && _Target.Target_Ai->begin && (AiState() == EAiState::Ai_Attack_Begin || InReach())) return;
    DropTarget(); // somebody else may be nearer by now
    if (MonsterAi_Invade* raider = Enemies().Nearest(here)) SetTarget(*raider, AttackerObj::monster);
  } else {
    if (_Target.Target_animal && animals_.Knows(*_Target.Target_animal)) return;
    DropTarget();
    if (Animal* animal = animals_.Nearest(here)) SetTarget(*animal);
  }
}

// True means that the state has already been changed, and the chase must not go on.
bool Defender::EndsChase() {
  if (_Target.target) return false;
  ChangeState(PlayerDataMgr::IsInvade() ? EAiState::Ai_prepare : EAiState::Ai_Idle);
  return true;
}

// As long as the gate holds nobody goes out: he strikes over it whoever strikes it.
bool Defender::OverGate(vec3 at) const {
  const GMWall& wall = GMWall::Ins();
  return PlayerDataMgr::IsInvade() && wall.gateHp > 0 && wall.cur_Quadrangle.IsWallInside(at);
}
// Over the gate his own reach may be too short. Then it is enough that the raider can strike his
// own target, that he himself is within 1.2 of the end of his path, and that fewer than 3 units
// lie between them.
bool Defender::InReach() const {
  if (MonsterBase::InReach()) return true;
  const auto& raider = _Target.Target_Ai;
  if (!raider || !OverGate(raider->Where().Position()) || !raider->InReach()) return false;
  const vec3 here = Where().Position();
  return glm::distance(here, _Target.pathEndpos) < 1.2f && glm::distance(here, raider->Where().Position()) < 3;
}
vec3 Defender::Approach(const SceneObject& target) const {
  const vec3 at = target.transform.Position();
  if (!OverGate(at)) return at;
  const vec3 gate = GMWall::Ins().Gate->transform.Position();
  // Just behind the gate, level with the raider as far as its width allows: with the gate at x 10,
  // a raider at 14 brings him to 11.2, one at 10.5 to 10.5.
  return {std::clamp(at.x, gate.x - 1.2f, gate.x + 1.2f), 0, gate.z - 0.55f};
}

// ---- blows ----

void Defender::AttackTargetEvent() {
  // Held in locals, so that the blow keeps its victim even if _Target changes while it lands.
  const auto raider = _Target.Target_Ai;
  const auto animal = _Target.Target_animal;
  if (animal) animal->IsInjured(*this, AiInfo.damage);
  else if (raider && raider->begin) raider->Wounded(Object(), Truncate(AiInfo.damage), false);
  else DropTarget();
}

void Defender::OnClipEvent(const std::string& event) {
  MonsterBase::OnClipEvent(event);
  if (event == "BeginAttackEff" && begin && _Target.target)
    PoolMgr::Ins().Spwan(Stroke(), MonsterController::Ins()._effParent.get(), Where().Position(), Where().Rotation());
}

// True says that he is down, also to those who strike him afterwards. The buff takes its share and
// the rest is rounded down: with 0.25, a hit of 10 costs 7.
bool Defender::Wounded(SceneObject&, int hit, bool crit) {
  if (!begin) return true;
  hit = Truncate((1 - GameMgr::GetTyBuff(TyType::IntensifyGuard)) * float(std::max(0, hit)));
  AiInfo.curHp = std::max(0, AiInfo.curHp - hit);
  KeepHp();
  ShowHit(hit, crit, AiInfo.curHp, AiInfo.MaxHp);
  if (AiInfo.curHp > 0) return Flash(), false;
  // Cleared before Fall, which may give the object away.
  begin = false;
  Fall();
  return true;
}
bool Defender::IsNotAttack() { return !begin || PlayerDataMgr::IsInvade(); }

} // namespace Orbek
