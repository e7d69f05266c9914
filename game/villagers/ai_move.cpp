#include "game/villagers/ai_move.h"
#include "game/state/adv_buff.h"
#include "game/villagers/walker.h"

namespace Orbek {
COMPONENT(AIMove)

namespace {
constexpr float Beside = 2;                // how far from a goal that can't be stood on
constexpr float LastSteps = 2.5f;          // walked straight ahead where no path leads
constexpr float Straight = 1.2f;           // speed there
constexpr float TurnRate = 9;              // a second
constexpr float Jostled = 1.2f;            // near enough, when others stand in the way
constexpr int MostTries = 4;               // to find a way
constexpr float Patience = 1, Despair = 8; // seconds without getting on
} // namespace

void AIMove::OnCreate() {
  walker_ = Get<IWalker>();
  m_Agent = Get<Agent>();
  m_Agent->SetEnabled(false);
}

std::pair<bool, vec3> AIMove::CheckNavPoint(vec3 center) {
  const auto found = Use<Navigation>().Nearest(center, Beside);
  return {bool(found), found.value_or(center)};
}

void AIMove::Redirect(vec3 way, bool along) {
  MoveData& walk = walker_->_MoveData;
  if (along) Where().SetPosition(Where().Position() + way);
  if (!walk._IsMove) return;
  walk.move_pos += way;
  if (walk.rotate_pos != vec3(0)) walk.rotate_pos += way;
  if (!isSpecial) OnMove(m_Agent->speed, walk.move_pos);
}

bool AIMove::IsCanArrived(vec3 target) {
  if (!m_Agent->OnGround())
    if (const auto [found, at] = CheckNavPoint(Where().Position()); found) m_Agent->Warp(at);
  return Use<Navigation>().IsWalkable(target) && Use<Navigation>().CanReach(Where().Position(), target);
}

// The nearest place to the goal that he can get to. What is nearest at all may lie behind a wall.
std::optional<vec3> AIMove::StandBeside(vec3 target) const {
  const Navigation& ground = Use<Navigation>();
  const vec3 here = Where().Position();
  if (const auto nearest = ground.Nearest(target, Beside); nearest && ground.CanReach(here, *nearest)) return nearest;
  std::optional<vec3> best;
  for (float away = 0.5f; away <= Beside && !best; away += 0.5f)
    for (int i = 0; i < 12; ++i) {
      const float angle = float(i) * glm::two_pi<float>() / 12;
      const vec3 point = target + vec3(std::sin(angle), 0, std::cos(angle)) * away;
      if (!ground.IsWalkable(point) || !ground.CanReach(here, point)) continue;
      if (!best || glm::distance(point, here) < glm::distance(*best, here)) best = point;
    }
  return best;
}

void AIMove::OnMove(float _SP, vec3 vTarget) {
  isSpecial = false;
  facing_.reset();
  still_ = 0;
  m_Agent->SetEnabled(true);
  m_Agent->speed = _SP;
  MoveData& walk = walker_->_MoveData;
  if (!IsCanArrived(vTarget))
    if (const auto beside = StandBeside(vTarget)) walk.move_pos = vTarget = *beside;
  if (m_Agent->SetDestination(vTarget)) return;
  if (glm::distance(Where().Position(), vTarget) <= LastSteps) isSpecial = true;
}

void AIMove::StopMove() {
  m_Agent->SetEnabled(false);
  walker_->_MoveData._IsMove = false;
  isSpecial = false;
}

void AIMove::Init_Rotate(vec3 target) { facing_ = target; }

void AIMove::OnFrame() {
  MoveData& walk = walker_->_MoveData;
  m_Agent->priority = walk._IsMove ? 95 : 18;
  if (!walker_->MayWalk()) return;
  if (!walk._IsMove) {
    if (!facing_) return;
    const vec3 way = (*facing_ - Where().Position()) * vec3(1, 0, 1);
    if (glm::length(way) < 0.01f) return facing_.reset();
    const quat wanted = LookRotation(way), now = Where().Rotation();
    if (std::abs(glm::dot(now, wanted)) > 0.99995f) facing_.reset();
    else Where().SetRotation(Slerp(now, wanted, std::min(1.f, TurnRate * InWorld().clock.Delta())));
    return;
  }
  if (isSpecial) return SpMove(walk.move_pos);
  if (walk.ISarrive(Where().Position())) return Arrive();
  Watch();
}

void AIMove::Arrive() {
  m_Agent->SetEnabled(false);
  isSpecial = false;
  MoveData& walk = walker_->_MoveData;
  if (walk.rotate_pos != vec3(0)) facing_ = walk.rotate_pos;
  walker_->Play(AAnimeType::_idle);
  tries_ = 0;
  walk.Finish();
}

// Nobody walks on the spot: he waits for the way to clear, finds another, and at last makes do with where he is.
void AIMove::Watch() {
  const float seconds = InWorld().clock.Delta();
  const vec3 here = Where().Position();
  if (glm::distance(here, seenAt_) > 0.25f * m_Agent->speed * seconds) still_ = std::max(0.f, still_ - seconds);
  else still_ += seconds;
  seenAt_ = here;
  MoveData& walk = walker_->_MoveData;
  if (still_ < 0.2f) return walker_->PlayGait();
  walker_->Play(AAnimeType::_idle);
  if (still_ > 0.4f && walk.GetDistance(here) < Jostled) return Arrive();
  if (still_ < Patience) return;
  if (still_ <= Despair && m_Agent->HasPath()) return;
  if (++tries_ > MostTries || walk.GetDistance(here) <= LastSteps) isSpecial = true; // through whatever it is
  else OnMove(m_Agent->speed, walk.move_pos);
}

void AIMove::SpMove(vec3 target) {
  m_Agent->SetEnabled(false);
  const vec3 here = Where().Position();
  const vec3 way = vec3(target.x, here.y, target.z) - here;
  const float left = glm::length(way),
              step = InWorld().clock.Delta() * Straight * AdvBuff::GetAdBuff(AdvAllType::Move_SP);
  if (left <= 0.1f) return Arrive();
  walker_->PlayGait();
  Where().SetPosition(here + way * std::min(1.f, step / left));
  Where().SetRotation(Slerp(Where().Rotation(), LookRotation(way), std::min(1.f, TurnRate * InWorld().clock.Delta())));
}

} // namespace Orbek
