/*
 * Keeps the walkable raster in line with the obstacles and leads the agents across it. In each
 * step obstacles are stamped first, then waiting agents get their paths, and existing paths are
 * checked if the raster has changed; only then do agents choose their steps, get pushed apart and
 * move. Path searches share a budget of cells for each frame, and agents beyond it queue in
 * `waiting_`. Places that became free gather in `openings_` until the next check has used them.
 */
#include "engine/nav/nav.h"

namespace ember {

COMPONENT(Obstacle)

namespace {
constexpr float Close = 0.5f;      // one who stands this near to the ground stands on it
constexpr float Touching = 0.15f;  // a goal this near to the ground can be reached
constexpr float Anywhere = 1e6f;   // farther than any island is wide
constexpr int MostEffort = 20'000; // cells a frame, about a millisecond; who asks later waits a frame
} // namespace

void Navigation::SetGround(Area area, const std::function<bool(vec2)>& isLand) {
  raster_.Reset(area, isLand);
  for (Obstacle* obstacle : obstacles_)
    if (obstacle->stamped_) raster_.Block(*obstacle->stamped_);
  // So large a radius makes `shorter` true in CheckPaths, so agents with a path plan again on the
  // new ground.
  openings_.push_back({area.Center(), Anywhere});
}

std::optional<vec3> Navigation::Nearest(vec3 point, float within) const {
  const auto found = raster_.Nearest(ToMap(point), within);
  return found ? std::optional(FromMap(*found)) : std::nullopt;
}

// Where somebody who stands here begins to walk.
std::optional<vec2> Navigation::Start(vec2 from) const { return raster_.Nearest(from, Close); }

bool Navigation::CanReach(vec3 from, vec3 to) const {
  const auto start = Start(ToMap(from));
  // Only looks for a point near the goal in the start's own region; no path is searched.
  return start && raster_.Nearest(ToMap(to), Touching, raster_.Region(raster_.CellAt(*start)));
}

Way::Kind Navigation::FindPath(vec3 from, vec3 to, Way& path) {
  FindPath(ToMap(from), ToMap(to), path);
  return path.kind;
}
int Navigation::FindPath(vec2 from, vec2 to, Way& path) {
  path.kind = Way::Kind::None;
  path.corners.clear();
  const auto start = Start(from);
  if (!start) return 0;
  const int region = raster_.Region(raster_.CellAt(*start));
  auto end = raster_.Nearest(to, Touching, region);
  path.kind = end ? Way::Kind::Complete : Way::Kind::Partial;
  // Nothing in reach touches the goal, so the path ends at the point of the start's region that is
  // nearest to it.
  if (!end) end = raster_.Nearest(to, Anywhere, region);
  path.corners.push_back(from);
  if (*start != from) path.corners.push_back(*start);
  return finder_.Find(raster_, *start, *end, path.corners);
}

bool Navigation::Supposing(const RoundBox& obstacle, const std::function<bool()>& question) {
  raster_.Block(obstacle);
  const bool answer = question();
  raster_.Unblock(obstacle);
  return answer;
}

void Navigation::OnStep(Step) {
  const float seconds = World::Get().clock.Delta();
  effort_ = 0;
  FollowObstacles();
  // The list is taken out first, because Plan may put agents back into `waiting_`. ClearPath
  // resets `pending_`, so an agent that gave up meanwhile is passed over.
  for (auto& agent : std::exchange(waiting_, {}))
    if (agent && agent->pending_) Plan(*agent);
  if (checked_ != raster_.Version()) CheckPaths();
  openings_.clear();
  // With the clock standing still, paths are still planned but nobody moves; Agent::Step divides
  // by `seconds`.
  if (seconds <= 0) return;
  // Separate loops, so that KeepApart compares positions and headings of the same moment, before
  // anyone has moved.
  for (Agent* agent : agents_) agent->Choose(seconds);
  KeepApart(seconds);
  for (Agent* agent : agents_) agent->Step(seconds);
}

void Navigation::Plan(Agent& agent) {
  // Checked before the search, so one search may overshoot: at 19,000 cells another 5,000 are
  // still searched, and the next agent waits. Meanwhile it keeps its old path.
  agent.pending_ = effort_ > MostEffort;
  if (agent.pending_) return waiting_.push_back(&agent);
  effort_ += FindPath(ToMap(agent.Where().Position()), ToMap(agent.goal_), agent.path_);
  agent.hasPath_ = agent.path_.kind != Way::Kind::None;
  // Corner 0 is the place where the agent stands.
  agent.next_ = 1;
}

// The ground has changed: some must go round what is new, others may have a better way now.
void Navigation::CheckPaths() {
  checked_ = raster_.Version();
  for (Agent* agent : agents_) {
    if (!agent->hasPath_ || agent->pending_) continue;
    const auto& corners = agent->path_.corners;
    const vec2 start = ToMap(agent->Where().Position());
    bool open = true;
    float length = 0;
    vec2 at = start;
    // Follows the rest of the path from the agent's place and ends at the first blocked leg; the
    // length is then too short, but `open` alone decides.
    for (size_t i = agent->next_; i < corners.size() && open; at = corners[i++]) {
      open = raster_.Sees(at, corners[i]);
      length += glm::distance(at, corners[i]);
    }
    const vec2 goal = ToMap(agent->goal_);
    // Makes a partial path count as very long, so that almost any opening is worth a new search.
    if (agent->path_.kind == Way::Kind::Partial) length += glm::distance(at, goal) + Anywhere;
    const bool shorter = std::any_of(openings_.begin(), openings_.end(), [&](const Opening& opening) {
      const float through = glm::distance(start, opening.center) + glm::distance(opening.center, goal);
      // The least a way through the opening could take. With 5 to its center, 5 on to the goal and
      // radius 1 that is 8, so a path of 12 is planned again.
      return through - 2 * opening.radius < length - Close;
    });
    if (!open || shorter) Plan(*agent);
  }
}

// ---- obstacles ----

std::optional<RoundBox> Obstacle::Below() const {
  const vec2 half = glm::abs(ToMap(size * scale_)) * 0.5f;
  const vec2 middle = ToMap(Where().ToWorld(center));
  if (half.x == 0 || half.y == 0) return std::nullopt;
  // A disc is a single point with a wide margin: a diameter of 1 gives 0.5 + 0.2 = 0.7.
  if (shape == ObstacleShape::Disc) return RoundBox{middle, vec2(0), vec2(1, 0), half.x + Clearance};
  const vec2 side = ToMap(vec3(Where().Matrix()[0]));
  const float length = glm::length(side); // 0 for a box that stands on its side
  return RoundBox{middle, half, length > 0 ? side / length : vec2(1, 0), Clearance};
}

// Since it was last asked.
bool Obstacle::Changed() {
  const Seen now{Where().Version(), center, size};
  return std::exchange(seen_, now) != now;
}

void Obstacle::OnEnable() {
  auto& navigation = Use<Navigation>();
  navigation.obstacles_.push_back(this);
  scale_ = Where().Scale();
  growing_ = false;
  // Called only to record the present state, or the next FollowObstacles would take it for a
  // change.
  Changed();
  navigation.Stamp(*this, Below());
}
void Obstacle::OnDisable() {
  auto& navigation = Use<Navigation>();
  navigation.Stamp(*this, std::nullopt);
  std::erase(navigation.obstacles_, this);
}

void Navigation::Stamp(Obstacle& obstacle, const std::optional<RoundBox>& now) {
  auto& before = obstacle.stamped_;
  if (now == before) return;
  if (now) raster_.Block(*now);
  if (before) {
    // Lifts the very box that was put down, which is why it is kept in `stamped_`; the object may
    // have moved since.
    raster_.Unblock(*before);
    // The circle encloses the whole box: halves of 3 and 4 with a margin of 0.2 give 5.2.
    openings_.push_back({before->center, glm::length(before->half) + before->margin});
  }
  before = now;
}

void Navigation::FollowObstacles() {
  for (Obstacle* obstacle : obstacles_) {
    // One that was growing is looked at again even if nothing changed, since the first frame with
    // an unchanged scale is the one that stamps it: for scales 1, 1.5, 2, 2 that is the fourth.
    if (!obstacle->Changed() && !obstacle->growing_) continue;
    const vec3 scale = obstacle->Where().Scale();
    obstacle->growing_ = scale != std::exchange(obstacle->scale_, scale);
    if (!obstacle->growing_) Stamp(*obstacle, obstacle->Below());
  }
}

} // namespace ember
