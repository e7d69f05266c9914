/*
 * Takes a raider from his leap ashore through chase and blows to his death or his way home. Init
 * reads the record and the wave and starts the machine; CheckInvadeTarget then prefers a soldier
 * in range, next the gate, last the lighthouse. AttackTargetEvent makes a Blow, which lands at
 * once or travels with a bullet. Position, health and shield are written back to monsterSave as
 * they change. Once begin is false he no longer acts, though his body may still lie there.
 */
#include "game/combat/monster_ai_invade.h"
#include "engine/core/random.h"
#include "engine/core/rounding.h"
#include "engine/core/timers.h"
#include "engine/physics/physics.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/put_building.h"
#include "game/combat/defender.h"
#include "game/combat/monster_bullet.h"
#include "game/combat/monster_controller.h"
#include "game/framework/pool_mgr.h"
#include "game/map/wild_mine.h"
#include "game/scene/gm_wall.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/constants.h"

namespace Orbek {
COMPONENT(MonsterAi_Invade)

namespace {
constexpr vec4 Honey{1, 0.85f, 0.25f, 0.9f}; // whom it slows
}

// ---- states beside chasing and attacking ----

struct MonsterAi_Invade::Leap : StateTemplate<MonsterAi_Invade> { // from his boat
  using StateTemplate::StateTemplate;
  void OnEnter() override {
    to = Here();
    // He starts 2.4 units farther from the gate than the place where he lands.
    from = to + 2.4f * Normalised(to - GMWall::Ins().Gate->transform.Position());
    // The leap sets his position by hand, and the agent would interfere with it.
    owner.agent_->SetEnabled(false);
    // He still stands on the landing place here, so he looks at a point as far beyond it as the
    // leap is long.
    owner.Where().LookAtLevel(to + to - from);
    owner.Play("run");
    PoolMgr::Ins().Spwan("splash", MonsterController::Ins()._effParent.get(), from);
    Fly(0);
  }
  void OnStay() override {
    Fly(part + Passed() / 0.55f);
    if (part >= 1) owner.ChangeState(EAiState::Ai_Chase);
  }
  void OnExit() override {
    // Also when something breaks off the leap: he must be on the ground before the agent takes
    // over again.
    Fly(1);
    owner.agent_->SetEnabled(true);
  }
  void Fly(float now) {
    part = std::min(now, 1.f);
    // A flat curve that is zero at both ends and highest halfway: 4.8 * 0.5 * 0.5 = 1.2.
    owner.Where().SetPosition(Lerp(from, to, part) + vec3(0, 4.8f * part * (1 - part), 0));
  }
  vec3 from{0}, to{0};
  float part = 0;
};
struct MonsterAi_Invade::Hurt : StateTemplate<MonsterAi_Invade> { // his shield is gone
  using StateTemplate::StateTemplate;
  void OnEnter() override {
    owner.Stand();
    owner.Play("wounded");
    seconds = 1; // the clip ends it earlier
  }
  void OnStay() override {
    if ((seconds -= Passed()) <= 0) owner.ChangeState(EAiState::Ai_Chase);
  }
  float seconds = 0;
};
struct MonsterAi_Invade::Hail : StateTemplate<MonsterAi_Invade> {
  using StateTemplate::StateTemplate;
  void OnEnter() override {
    owner.Stand();
    owner.Play("hail");
    // Each draws his own time, so they don't all turn away in the same moment.
    seconds = ruleRandom.Float(1, 2.5f);
  }
  void OnStay() override {
    if ((seconds -= Passed()) <= 0) owner.MonsterReturn();
  }
  float seconds = 0;
};
struct MonsterAi_Invade::Return : StateTemplate<MonsterAi_Invade> {
  using StateTemplate::StateTemplate;
  void OnEnter() override { owner.Play("run"); }
  void OnStay() override {
    owner.Walk(owner.AiInfo.runSpeed, owner._Target.pathEndpos);
    // Near enough to the place of return: he vanishes without counting as dead.
    if (glm::distance(Here(), owner._Target.pathEndpos) > 0.5f) return;
    MonsterController::Ins().Puff(Here());
    owner.DespawnThis(false);
  }
};

// The record must hold ID, maxHp, Shield and the place of landing. Health is set afresh from
// these, so a curHp that was saved earlier is overwritten.
void MonsterAi_Invade::Init(std::shared_ptr<MonsterSave> save, const MonsterInvasion_PropertyBase& wave) {
  monsterSave = std::move(save);
  wave_ = &wave;
  row_ = &Monsters_DataGetter::GetDataByID(monsterSave->ID);
  AiInfo = {.aiStype = AiStype::monster,
            .beginAttackRange = row_->AttackRange,
            .attackCD = row_->attackCD,
            .attackSpeed = row_->attackSpeed,
            .walkSpeed = row_->walkSpeed * wave.speedRote,
            .runSpeed = (monsterSave->Shield ? row_->shieldSpeed : row_->runSpeed) * wave.speedRote,
            .MaxHp = monsterSave->maxHp,
            .curHp = monsterSave->maxHp,
            .damage = row_->damage * wave.DamageRote};
  // While the shield holds, curHp counts the shield's strength and MaxHp already the man's own: an
  // MT of 50 with HPRote 1.5 makes 75. BreakShield changes over.
  if (monsterSave->Shield) AiInfo.curHp = shield_ = Truncate(wave.HPRote * float(row_->MT));
  gait_ = monsterSave->Shield ? "walk" : "run"; // behind it
  bar_ = monsterSave->ID == Chief ? "monsterHpUI" : "RaiderHpUI";
  monsterSave->curHp = AiInfo.curHp;
  monsterSave->invadeState = InvadeState_monster::beginInvade;
  Where().SetPosition({monsterSave->m_CreatPosX, 0, monsterSave->m_CreatPosZ});
  Where().SetLocalScale(MonkeySize * row_->size);
  Get<Model>()->SetModel(row_->ModelName);

  AddFight();
  machine_.AddState<Leap>(EAiState::goAshore, *this);
  machine_.AddState<Hurt>(EAiState::Ai_Wounded, *this);
  machine_.AddState<Hail>(EAiState::InvadeOver_Hail, *this);
  machine_.AddState<Return>(EAiState::Ai_Return, *this);
  begin = true;
  machine_.Begin(EAiState::goAshore);
}

// ---- whom to go for ----

void MonsterAi_Invade::CheckInvadeTarget() {
  if (!PlayerDataMgr::IsInvade() || !ISCombat()) return;
  auto& all = MonsterController::Ins();
  defenders_.Step(all.Defenders(), [&](const Defender& one) {
    return one.begin && glm::distance(one.Where().Position(), Where().Position()) <= AiInfo.beginAttackRange;
  });
  // The cast holds because only defenders are targeted as soldier. He stays with this one while
  // the man is on his feet and in range.
  if (_Target.attackerObj == AttackerObj::soldier) {
    if (_Target.Target_Ai && _Target.Target_Ai->begin && defenders_.Knows(static_cast<Defender&>(*_Target.Target_Ai)))
      return;
    DropTarget();
  }
  // A defender who already has his full number of attackers is passed over, and if all have, the
  // raider turns to the gate.
  for (auto& one : defenders_.Known())
    if (one && all.Attackers(*one) < Const_DataGetter::Data().AttackRodierMaxCount)
      return SetTarget(*one, AttackerObj::soldier);

  const GMWall& wall = GMWall::Ins();
  if (wall.gateHp > 0) {
    // Whoever already has a place at the gate keeps it; choosing again each time would make him
    // wander between places.
    if (_Target.attackerObj != AttackerObj::door || !_Target.target) GoForGate();
    return;
  }
  const auto& lighthouse = BuildingMgr::Ins().m_LightHouseBuild;
  // With the lighthouse down too there is nothing left to strike, so the controller is asked
  // whether the raid is over.
  if (!lighthouse || lighthouse->g_CurrHP() <= 0) {
    DropTarget();
    return all.CheckInvadeOver();
  }
  if (_Target.attackerObj != AttackerObj::build || !_Target.target)
    SetTarget(&lighthouse->Object(), AttackerObj::build, lighthouse->GetMinimumGrid_rand());
}

// To one of the places where fewest strike it: behind those who were there first, and a little beside them.
void MonsterAi_Invade::GoForGate() {
  const auto strikers = [](const Ref<SceneObject>& place) {
    return int(std::ranges::count_if(MonsterController::Ins()._monsterAiList(),
                                     [&](auto& raider) { return raider && raider->_Target.target == place; }));
  };
  auto places = GMWall::Ins().AtkTargetArr;
  // min_element takes the first of equals, so the random turn of this copy spreads raiders over
  // places that are equally full. There must be at least one place.
  std::rotate(places.begin(), places.begin() + ruleRandom.Int(0, int(places.size())), places.end());
  const Ref<SceneObject> place = *std::ranges::min_element(places, {}, strikers);
  // Counted before he joins, so the first gets 0 and stands right at the place; the fourth gets 3
  // and stands 0.4 aside and 2.55 behind.
  const int row = strikers(place);
  SetTarget(place.get(), AttackerObj::door,
            place->transform.Position() + vec3(0.4f * float(row % 2), 0, 0.85f * float(row)));
}
// At the gate a raider without ranged attack only has to reach his own spot. Measured to the gate
// itself, those in the back rows might never get to strike.
bool MonsterAi_Invade::InReach() const {
  const bool gate = _Target.attackerObj == AttackerObj::door && row_->RangedAtk == 0;
  return gate ? glm::distance(Where().Position(), _Target.pathEndpos) <= 0.5f : MonsterBase::InReach();
}

// True tells the chase to stop: the raid is over, and he is already cheering.
bool MonsterAi_Invade::EndsChase() {
  if (PlayerDataMgr::IsInvade()) return false;
  InvadeOver_Hail();
  return true;
}

void MonsterAi_Invade::InvadeOver_Hail() {
  DropTarget();
  ChangeState(EAiState::InvadeOver_Hail);
}
void MonsterAi_Invade::MonsterReturn() {
  // Or honey from the fight would still slow him on his way home.
  slowness_.clear();
  auto& all = MonsterController::Ins();
  const auto places = all.createPosList();
  if (!all.doorIsHaveHp || places.empty()) { // they have what they came for
    all.Puff(Where().Position());
    return DespawnThis(false);
  }
  SceneObject& place = *places[size_t(ruleRandom.Int(0, int(places.size())))];
  // None as the kind, so that this place isn't taken for something to strike.
  SetTarget(&place, AttackerObj::None, place.transform.Position());
  ChangeState(EAiState::Ai_Return);
}

// ---- striking ----

void MonsterAi_Invade::AttackTargetEvent() {
  // Between the start of the swing and this moment the victim may have fallen, so it is tested
  // again according to its kind. If it is gone he goes back to the chase.
  const bool there = _Target.attackerObj == AttackerObj::soldier ? _Target.Target_Ai && _Target.Target_Ai->begin
                     : _Target.attackerObj == AttackerObj::door  ? GMWall::Ins().gateHp > 0
                                                                 : bool(_Target.target);
  if (!there || !PlayerDataMgr::IsInvade()) {
    DropTarget();
    return ChangeState(EAiState::Ai_Chase);
  }
  if (_Target.attackerObj == AttackerObj::build) // or nobody would know that he stands behind the lighthouse
    ShowBar(AiInfo.curHp, AiInfo.MaxHp, monsterSave->Shield ? shield_ : 0);
  // Soldiers suffer the first number, gate and lighthouse the second, each with its own factor
  // from the wave.
  const Blow blow{_Target, Truncate(AiInfo.damage), Truncate(float(row_->buildHit) * wave_->buildHitRote)};
  const float away = glm::distance(Where().Position(), _Target.target->transform.Position());
  // An archer who stands this close strikes by hand; a bullet would start 0.3 ahead of him, almost
  // past the target.
  if (row_->RangedAtk == 0 || away <= 0.5f) return blow.Land(Object());
  if (auto* shot = PoolMgr::Ins().Spawn<MonsterBullet>(row_->bulletName, nullptr, Where().ToWorld({0, 0.6f, 0.3f})))
    shot->OnInit(blow, *row_);
}

// Tests the victim once more, since a bullet may arrive after the gate or the lighthouse has
// fallen.
void Blow::Land(SceneObject& by) const {
  if (at.attackerObj == AttackerObj::soldier) {
    if (at.Target_Ai) at.Target_Ai->Wounded(by, damage, false);
  } else if (at.attackerObj == AttackerObj::door) {
    if (GMWall::Ins().gateHp > 0) GMWall::Ins().Injured(buildHit);
  } else if (const auto& lighthouse = BuildingMgr::Ins().m_LightHouseBuild; lighthouse && lighthouse->g_CurrHP() > 0)
    lighthouse->m_BuildInfoBase->LeesenHP(buildHit);
}

void MonsterAi_Invade::OnClipEvent(const std::string& event) {
  MonsterBase::OnClipEvent(event);
  if (!begin) return;
  // Only if he is still in that state, or a late clip would tear him out of another one.
  if (event == "WoundedAnimationEnd" && AiState() == EAiState::Ai_Wounded) ChangeState(EAiState::Ai_Chase);
  if (event == "BeginAttackEff" && _Target.target)
    PoolMgr::Ins().Spwan(row_->hitEffName, MonsterController::Ins()._effParent.get(), Where().ToWorld({0, 0.7f, 0.7f}));
}

// ---- being struck ----

bool MonsterAi_Invade::Wounded(SceneObject& by, int hit, bool crit) {
  if (!PlayerDataMgr::IsInvade() || AiState() == EAiState::Ai_Return) return false;
  if (!begin) return true;
  hit = std::max(0, hit);
  AiInfo.curHp -= hit;
  // Before the test for death: losing the shield gives him his own health, and only what is left
  // after that decides.
  if (AiInfo.curHp <= 0 && monsterSave->Shield) BreakShield();
  monsterSave->curHp = AiInfo.curHp;
  ShowHit(hit, crit, std::max(0, AiInfo.curHp), AiInfo.MaxHp, monsterSave->Shield ? shield_ : 0);
  if (AiInfo.curHp <= 0) {
    monsterSave->isDeath = true;
    DespawnThis(true);
    return true;
  }
  Flash();
  const vec3 way = Normalised(Where().Position() - by.transform.Position());
  // Pushed away from the striker along the ground, but only while he is still on his way; one who
  // stands in reach keeps his place.
  if (row_->IsRepel == 1 && _Target.target && !InReach()) Get<Body>()->AddForce({100 * way.x, 0, 100 * way.z});
  return false;
}

void MonsterAi_Invade::BreakShield() {
  // curHp is zero or below here. With 20 left on the shield, a blow of 50 makes -30, and 100 of
  // his own leaves 70; if the blow exceeds both together, Wounded lets him die.
  AiInfo.curHp += AiInfo.MaxHp; // a strong blow goes through
  monsterSave->Shield = false;
  gait_ = "run";
  // Init gave him the slower pace of a shield bearer.
  AiInfo.runSpeed = row_->runSpeed * wave_->speedRote;
  PoolMgr::Ins().Spwan("haidao-podun", MonsterController::Ins()._effParent.get(), hitPos->transform.Position());
  Get<Model>()->ShowParts("shield", false);
  BreakOff();
  ChangeState(EAiState::Ai_Wounded);
}

// Each source has one entry: striking again renews its strength and time and doesn't add to them.
// The cap of 0.9 keeps him from being stopped altogether, so 95 percent counts as 0.9.
void MonsterAi_Invade::SlowDown(SceneObject& by, float percent, float seconds) {
  const auto known = std::ranges::find_if(slowness_, [&](auto& one) { return one.by == &by; });
  const Slowness now{&by, std::min(percent * 0.01f, 0.9f), seconds};
  if (known == slowness_.end()) slowness_.push_back(now);
  else *known = now;
}

void MonsterAi_Invade::OnFrame() {
  if (!begin) return;
  const vec3 here = Where().Position();
  monsterSave->m_CreatPosX = here.x;
  monsterSave->m_CreatPosZ = here.z;
  // Built anew each frame from the entries that haven't run out. The strongest counts, not the
  // sum: 0.3 and 0.5 together slow him by 0.5.
  slow_ = 0;
  std::erase_if(slowness_, [&](Slowness& one) {
    if ((one.seconds -= InWorld().clock.Delta()) <= 0) return true;
    slow_ = std::max(slow_, one.part);
    return false;
  });
  Tint(slow_ > 0 ? Honey : vec4(0));
  if (AiState() == EAiState::Ai_Chase || AiState() == EAiState::Ai_Return) ShakeTree();
  MonsterBase::OnFrame();
}

void MonsterAi_Invade::ShakeTree() {
  WildMine* here = EditorMapMgr::Ins().GetMapRes(Where().Position());
  // Only on coming to another tree than in the last frame, or it would start shaking again in
  // every frame he spends there.
  if (here && !(tree == here)) here->PlayAnim();
  tree = here;
}

// What is left of him lies there for a moment.
void MonsterAi_Invade::DespawnThis(bool isdeath) {
  // First of all, so that blows and clip events which still arrive find him out of the fight.
  begin = false;
  if (_PbolHP) _PbolHP->Death();
  MonsterController::Ins().MonsterDeath(*this, isdeath);
  auto& pool = PoolMgr::Ins();
  // One who leaves alive is gone at once; what follows is for the dead.
  if (!isdeath) return pool.Despawn(&Object());
  agent_->SetEnabled(false);
  Where().SetPosition(Where().Position() * vec3(1, 0, 1)); // he may have been leaping
  // The body lies there for 1.1 seconds and must not be in anybody's way.
  Get<Collider>()->SetEnabled(false);
  Play("death");
  // The place is copied, because by then the raider is back in the pool, and the controller is
  // asked for with care, as the scene may have ended meanwhile.
  pool.Despawn(&Object(), 1.1f, [at = Where().Position()] {
    if (auto* all = MonsterController::InsIfAny()) all->Puff(at);
  });
}

} // namespace Orbek
