/*
 * Walks an object along a list of points and then calls back. SimpleMoveBase hands the way to
 * SimpleNavigate::Move and queues the action; SimpleNavigate advances each frame and raises
 * arrived_ at the last point. SimpleMoveBase polls that flag and runs one queued action a frame.
 */
#include "game/spare/simple_navigate.h"
#include "engine/core/log.h"
#include "engine/core/world.h"

namespace Orbek {
COMPONENT(SimpleNavigate)
COMPONENT(SimpleMoveBase)

bool SimpleNavigate::Move(std::vector<vec3> points, float time) {
  // Checked before anything changes, so a refused call leaves a way in progress as it was.
  if (points.empty()) return LogError("请先设置路径点！"), false;
  points_ = std::move(points);
  next_ = 0;
  arrived_ = false;
  moving_ = true;
  speed_ = -1; // that of MoveSpeed, which may change on the way
  if (time < 0) return true;
  float length = 0;
  vec3 from = Where().Position();
  for (const vec3 point : points_) length += glm::distance(from, point), from = point;
  // 6 units in 3 seconds give a speed of 2. The lower bound avoids dividing by a time of 0.
  speed_ = length / std::max(time, 0.01f);
  return true;
}

// Leaves arrived_ alone, so a way broken off doesn't count as walked. With no points left,
// Hold(false) can't set it moving again.
void SimpleNavigate::Stop() {
  moving_ = false;
  points_.clear();
  next_ = 0;
}

void SimpleNavigate::OnFrame() {
  if (!moving_) return;
  const float seconds = InWorld().clock.Delta();
  const vec3 before = Where().Position(), point = points_[next_], way = point - before;
  const float left = glm::length(way), step = (speed_ < 0 ? MoveSpeed : speed_) * seconds;
  // Landing on the point instead of overshooting it also covers a distance of 0, by which the
  // other branch would divide.
  const vec3 now = left <= step ? point : before + way * (step / left);
  Where().SetPosition(now);
  if (EnableRotation && glm::distance(point, now) > 1e-5f) {
    Transform& looks = RotateTarget ? RotateTarget->transform : Where();
    const vec3 ahead = glm::mix(looks.Forward(), point - now, std::clamp(seconds * RotationSpeed, 0.f, 1.f));
    if (glm::length(ahead) > 1e-5f) looks.SetForward(ahead);
  }
  // `left` is from before this step: with 0.5 left and a step of 1 the object lands now, but turns
  // to the next point a frame later.
  if (left >= StopDistanc) return;
  if (++next_ < points_.size()) return;
  Stop();
  arrived_ = true;
}

void SimpleMoveBase::Go(std::vector<vec3> points, float time, Action action) {
  if (!simpleNavigate->Move(std::move(points), time)) return;
  if (action) arrivedActionList.push_back(std::move(action));
}
void SimpleMoveBase::Pause() {
  paused_ = true;
  simpleNavigate->Hold(true);
}
void SimpleMoveBase::Resume() {
  if (std::exchange(paused_, false)) simpleNavigate->Hold(false);
}

void SimpleMoveBase::OnFrame() {
  if (arrivedActionList.empty() || !simpleNavigate || !simpleNavigate->IsArrived()) return;
  // Taken off the queue before the call, so the action may clear the list or start a new way. A
  // new way lowers IsArrived, and the remaining actions wait for its end.
  const Action next = std::move(arrivedActionList.front());
  arrivedActionList.pop_front();
  next();
}

} // namespace Orbek
