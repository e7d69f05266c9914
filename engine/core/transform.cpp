/*
 * Keeps local values and makes world matrices only when they are read. Transforms hang in linked
 * lists below their parents; a change marks the whole branch below as moved, and Matrix clears the
 * marks from the top down. The flag placed_ runs down the same lists and tells Matrix where a
 * placement may still change positions.
 */
#include "engine/core/transform.h"

namespace ember {

Transform::~Transform() {
  Hang(nullptr);
  while (first_) first_->Hang(nullptr);
}

void Transform::Hang(Transform* parent) {
  // Without before_ it was the parent's first child, so the parent's list then begins with the
  // next one.
  if (parent_) {
    (before_ ? before_->next_ : parent_->first_) = next_;
    if (next_) next_->before_ = before_;
  }
  parent_ = parent;
  before_ = nullptr;
  next_ = parent ? std::exchange(parent->first_, this) : nullptr;
  if (next_) next_->before_ = this;
}

void Transform::Moved() {
  // Already marked means everything below is too, so repeated changes cost no further walk.
  if (std::exchange(moved_, true)) return;
  for (Transform* child = first_; child; child = child->next_) child->Moved();
}

void Transform::SetPlacement(Placement* placement) {
  placement_ = placement;
  SetPlaced();
}
void Transform::SetPlaced() {
  const bool placed = placement_ || (parent_ && parent_->placed_);
  if (std::exchange(placed_, placed) == placed) return;
  for (Transform* child = first_; child; child = child->next_) child->SetPlaced();
}

vec3 Transform::LocalPosition() const {
  if (placement_) placement_->Settle();
  return position_;
}
void Transform::SetLocalPosition(vec3 position) {
  Place(position);
  if (placement_) placement_->Moved();
}
void Transform::Place(vec3 position) {
  position_ = position;
  Moved();
}
void Transform::SetLocalRotation(quat rotation) {
  rotation_ = glm::normalize(rotation);
  Moved();
}
void Transform::SetLocalScale(vec3 scale) {
  scale_ = scale;
  Moved();
}
void Transform::Reset() {
  SetLocalPosition(vec3(0));
  SetLocalRotation(NoRotation);
  SetLocalScale(1);
}

const mat4& Transform::Matrix() const {
  if (!placed_ && !moved_) return matrix_;
  if (placement_) placement_->Settle();
  // Asking the parent may settle a placement above, which marks this one as moved; so the flag is
  // tested only after it.
  const mat4* above = parent_ ? &parent_->Matrix() : nullptr;
  if (!moved_) return matrix_;
  mat4 own = glm::mat4_cast(rotation_);
  own[0] *= scale_.x;
  own[1] *= scale_.y;
  own[2] *= scale_.z;
  own[3] = vec4(position_, 1);
  matrix_ = above ? *above * own : own;
  moved_ = false;
  ++version_;
  return matrix_;
}

quat Transform::Rotation() const { return parent_ ? parent_->Rotation() * rotation_ : rotation_; }
vec3 Transform::Scale() const { return parent_ ? parent_->Scale() * scale_ : scale_; }
void Transform::SetPosition(vec3 position) { SetLocalPosition(parent_ ? parent_->ToLocal(position) : position); }
void Transform::SetRotation(quat rotation) {
  SetLocalRotation(parent_ ? glm::inverse(parent_->Rotation()) * rotation : rotation);
}
void Transform::LookAtLevel(vec3 point) {
  vec3 way = point - Position();
  way.y = 0;
  if (Normalised(way) != vec3(0)) SetForward(way);
}

void Transform::SetParent(Transform* parent, const Pose* keep) {
  // Hung first, since the setters below turn the kept world pose into local values by the new
  // parent.
  Hang(parent);
  SetPlaced();
  Moved();
  if (!keep) return Reset();
  SetRotation(keep->rotation);
  // World scale 2 below a parent of scale 4 becomes a local 0.5. An axis that the parent scales to
  // 0 can't be divided and takes the world value.
  const vec3 above = parent ? parent->Scale() : vec3(1);
  vec3 scale = keep->scale;
  for (int i = 0; i < 3; ++i)
    if (above[i] != 0) scale[i] /= above[i];
  SetLocalScale(scale);
  SetPosition(keep->position);
}

} // namespace ember
