// Shapes around objects, for rays such as those of a finger; and pushes.
#pragma once
#include "engine/core/world.h"

namespace ember {

struct Ray; // engine/world/camera.h

enum class ColliderShape { Box, Capsule };
NAMES(ColliderShape, Box, Capsule)

// A box or an upright capsule in its object's own space. Counts while it is active.
class Collider : public Component {
public:
  ColliderShape shape = ColliderShape::Box;
  vec3 center{0};
  vec3 size{1};                    // of a box
  float radius = 0.5f, height = 2; // of a capsule, both caps included
  FIELDS(shape, center, size, radius, height)

  void OnEnable() override;
  void OnDisable() override;
};

struct RayHit {
  Ref<Collider> collider;
  float distance;
  vec3 point;
  SceneObject& Object() const { return collider->Object(); }
};

inline constexpr uint32_t AllLayers = ~0u;
constexpr uint32_t LayerMask(int number) { return 1u << number; } // combine them with |

class Physics : public System {
public:
  static constexpr std::array<Step, 0> Steps = {};
  void OnStep(Step) override {}

  // Everything that the ray hits from outside, the nearest first.
  std::vector<RayHit> HitAll(const Ray& ray, float length, uint32_t layers = AllLayers) const;
  std::optional<RayHit> Hit(const Ray& ray, float length, uint32_t layers = AllLayers) const;

private:
  friend class Collider;
  std::vector<Collider*> colliders_;
};

// Lets an object be knocked back: a short push that dies down by itself. A walker keeps to the ground and to its path.
class Body : public Component {
public:
  float mass = 1, drag = 5;
  vec3 velocity{0};
  FIELDS(mass, drag)

  // Pushes with this force for one fixed step.
  void AddForce(vec3 force) { velocity += force * (Clock::FixedStep / mass); }
  void OnFixed() override;
};

} // namespace ember
