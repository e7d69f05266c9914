// Where an object is: position, rotation and scale, its own and in the world.
#pragma once
#include "engine/core/maths.h"

namespace ember {

// Keeps an object's local position by rules of its own, such as the layout of the interface.
class Placement {
public:
  virtual ~Placement() = default;
  virtual void Settle() = 0; // called before the position is read
  virtual void Moved() = 0;  // called after it was set from outside
  // Its object got another parent, or its components or children came, went, changed places or activity.
  virtual void Rearranged() = 0;
};

// Knows by itself whether it has moved: who moves tells everything below. Only where a placement may stand above, as in
// the interface, reading asks all ancestors.
class Transform {
public:
  Transform() = default;
  Transform(const Transform&) = delete;
  Transform& operator=(const Transform&) = delete;
  ~Transform();
  vec3 LocalPosition() const;
  quat LocalRotation() const { return rotation_; }
  vec3 LocalScale() const { return scale_; }
  void SetLocalPosition(vec3 position);
  void SetLocalRotation(quat rotation);
  void SetLocalEuler(vec3 degrees) { SetLocalRotation(FromEuler(degrees)); }
  void SetLocalScale(vec3 scale);
  void SetLocalScale(float scale) { SetLocalScale(vec3(scale)); }
  // Position 0, no rotation, scale 1.
  void Reset();

  vec3 Position() const { return vec3(Matrix()[3]); }
  quat Rotation() const;
  vec3 Scale() const; // exact unless a turned object hangs below an unevenly scaled one
  void SetPosition(vec3 position);
  void SetRotation(quat rotation);
  void SetEuler(vec3 degrees) { SetRotation(FromEuler(degrees)); }

  vec3 Forward() const { return Rotation() * vec3(0, 0, 1); }
  vec3 Up() const { return Rotation() * vec3(0, 1, 0); }
  vec3 Right() const { return Rotation() * vec3(-1, 0, 0); } // as one sees it looking forward
  void SetForward(vec3 forward) { SetRotation(LookRotation(forward)); }
  void LookAt(vec3 point) { SetForward(point - Position()); }
  void LookAtLevel(vec3 point);                                                 // turns about the upright axis only
  void Turn(vec3 degrees) { SetLocalRotation(rotation_ * FromEuler(degrees)); } // about its own axes

  // Local space to world space.
  const mat4& Matrix() const;
  vec3 ToWorld(vec3 local) const { return vec3(Matrix() * vec4(local, 1)); }
  vec3 ToLocal(vec3 world) const { return vec3(glm::inverse(Matrix()) * vec4(world, 1)); }
  // Grows whenever the world matrix has changed.
  uint32_t Version() const { return Matrix(), version_; }

  void SetPlacement(Placement* placement);
  Placement* GetPlacement() const { return placement_; }
  // For the placement itself: sets the position without telling it.
  void Place(vec3 localPosition);

private:
  friend class SceneObject;
  struct Pose {
    vec3 position{0}, scale{1};
    quat rotation = NoRotation;
  };
  Pose InWorld() const { return {Position(), Scale(), Rotation()}; }
  // Once its object hangs there. Without a pose to keep it sits at the parent's origin.
  void SetParent(Transform* parent, const Pose* keep);
  void Hang(Transform* parent); // into its list
  void Moved();                 // its matrix and all below are out of date
  void SetPlaced();             // from its own placement and the parent

  vec3 position_{0}, scale_{1};
  quat rotation_ = NoRotation;
  Transform *parent_ = nullptr, *first_ = nullptr, *next_ = nullptr, *before_ = nullptr; // children and siblings
  Placement* placement_ = nullptr;
  mutable mat4 matrix_{1};
  mutable uint32_t version_ = 1;
  mutable bool moved_ = true; // since the matrix was made; then everything below has, too
  bool placed_ = false;       // there is a placement here or above
};

} // namespace ember
