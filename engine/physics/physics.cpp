/*
 * Answers rays by turning each enabled collider into a Solid in world space and computing where
 * the ray enters it. The Solids are built anew for each query, so moved objects need no update
 * here. Distances come out in world units only if the direction of the ray has length 1. Apart
 * from that, Body moves its object by a velocity that fades with each fixed step.
 */
#include "engine/physics/physics.h"
#include "engine/nav/nav.h"
#include "engine/world/camera.h"

namespace ember {

COMPONENT(Collider)
COMPONENT(Body)

namespace {

// A collider in the world.
struct Solid {
  vec3 center{0};
  vec3 axes[3] = {vec3(0), vec3(0), vec3(0)}; // half extents; a capsule has one
  float skin = 0;                             // round it; a box has none
};

// The columns of the matrix carry turn and scale, so the axes come out in world size. A capsule
// can't be oval: the larger of its x and z scales widens it all round.
Solid SolidOf(const Collider& collider) {
  const mat4& place = collider.Where().Matrix();
  Solid solid;
  solid.center = vec3(place * vec4(collider.center, 1));
  if (collider.shape == ColliderShape::Box) {
    for (int i = 0; i < 3; ++i) solid.axes[i] = vec3(place[i]) * (collider.size[i] * 0.5f);
    return solid;
  }
  const float wide = std::max(glm::length(vec3(place[0])), glm::length(vec3(place[2])));
  const float high = glm::length(vec3(place[1]));
  solid.skin = collider.radius * wide;
  // The caps are part of the height: radius 0.5 and height 2 leave 0.5 on either side of the
  // center. A capsule no higher than it is wide gets no axis and counts as a ball.
  if (high > 0) solid.axes[0] = vec3(place[1]) / high * std::max(0.f, collider.height * 0.5f * high - solid.skin);
  return solid;
}

// Solves for the distance at which the ray is one radius from the center. From 5 away, straight at
// a ball of radius 1: along is -5, inside 24, root 1, so it enters at 4.
std::optional<float> EnterBall(vec3 toRay, vec3 direction, float radius) {
  const float along = glm::dot(toRay, direction), inside = glm::dot(toRay, toRay) - radius * radius;
  const float root = along * along - inside;
  if (inside < 0 || along > 0 || root < 0) return std::nullopt;
  return -along - std::sqrt(root);
}

// How far a ray flies before it enters the solid; none when it misses or begins inside.
std::optional<float> Enter(const Solid& solid, vec3 from, vec3 direction) {
  const vec3 toRay = from - solid.center;
  if (solid.skin == 0) { // the part of the ray between each pair of sides
    // From 5 before the center of a box with half size 1, head on, the ray enters at 4 and leaves
    // at 6. It hits if the last entry comes before the first exit. When it begins inside, enter
    // stays 0.
    float enter = 0, leave = INFINITY;
    for (const vec3& axis : solid.axes) {
      const float half = glm::length(axis);
      if (half == 0) return std::nullopt;
      const float at = glm::dot(toRay, axis) / half, pace = glm::dot(direction, axis) / half;
      if (pace == 0 && std::abs(at) > half) return std::nullopt;
      if (pace == 0) continue;
      enter = std::max(enter, (-at - std::copysign(half, pace)) / pace);
      leave = std::min(leave, (-at + std::copysign(half, pace)) / pace);
    }
    return enter > 0 && enter <= leave ? std::optional(enter) : std::nullopt;
  }
  const vec3 axis = solid.axes[0];
  const float half = glm::length(axis);
  if (half == 0) return EnterBall(toRay, direction, solid.skin);
  // A capsule: its side as an endless pipe, then its caps.
  const vec3 up = axis / half;
  if (glm::length(toRay - up * std::clamp(glm::dot(toRay, up), -half, half)) < solid.skin) return std::nullopt;
  const vec3 acrossFrom = toRay - up * glm::dot(toRay, up), across = direction - up * glm::dot(direction, up);
  const float a = glm::dot(across, across), b = glm::dot(acrossFrom, across);
  const float root = b * b - a * (glm::dot(acrossFrom, acrossFrom) - solid.skin * solid.skin);
  // The caps lie within the endless pipe, so a ray that misses the pipe misses them too.
  if (root < 0) return std::nullopt;
  if (a > 1e-12f) {
    const float enter = (-b - std::sqrt(root)) / a;
    if (enter > 0 && std::abs(glm::dot(toRay + direction * enter, up)) <= half) return enter;
  }
  const auto top = EnterBall(toRay - axis, direction, solid.skin),
             bottom = EnterBall(toRay + axis, direction, solid.skin);
  return top && bottom ? std::min(*top, *bottom) : top ? top : bottom;
}

} // namespace

void Collider::OnEnable() { Use<Physics>().colliders_.push_back(this); }
// The list holds plain pointers, so a collider must leave it before it is destroyed.
void Collider::OnDisable() { std::erase(Use<Physics>().colliders_, this); }

std::vector<RayHit> Physics::HitAll(const Ray& ray, float length, uint32_t layers) const {
  std::vector<RayHit> hits;
  for (Collider* collider : colliders_)
    if (layers >> collider->Object().layer & 1)
      if (const auto distance = Enter(SolidOf(*collider), ray.from, ray.direction); distance && *distance <= length)
        hits.push_back({collider, *distance, ray.At(*distance)});
  // Hits at the same distance keep the order in which their colliders were enabled.
  std::stable_sort(hits.begin(), hits.end(), [](auto& a, auto& b) { return a.distance < b.distance; });
  return hits;
}
std::optional<RayHit> Physics::Hit(const Ray& ray, float length, uint32_t layers) const {
  const auto hits = HitAll(ray, length, layers);
  return hits.empty() ? std::nullopt : std::optional(hits.front());
}

void Body::OnFixed() {
  // Compares squares, so this is a speed of 0.01. The velocity is kept, not cleared, so small
  // pushes can still add up.
  if (glm::dot(velocity, velocity) < 1e-4f) return;
  const vec3 way = velocity * Clock::FixedStep;
  if (auto* agent = Get<Agent>()) agent->Shift(way);
  else Where().SetPosition(Where().Position() + way);
  // With the exponential the loss over a second doesn't depend on the step: a drag of 5 leaves
  // about 0.7 % of the speed.
  velocity *= std::exp(-drag * Clock::FixedStep);
}

} // namespace ember
