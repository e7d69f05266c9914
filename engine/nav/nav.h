// Where one can walk, and who walks there. The ground is flat: heights are ignored and answered as 0.
#pragma once
#include "engine/core/world.h"
#include "engine/nav/path_finder.h"

namespace ember {

class Agent;
class Obstacle;

// A way along the ground. Keep one and hand it in again: its memory is used anew.
struct Way {
  enum class Kind { None, Partial, Complete }; // partial: to the nearest point that can be reached
  Kind kind = Kind::None;
  std::vector<vec2> corners; // (x, z), from the start to the end
};

class Navigation : public System {
public:
  static constexpr Step Steps[] = {Step::Agents};
  void OnStep(Step) override;

  // The land inside a rectangle, in cells of 0.25. Set it again whenever the island grows or moves.
  void SetGround(Area area, const std::function<bool(vec2)>& isLand);

  bool IsWalkable(vec3 point) const { return raster_.IsFree(ToMap(point)); }
  // The nearest walkable point within this distance.
  std::optional<vec3> Nearest(vec3 point, float within) const;
  // Whether a path would be complete. Takes microseconds, however far it is.
  bool CanReach(vec3 from, vec3 to) const;
  Way::Kind FindPath(vec3 from, vec3 to, Way& path);
  // What `question` would answer if this lay on the ground, too.
  bool Supposing(const RoundBox& obstacle, const std::function<bool()>& question);

  const Raster& Cells() const { return raster_; }

private:
  friend class Agent;
  friend class Obstacle;
  struct Opening { // a place that has become free
    vec2 center;
    float radius;
  };
  std::optional<vec2> Start(vec2 from) const;
  int FindPath(vec2 from, vec2 to, Way& path);
  void Stamp(Obstacle& obstacle, const std::optional<RoundBox>& now);
  void FollowObstacles();
  void Plan(Agent& agent);
  void CheckPaths();
  void KeepApart(float seconds);

  Raster raster_;
  PathFinder finder_;
  std::vector<Obstacle*> obstacles_;
  std::vector<Agent*> agents_;      // by x
  std::vector<Ref<Agent>> waiting_; // for a path
  std::vector<Opening> openings_;
  uint32_t checked_ = 0; // the raster's version that all paths are known to suit
  int effort_ = 0;       // cells searched in this frame
};

enum class ObstacleShape { Box, Disc };
NAMES(ObstacleShape, Box, Disc)

// Blocks the ground below its object while it is active, and follows the object's position, rotation and scale.
// While the object grows or shrinks, what was blocked stays so; its new size counts once it has come to rest.
class Obstacle : public Component {
public:
  ObstacleShape shape = ObstacleShape::Box;
  vec3 center{0}, size{1}; // a disc's diameter is size.x
  FIELDS(shape, center, size)

  // Walkers keep this far away from it.
  static constexpr float Clearance = 0.2f;

  void OnEnable() override;
  void OnDisable() override;

private:
  friend class Navigation;
  std::optional<RoundBox> Below() const;
  std::optional<RoundBox> stamped_;
  bool Changed();
  vec3 scale_{1};
  struct Seen {
    uint32_t transform = 0;
    vec3 center{0}, size{0};
    bool operator==(const Seen&) const = default;
  } seen_;
  bool growing_ = false;
};

// Walks. Whether it has arrived is for others to judge: it only comes as near as it can.
class Agent : public Component {
public:
  float speed = 3.5f, acceleration = 20, stoppingDistance = 0.1f;
  float radius = 0.25f; // how much room it wants from others
  int priority = 50;    // lower numbers go first; the others make way
  bool turns = true;    // looks where it walks
  FIELDS(speed, acceleration, stoppingDistance, radius, priority, turns)

  // False, and nothing changes, when it is switched off, stands off the ground, or the goal lies too far from it.
  bool SetDestination(vec3 goal);
  vec3 Destination() const { return goal_; }
  void ClearPath();
  bool HasPath() const { return hasPath_; }
  // It waits for its path: when many ask at once, some are served in the next frames.
  bool PathPending() const { return pending_; }
  // Complete when the path leads all the way.
  Way::Kind PathKind() const { return hasPath_ ? path_.kind : Way::Kind::None; }
  // What it walks towards now; its own position when it has no path.
  vec3 NextCorner() const;
  vec3 Velocity() const { return {velocity_.x, 0, velocity_.y}; }
  // On the walkable ground or close to it.
  bool OnGround() const;
  // Puts it down somewhere else and drops its path. False, and nothing happens, when nothing walkable is close.
  bool Warp(vec3 point);
  // Shoves it along the ground; it keeps its path.
  void Shift(vec3 way);

  void OnEnable() override;
  void OnDisable() override;

private:
  friend class Navigation;
  void Choose(float seconds);
  void Step(float seconds);
  void Slide(vec2 way);

  Way path_;
  size_t next_ = 0; // the corner it walks to
  vec3 goal_{0};
  vec2 at_{0}, heading_{0}, step_{0}, push_{0}, velocity_{0}; // as of this frame
  float pace_ = 0;
  bool hasPath_ = false, pending_ = false;
  bool groundless_ = false; // and the log has been told
  bool strayed_ = false;    // from the straight line to the next corner
};

} // namespace ember
