#include "game/villagers/animal_move.h"
#include "engine/core/random.h"
#include "game/map/wall_outline.h"
#include "game/scene/gm_wall.h"
#include "game/tables/raid_tables.h"
#include "game/villagers/ai_mgr.h"

namespace Orbek {
COMPONENT(AnimalMove)

namespace {

class AnimalState : public StateTemplate<AnimalMove> {
public:
  using StateTemplate::StateTemplate;

protected:
  const PZBAnimal_PropertyBase& Row() const { return owner.animal->PZBAnimal(); }
  float Away(const AnimalToAttack& from) const { return glm::distance(Here(), from.Where().Position()); }
  // He bites after this long.
  float Swing() const { return owner.BiteLength() * 0.5f; }
};

class AnimalIdleState : public AnimalState {
public:
  using AnimalState::AnimalState;
  void OnEnter() override {
    Idle_CD = float(ruleRandom.Int(1, 5));
    owner.SetSpeed(Row().MoveSp, 1);
    if (!owner._IsMove()) owner.RandomRangeMove({});
  }
  void OnStay() override {
    if ((Idle_CD -= Passed()) > 0) return;
    Idle_CD = float(ruleRandom.Int(8, 15));
    owner.RandomRangeMove({});
  }

private:
  float Idle_CD = 0;
};

// Back at whoever hurt it.
class AnimalAttackState : public AnimalState {
public:
  using AnimalState::AnimalState;
  void OnEnter() override { swing_ = pause_ = 0; }
  void OnExit() override {
    owner.animal->_AIFSMControl = nullptr;
    owner._flee = false;
  }
  void OnStay() override {
    if (owner._IsMove()) return;
    const Ref<AnimalToAttack> enemy = owner.animal->_AIFSMControl;
    if (!enemy || Away(*enemy) > Row().rangeAtt) return Wish(AnimalFSMType::_idle);
    if (Row().isAttack != 1) return owner.Play("idle");
    owner.Init_Rotate(enemy->Where().Position());
    if ((pause_ -= Passed()) > 0) return;
    owner.Play("attack");
    if ((swing_ += Passed()) < Swing()) return;
    swing_ = 0;
    pause_ = Row().counterCD + Swing();
    if (enemy->IsInjured(Row().attack, owner.animal.get())) Wish(AnimalFSMType::_idle);
  }

private:
  float swing_ = 0, pause_ = 0;
};

// At a villager who has come too near; after one bite it runs.
class ActiveAttack : public AnimalState {
public:
  using AnimalState::AnimalState;
  void OnEnter() override {
    owner.StopMove();
    swing_ = chase_ = 0;
    isAttck = false;
    owner.SetSpeed(Row().FleeSp, 1.3f);
  }
  void OnExit() override {
    owner._Attack_AI = nullptr;
    owner._flee = true;
  }
  void OnStay() override {
    const Ref<AnimalToAttack> prey = owner._Attack_AI;
    if (!prey || (swing_ <= 0 && prey->IsNotAttack()) || Away(*prey) > Row().detAtt) return Wish(AnimalFSMType::_flee);
    const vec3 at = prey->Where().Position();
    if (!isAttck && Away(*prey) > Row().rangeAtt) {
      if ((chase_ -= Passed()) > 0 && owner._IsMove()) return;
      chase_ = 0.3f;
      return owner.SpMove(at, {}, Row().rangeAtt * 0.8f);
    }
    if (!std::exchange(isAttck, true)) owner.StopMove();
    owner.Init_Rotate(at);
    owner.Play("attack");
    if ((swing_ += Passed()) < Swing()) return;
    AIMgr::Ins().calm.Set(Row().ID, owner.InWorld().clock.Now() + Row().attackCD);
    Wish(AnimalFSMType::_flee);
    prey->IsInjured(Row().attack, owner.animal.get());
  }

private:
  float swing_ = 0, chase_ = 0;
  bool isAttck = false;
};

class AnimalFleeState : public AnimalState {
public:
  using AnimalState::AnimalState;
  void OnEnter() override {
    owner.SetSpeed(owner._flee ? Row().FleeSp : Row().InjuredSp, owner._flee ? 1.3f : 1.2f);
    Run();
  }
  void OnStay() override {
    if (!owner._IsMove()) Run();
  }

private:
  void Run() {
    owner.RandomRangeMove([this] { Wish(AnimalFSMType::_idle); });
  }
};

} // namespace

void AnimalMove::OnCreate() {
  animal = Get<Animal>();
  m_Agent = Get<Agent>();
  clips_ = GetBelow<ClipPlayer>();
  if (clips_) clips_->Of("idle").SetTime(lookRandom.Float(0, 3));
}

void AnimalMove::OnStart() {
  machine.AddState<AnimalIdleState>(AnimalFSMType::_idle, *this);
  machine.AddState<AnimalAttackState>(AnimalFSMType::_attack, *this);
  machine.AddState<ActiveAttack>(AnimalFSMType::_ActiveAttack, *this);
  machine.AddState<AnimalFleeState>(AnimalFSMType::_flee, *this);
  machine.Begin(AnimalFSMType::_idle);
}

// ---- getting about ----

void AnimalMove::SetSpeed(float speed, float clipSpeed) {
  m_Agent->speed = speed;
  clipSpeed_ = clipSpeed;
}
void AnimalMove::Init_Rotate(vec3 target) { Where().LookAtLevel(target); }

void AnimalMove::RandomRangeMove(std::function<void()> mComplete) {
  const auto [found, at] = AIMgr::CheckNavPoint(GMWall::Ins().Get_Animal_pos());
  const ModelControlManager& land = ModelControlManager::Current();
  const vec3 from = Where().Position(), to = at;
  const auto outside = [&](float part) { return land.IsWallInside(Lerp(from, to, part)); }; // not through the village
  if (found && land.IsAllWallInside(to) && (!outside(0) || (outside(0.25f) && outside(0.5f) && outside(0.75f))) &&
      Use<Navigation>().CanReach(from, to))
    SpMove(at, std::move(mComplete), 0.5f);
  else if (mComplete) mComplete();
}

void AnimalMove::SpMove(vec3 _moveTarget, std::function<void()> mComplete, float _Distance) {
  this->_moveTarget = _moveTarget;
  m_Distance = std::max(_Distance, 0.5f);
  still_ = 0;
  if (glm::distance(Where().Position(), _moveTarget) > _Distance && m_Agent->SetDestination(_moveTarget)) {
    MoveComplete = std::move(mComplete);
    moves_ = true;
  } else if (mComplete) {
    mComplete();
  }
}

void AnimalMove::StopMove() {
  moves_ = false;
  MoveComplete = nullptr;
  m_Agent->ClearPath();
}

void AnimalMove::OnFrame() {
  if (!moves_) return;
  const bool runs = m_Agent->speed > 1.5f;
  const float pace = glm::length(m_Agent->Velocity());
  still_ = pace > 0.1f ? 0 : still_ + InWorld().clock.Delta();
  if (still_ < 0.3f) Play(runs ? "run" : "walk");
  if (glm::distance(Where().Position(), _moveTarget) > m_Distance && still_ < 2) return;
  const auto then = std::exchange(MoveComplete, nullptr);
  StopMove();
  Play("idle");
  if (then) then();
}

// ---- looks ----

void AnimalMove::Play(const char* clip, const char* otherwise) {
  if (!clips_) return;
  if (!clips_->Has(clip)) clip = otherwise;
  clips_->Of(clip).speed = moves_ ? clipSpeed_ : 1;
  clips_->CrossFade(clip, 0.15f);
}
bool AnimalMove::Bites() const { return clips_ && clips_->Playing("attack"); }
float AnimalMove::BiteLength() { return clips_ ? clips_->Of("attack").Length() : 1; }

} // namespace Orbek
