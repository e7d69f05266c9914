#include "engine/core/log.h"
#include "engine/nav/nav.h"

namespace ember {

COMPONENT(Agent)

namespace {
constexpr float GoalDistance = 2; // a goal farther than this from any walkable ground is refused
constexpr float WayOut = 3;       // how far one caught inside an obstacle looks for the ground
constexpr float EscapeSpeed = 3;
constexpr float TurnRate = 10;        // of the way left, in a second
constexpr float Foresight = 3;        // how early one steps aside, in shoulder widths of both
constexpr float Firmness = 8;         // how fast two who overlap part
constexpr float MostHindrance = 0.6f; // however thick the crowd, some of each step remains: nobody is ever stuck
vec2 RightOf(vec2 way) { return {way.y, -way.x}; }
} // namespace

void Agent::OnEnable() { Use<Navigation>().agents_.push_back(this); }
void Agent::OnDisable() {
  ClearPath();
  std::erase(Use<Navigation>().agents_, this);
}

bool Agent::OnGround() const { return Use<Navigation>().Start(ToMap(Where().Position())).has_value(); }

bool Agent::SetDestination(vec3 goal) {
  auto& navigation = Use<Navigation>();
  if (!Running() || !OnGround() || !navigation.Nearest(goal, GoalDistance)) return false;
  if ((hasPath_ || pending_) && ToMap(goal) == ToMap(goal_)) return true;
  goal_ = goal;
  if (!pending_) navigation.Plan(*this);
  return true;
}

void Agent::ClearPath() {
  hasPath_ = pending_ = false;
  pace_ = 0;
  velocity_ = vec2(0);
}

vec3 Agent::NextCorner() const {
  return hasPath_ && next_ < path_.corners.size() ? FromMap(path_.corners[next_]) : Where().Position();
}

bool Agent::Warp(vec3 point) {
  const auto ground = Use<Navigation>().Start(ToMap(point));
  if (!ground) return false;
  ClearPath();
  Where().SetPosition(FromMap(*ground));
  return true;
}

void Agent::Shift(vec3 way) {
  at_ = ToMap(Where().Position());
  step_ = vec2(0);
  Slide(ToMap(way));
}

// Decides where to go in this frame, as if it were alone.
void Agent::Choose(float seconds) {
  auto& navigation = Use<Navigation>();
  const Raster& ground = navigation.raster_;
  at_ = ToMap(Where().Position());
  step_ = heading_ = push_ = vec2(0);
  if (ground.Empty() && !std::exchange(groundless_, true))
    LogError(Object().Path() + ": an Agent needs ground to walk on, and the scene has set none");
  if (!ground.IsFree(at_)) {
    strayed_ = true;
    if (const auto out = ground.Nearest(at_, WayOut)) {
      const vec2 way = *out - at_;
      step_ = way * std::min(1.f, std::max(speed, EscapeSpeed) * seconds / glm::length(way));
    }
    return;
  }
  if (!hasPath_) {
    pace_ = 0;
    return;
  }
  const auto& corners = path_.corners;
  if (strayed_ && !pending_ && !ground.Sees(at_, corners[next_])) {
    navigation.Plan(*this);
    if (!hasPath_) return;
  }
  strayed_ = false;
  if (next_ + 1 < corners.size() && ground.Sees(at_, corners[next_ + 1])) ++next_;

  const float toEnd = glm::distance(at_, corners.back());
  // It comes a little nearer than it must, so that whoever compares distances sees it arrive.
  const float left = toEnd - stoppingDistance * 0.8f;
  if (next_ + 1 == corners.size() && left <= 0.001f) {
    pace_ = 0;
    if (path_.kind == Way::Kind::Complete) hasPath_ = false; // else it waits for a way to open
    return;
  }
  pace_ = std::min(speed, pace_ + acceleration * seconds);
  float length = pace_ * seconds;
  if (next_ + 1 == corners.size()) length = std::min({length, left, std::sqrt(2 * acceleration * left) * seconds});
  vec2 to = at_;
  while (length > 0) {
    const vec2 way = corners[next_] - to;
    const float distance = glm::length(way);
    if (distance > length) {
      to += way * (length / distance);
      break;
    }
    to = corners[next_];
    length -= distance;
    if (next_ + 1 == corners.size()) break;
    ++next_;
  }
  step_ = to - at_;
  if (const float size = glm::length(step_); size > 0) heading_ = step_ / size;
}

// Those who overlap push each other apart; those who meet step aside.
void Navigation::KeepApart(float seconds) {
  float widest = 0;
  for (size_t i = 0; i < agents_.size(); ++i) { // nearly sorted from the last frame
    Agent* agent = agents_[i];
    widest = std::max(widest, agent->radius);
    size_t place = i;
    for (; place > 0 && agents_[place - 1]->at_.x > agent->at_.x; --place) agents_[place] = agents_[place - 1];
    agents_[place] = agent;
  }
  const float parting = std::min(1.f, Firmness * seconds);
  for (size_t i = 0; i < agents_.size(); ++i) {
    Agent& a = *agents_[i];
    for (size_t j = i + 1; j < agents_.size() && agents_[j]->at_.x - a.at_.x < Foresight * (a.radius + widest); ++j) {
      Agent& b = *agents_[j];
      const float room = a.radius + b.radius;
      vec2 way = b.at_ - a.at_;
      if (std::abs(way.y) >= Foresight * room) continue;
      float distance = glm::length(way);
      if (distance >= Foresight * room) continue;
      if (distance < 1e-4f) { // on one spot: any way apart will do, but not the same for all
        const float angle = float(i + j);
        way = vec2(std::cos(angle), std::sin(angle)) * 1e-4f;
        distance = 1e-4f;
      }
      way /= distance;
      const float shareOfA = a.priority == b.priority ? 0.5f : a.priority > b.priority ? 1.f : 0.f;
      if (distance < room) {
        const vec2 apart = way * ((room - distance) * parting);
        a.push_ -= apart * shareOfA;
        b.push_ += apart * (1 - shareOfA);
      }
      // Both keep to their right, so they never dodge to the same side.
      const float nearness = 1 - distance / (Foresight * room);
      const auto stepAside = [&](Agent& one, const Agent& other, vec2 towards, float share) {
        if (glm::dot(one.heading_, towards) < 0.5f || glm::dot(one.heading_, other.heading_) > 0.5f) return;
        one.push_ += RightOf(one.heading_) * (one.pace_ * seconds * nearness * share);
      };
      stepAside(a, b, way, shareOfA);
      stepAside(b, a, -way, 1 - shareOfA);
    }
  }
}

void Agent::Step(float seconds) {
  if (push_ != vec2(0)) {
    strayed_ = true;
    const float back = -glm::dot(push_, heading_), most = glm::length(step_) * MostHindrance;
    if (back > most && heading_ != vec2(0)) push_ += heading_ * (back - most);
  }
  const vec2 before = at_;
  if (step_ + push_ != vec2(0)) Slide(step_ + push_);
  velocity_ = (at_ - before) / seconds;
  if (!turns || heading_ == vec2(0)) return;
  const quat now = Where().Rotation(), wanted = LookRotation(FromMap(heading_));
  if (std::abs(glm::dot(now, wanted)) < 0.99999f) Where().SetRotation(Slerp(now, wanted, TurnRate * seconds));
}

// Goes there if it can; else as if nobody pushed, or along what is in the way.
void Agent::Slide(vec2 way) {
  const Raster& ground = Use<Navigation>().raster_;
  const bool caught = !ground.IsFree(at_); // then any way out is good
  for (const vec2 part : {way, step_, vec2(way.x, 0), vec2(0, way.y)}) {
    if (part == vec2(0)) continue;
    if (!caught && !ground.Sees(at_, at_ + part)) {
      strayed_ = true;
      continue;
    }
    at_ += part;
    Where().SetPosition(FromMap(at_));
    return;
  }
}

} // namespace ember
