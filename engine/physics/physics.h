// Shapes around objects: what a ray hits, what lies within a sphere, what touches what, and what was tapped.
#pragma once
#include "engine/core/world.h"

namespace ember {

struct Ray; // engine/world/camera.h

enum class ColliderShape { Box, Sphere, Capsule };
NAMES(ColliderShape, Box, Sphere, Capsule)

// A box, a sphere or an upright capsule in its object's own space. Counts while it is active.
class Collider : public Component {
public:
  ColliderShape shape = ColliderShape::Box;
  bool trigger = true; // only triggers report contacts; rays and overlaps see both kinds
  vec3 center{0};
  vec3 size{1};                    // of a box
  float radius = 0.5f, height = 2; // of a sphere or a capsule; the height includes both caps
  FIELDS(shape, trigger, center, size, radius, height)

  void OnEnable() override;
  void OnDisable() override;

private:
  friend class Physics;
  int place_ = -1;
  uint32_t number_ = 0;
};

// For components that want to know when a trigger on their object meets another one: once a meeting, however fast
// the two pass.
class Touchable {
public:
  virtual ~Touchable() = default;
  virtual void OnTouch(Collider& other) = 0;
};

// For components on an object with a collider: pressed on it and released over it.
class Tappable {
public:
  virtual ~Tappable() = default;
  virtual void OnTap() = 0;
};

struct RayHit {
  Ref<Collider> collider;
  float distance;
  vec3 point;
  SceneObject& Object() const { return collider->Object(); }
};

inline constexpr uint32_t AllLayers = ~0u;
constexpr uint32_t Layer(int number) { return 1u << number; } // combine them with |

class Physics : public System {
public:
  static constexpr Step Steps[] = {Step::Input, Step::Contacts};
  void OnStep(Step) override;

  // Everything that the ray hits, the nearest first.
  std::vector<RayHit> HitAll(const Ray& ray, float length, uint32_t layers = AllLayers) const;
  std::optional<RayHit> Hit(const Ray& ray, float length, uint32_t layers = AllLayers) const;
  // Everything within a sphere.
  std::vector<Ref<Collider>> Within(vec3 center, float radius, uint32_t layers = AllLayers) const;

private:
  friend class Collider;
  void ReportContacts();
  void ReportTaps();
  std::vector<Collider*> colliders_;
};

// Lets an object be knocked back: a short push that dies down by itself. A walker keeps to the ground and to its path.
class Body : public Component {
public:
  float mass = 1, drag = 5; // how fast a push dies down
  FIELDS(mass, drag)
  // A kick of this force, as long as one fixed step.
  void AddForce(vec3 force);
  vec3 velocity{0};
  void OnFixed() override;
};

} // namespace ember
