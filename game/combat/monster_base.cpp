#include "game/combat/monster_base.h"
#include "engine/core/random.h"
#include "engine/core/rounding.h"
#include "engine/core/timers.h"
#include "game/combat/monster_controller.h"
#include "game/scene/gm_wall.h"
#include "game/villagers/animal.h"

namespace Orbek {

namespace {
constexpr float Near = 0.5f; // this close to where it wanted to stand it strikes, whatever its reach
}

// ---- states ----

struct MonsterBase::Chase : StateTemplate<MonsterBase> {
  using StateTemplate::StateTemplate;
  void OnEnter() override {
    owner.Play(owner.gait_);
    seconds = 0;
    from = Here();
  }
  void OnStay() override {
    if (owner.EndsChase() || !owner._Target.target) return;
    if (owner.InReach()) return owner.ChangeState(EAiState::Ai_Attack_Begin);
    owner.Stroll(owner._Target.pathEndpos, owner.AiInfo.runSpeed, owner.gait_, "prepare");
    if ((seconds += Passed()) <= 3) return;
    const vec3 now = Here();
    if (glm::distance(now, from) < 0.3f) { // somebody stands in the way: another place may be free
      LogInfo("这怪在这卡住了吧, 换个地方吧");
      owner.DropTarget();
      owner.agent_->ClearPath();
    }
    seconds = 0;
    from = now;
  }
  float seconds = 0;
  vec3 from{0};
};

struct MonsterBase::Attack : StateTemplate<MonsterBase> {
  using StateTemplate::StateTemplate;
  void OnEnter() override {
    owner.swing_ = 0;
    owner.Stand();
  }
  void OnStay() override {
    if (owner._Target.target) owner.Where().LookAtLevel(owner._Target.target->transform.Position());
    if (owner.swing_ > 0) {
      owner.swing_ -= Passed();
    } else if (!owner.InReach()) {
      owner.DropTarget();
      owner.ChangeState(EAiState::Ai_Chase);
    } else if (owner.rest_ >= owner.AiInfo.attackCD) owner.Swing();
  }
};

void MonsterBase::AddFight() {
  machine_.AddState<Chase>(EAiState::Ai_Chase, *this);
  machine_.AddState<Attack>(EAiState::Ai_Attack_Begin, *this);
}

void MonsterBase::Swing() {
  Play("attack", AiInfo.attackSpeed);
  swing_ = clips_->Of("attack").Length() / AiInfo.attackSpeed + 1; // its last event ends it earlier
}
void MonsterBase::BreakOff() {
  swing_ = 0;
  rest_ = 100;
}

void MonsterBase::OnClipEvent(const std::string& event) {
  if (!begin || AiState() != EAiState::Ai_Attack_Begin) return;
  if (event == "AttackTargetEvent") AttackTargetEvent();
  else if (event == "AttackOver") {
    swing_ = rest_ = 0;
    Play("idle");
  }
}

// ---- targets ----

void MonsterBase::SetTarget(SceneObject* target, AttackerObj kind, vec3 from) {
  _Target = {target, kind, {}, {}, Use<Navigation>().Nearest(from, 2).value_or(from)};
}
void MonsterBase::SetTarget(MonsterBase& unit, AttackerObj kind) {
  _Target = {&unit.Object(), kind, &unit, {}, unit.Where().Position()};
}
void MonsterBase::SetTarget(Animal& animal) {
  _Target = {&animal.Object(), AttackerObj::animal, {}, &animal, animal.Where().Position()};
}

bool MonsterBase::InReach() const {
  const vec3 here = Where().Position();
  const auto& target = _Target.target;
  if (!target || !target->Active()) return false;
  const bool moves = _Target.Target_Ai || _Target.Target_animal;
  return glm::distance(here, target->transform.Position()) <= AiInfo.beginAttackRange ||
         (!moves && glm::distance(here, _Target.pathEndpos) <= Near);
}

// ---- body ----

void MonsterBase::OnCreate() {
  agent_ = Get<Agent>();
  clips_ = Get<ClipPlayer>();
}

void MonsterBase::Play(std::string_view clip, float speed) {
  if (!clips_) return;
  clips_->Of(clip).speed = speed;
  clips_->CrossFade(clip, 0.12f);
}
void MonsterBase::Walk(float speed, vec3 to) {
  agent_->speed = speed * (1 - slow_);
  const bool under = agent_->HasPath() || agent_->PathPending();
  if (!under || glm::distance(agent_->Destination(), to) > Near) agent_->SetDestination(to);
}
void MonsterBase::Stand(std::string_view clip) {
  if (agent_) agent_->ClearPath();
  Play(clip);
}

bool MonsterBase::Stroll(vec3 to, float speed, const char* gait, const char* rest) {
  const bool there = glm::distance(Where().Position(), to) < Near;
  if (there) agent_->ClearPath();
  else Walk(speed, to);
  Play(there || !(agent_->HasPath() || agent_->PathPending()) ? rest : gait);
  return there;
}
void MonsterBase::Roam() {
  if ((stay_ -= InWorld().clock.Delta()) <= 0) {
    const vec3 somewhere = GMWall::Ins().cur_Quadrangle.GetRandomSaetyPos();
    goal_ = Use<Navigation>().Nearest(somewhere, 4).value_or(Where().Position());
    stay_ = ruleRandom.Float(5, 14);
  }
  Stroll(goal_, AiInfo.walkSpeed, "walk", "idle");
}

bool MonsterBase::IsInjured(float _ATK, Animal* animal) {
  return Wounded(animal ? animal->Object() : Object(), Truncate(_ATK), false);
}

void MonsterBase::ShowBar(int hp, int max, int shield) {
  MonsterHpUI* bar = MonsterHpUI::Need(_PbolHP, Where().Position(), bar_);
  if (bar && shield) bar->OnShield(hp, shield, max, hitPos.get());
  else if (bar) bar->OnShow(hp, max, hitPos.get());
}
void MonsterBase::ShowHit(int hit, bool crit, int hp, int max, int shield) {
  ShowBar(hp, max, shield);
  MonsterController::Ins().CreateWoundNum(*hitPos, AiInfo.aiStype, hit, crit);
}

// White for a blink.
void MonsterBase::Flash() {
  Paint(vec4(1));
  After(*this, 0.07, [this] { Paint(tint_); });
}
void MonsterBase::Tint(vec4 color) {
  if (std::exchange(tint_, color) != color) Paint(color);
}
void MonsterBase::Paint(vec4 color) {
  Material& look = Get<Model>()->OwnMaterial();
  look.Set("_change_a", color);
  look.Set("_color_change2", color.a > 0 ? 1.f : 0.f);
}

void MonsterBase::OnFrame() {
  if (!begin) return;
  rest_ += InWorld().clock.Delta();
  CheckInvadeTarget();
  if (_Target.Target_Ai || _Target.Target_animal) _Target.pathEndpos = Approach(*_Target.target);
}
void MonsterBase::OnLate() {
  if (begin && !machine_.Due()) machine_.Update();
}

} // namespace Orbek
