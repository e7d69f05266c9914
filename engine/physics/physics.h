// Shapes around objects: what a ray hits, what lies within a sphere, what meets what, and what was tapped.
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
  bool trigger = true; // solid ones report no contacts among themselves; rays and overlaps see both kinds
  vec3 center{0};
  vec3 size{1};                    // of a box
  float radius = 0.5f, height = 2; // of a sphere or a capsule, both caps included
  FIELDS(shape, trigger, center, size, radius, height)

  void OnEnable() override;
  void OnDisable() override;

private:
  friend class Physics;
  int place_ = -1;
  uint32_t number_ = 0;   // never given twice
  vec3 before_{0};        // its middle when contacts were last looked for
  bool isNew_ = true;     // no such time yet
  bool heard_ = false;    // somebody on its object wants to know
  size_t components_ = 0; // on its object, when that was found out
};

// For components that want to know when a collider on their object meets another one: once a meeting, however fast
// the two pass. Of several met in one frame the nearest comes first.
class ContactHandler {
public:
  virtual ~ContactHandler() = default;
  virtual void OnContact(Collider& other) = 0;
};

// For components on an object with a collider: pressed on it and released over it. The interface doesn't shield it.
class TapHandler {
public:
  virtual ~TapHandler() = default;
  virtual void OnTap() = 0;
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
  static constexpr Step Steps[] = {Step::Input, Step::Contacts};
  Physics();
  void OnStep(Step) override;

  // Everything that the ray hits from outside, the nearest first.
  std::vector<RayHit> HitAll(const Ray& ray, float length, uint32_t layers = AllLayers) const;
  std::optional<RayHit> Hit(const Ray& ray, float length, uint32_t layers = AllLayers) const;
  // Everything that reaches into a sphere.
  std::vector<Ref<Collider>> Within(vec3 center, float radius, uint32_t layers = AllLayers) const;

private:
  friend class Collider;
  void FindTaps();
  void FindContacts();

  std::vector<Collider*> colliders_;
  std::vector<uint64_t> meetings_; // pairs that touched in the last frame, sorted
  Ref<Collider> pressed_;
  uint32_t lastNumber_ = 0;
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
