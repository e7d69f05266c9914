// Moves an object straight from point to point, without looking at the ground: at a speed, or so that the whole way
// takes a given time. Callers hold the SimpleMoveBase beside it, which calls back when the last point is reached.
#pragma once
#include "engine/core/object.h"
#include "game/tables/orbek.h"
#include <deque>

namespace Orbek {

class SimpleNavigate : public Component {
public:
  float MoveSpeed = 1;
  bool EnableRotation = true;
  Maybe<SceneObject> RotateTarget; // what looks ahead; none: the object itself
  float RotationSpeed = 0.5f;
  float StopDistanc = 0.1f; // near enough to a point
  FIELDS(MoveSpeed, EnableRotation, RotateTarget, RotationSpeed, StopDistanc)

  // `time` 0 or more: the whole way takes so long. False, and nothing moves, without points.
  bool Move(std::vector<vec3> points, float time = -1);
  void Stop(); // forgets the way
  void Hold(bool hold) { moving_ = !hold && !points_.empty(); }
  bool IsArrived() const { return arrived_; } // until the next move
  bool Moving() const { return moving_; }

  void OnFrame() override;

private:
  std::vector<vec3> points_;
  size_t next_ = 0;
  float speed_ = 0;
  bool moving_ = false, arrived_ = false;
};

class SimpleMoveBase : public Component {
public:
  using Action = std::function<void()>;
  virtual void Init() { simpleNavigate = Get<SimpleNavigate>(); }
  // Actions are called one a frame, in their order, once a way has been walked to its end. They outlast a new command
  // and a stop.
  void MoveToTarget(vec3 target, Action action = {}) { Go({target}, -1, std::move(action)); }
  void MoveToTarget(std::vector<vec3> points, Action action = {}) { Go(std::move(points), -1, std::move(action)); }
  void MoveToTargetByTime(vec3 target, float time, Action action = {}) { Go({target}, time, std::move(action)); }
  void MoveToTargetByTime(std::vector<vec3> points, float time, Action action = {}) {
    Go(std::move(points), time, std::move(action));
  }
  void SetMoveSpeed(float speed) { simpleNavigate->MoveSpeed = speed; }
  void SetRotateSpeed(float speed) { simpleNavigate->RotationSpeed = speed; }
  void Pause();
  void Resume();
  void Stop() { simpleNavigate->Stop(); }
  void ClearAction() { arrivedActionList.clear(); }

  void OnCreate() override { Init(); }
  void OnFrame() override;

protected:
  Ref<SimpleNavigate> simpleNavigate; // on the same object

private:
  void Go(std::vector<vec3> points, float time, Action action);
  std::deque<Action> arrivedActionList;
  bool paused_ = false;
};

} // namespace Orbek
