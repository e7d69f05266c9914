// Where one can walk, and who walks there. The ground is flat: heights are ignored and answered as 0.
#pragma once
#include "engine/core/world.h"
#include "engine/nav/path_finder.h"

namespace ember {

class Agent;
class Obstacle;

// A way along the ground. Keep one and hand it in again: its memory is used anew.
struct Path {
  enum class Kind { None, Partial, Complete }; // partial: to the nearest point that can be reached
  Kind kind = Kind::None;
  std::vector<vec2> corners; // from the start to the end
  float Length() const;
};

class Navigation : public System {
public:
  static constexpr Step Steps[] = {Step::Agents};
  void OnStep(Step) override;

  // The land inside a rectangle, sampled in cells of 0.25. It may be set again whenever the island grows or moves.
  void SetGround(Area area, const std::function<bool(vec2)>& isLand);

  bool IsWalkable(vec3 point) const { return raster_.IsFree(raster_.CellAt({point.x, point.z})); }
  // The nearest walkable point within this distance.
  std::optional<vec3> Nearest(vec3 point, float within) const;
  // Whether a path would be complete. Takes microseconds, however far it is.
  bool CanReach(vec3 from, vec3 to) const;
  Path::Kind FindPath(vec3 from, vec3 to, Path& path);

  const Raster& Cells() const { return raster_; }

private:
  friend class Agent;
  friend class Obstacle;
  struct Opening { // a place that became free in this frame
    vec2 center;
    float radius;
  };
  bool Place(const Agent& agent, vec2& point) const;
  void Stamp(Obstacle& obstacle);
  void Unstamp(Obstacle& obstacle);
  void FollowObstacles();
  void Plan(Agent& agent);
  void PlanWaiting();
  void Replan();
  void Walk(float seconds);
  void KeepApart(float seconds);

  Raster raster_;
  PathFinder finder_;
  std::vector<Obstacle*> obstacles_;
  std::vector<Agent*> agents_;
  std::vector<Ref<Agent>> waiting_;
  std::vector<Opening> openings_;
  uint32_t checked_ = 0; // the raster's version that all paths are known to suit
  int effort_ = 0;       // cells searched in this frame
};

// Blocks the ground below its object while it is active, and follows the object's position, rotation and scale.
// An object that pops in is blocked at its full size: a scale counts once it has come to rest.
class Obstacle : public Component {
public:
  enum class Shape { Box, Disc };
  Shape shape = Shape::Box;
  vec3 center{0}, size{1}; // a disc's diameter is size.x
  FIELDS(shape, center, size)

  void OnEnable() override;
  void OnDisable() override;

private:
  friend class Navigation;
  Footprint FootprintNow(vec3 scale) const;
  Footprint stamped_;
  vec3 seenScale_{1}, restingScale_{1};
  uint32_t seenVersion_ = 0;
  int place_ = -1;
};
NAMES(Obstacle::Shape, Box, Disc)

// Walks. Whether it has arrived is for others to judge: it only comes as near as it can.
class Agent : public Component {
public:
  float speed = 3.5f, acceleration = 20, stoppingDistance = 0.1f;
  float radius = 0.25f; // how much room it wants from others
  int priority = 50;    // lower numbers go first; the others make way
  bool turns = true;    // looks where it walks
  FIELDS(speed, acceleration, stoppingDistance, radius, priority, turns)

  // False when it is switched off, stands off the walkable ground, or nothing walkable lies near the goal's direction.
  bool SetDestination(vec3 goal);
  vec3 Destination() const;
  void SetStopped(bool stopped) { stopped_ = stopped; } // keeps its path
  bool Stopped() const { return stopped_; }
  void ClearPath();
  bool HasPath() const { return hasPath_; }
  // Waits for its path: when many ask at once, some are served in the next frames.
  bool PathPending() const { return pending_; }
  // Complete when the path leads all the way.
  Path::Kind PathKind() const { return path_.kind; }
  // What it walks towards now; its own position when it has no path.
  vec3 NextCorner() const;
  vec3 Velocity() const { return {velocity_.x, 0, velocity_.y}; }
  // On the walkable ground, or within half a unit of it.
  bool OnGround() const;
  // Puts it down somewhere else and drops its path. False, and nothing happens, when no walkable point is near.
  bool Warp(vec3 point);
  // Shoves it aside along the ground; it keeps its path.
  void Shift(vec3 way);

  void OnEnable() override;
  void OnDisable() override;

private:
  friend class Navigation;
  void MoveTo(vec2 point);

  Path path_;
  size_t next_ = 0; // the corner it walks to
  vec2 goal_{0}, position_{0}, velocity_{0}, push_{0};
  bool hasPath_ = false, pending_ = false, stopped_ = false;
  int place_ = -1;
};

} // namespace ember
