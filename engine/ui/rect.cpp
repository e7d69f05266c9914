/*
 * Works out the sizes and places of interface rectangles when they are asked for, not when
 * something changes. One counter, changes_, serves all rectangles: LayoutChanged raises it, and a
 * result kept under an older number is worked out afresh at the next request. Settle turns lengths
 * and the anchored position into the transform's local position, and Moved goes the other way.
 * Read fills the same fields from a template.
 */
#include "engine/ui/rect.h"
#include "engine/core/read_fields.h"
#include "engine/ui/button.h"
#include "engine/ui/graphic.h"
#include "engine/ui/group.h"
#include "engine/ui/pointer.h"
#include "engine/ui/stack.h"

namespace ember {

COMPONENT(Rect)

void Rect::OnAttach() { Where().SetPlacement(this); }
Rect::~Rect() {
  // Another rectangle may have taken the place in the meantime; that one must stay.
  if (Where().GetPlacement() == this) Where().SetPlacement(nullptr);
}
void Rect::OnDisable() { InWorld().Use<Pointers>().Hidden(Object()); }

Rect* Rect::Above() const { return Object().Parent() ? Of(*Object().Parent()) : nullptr; }

// ---- sizes ----

float Rect::Length(int axis) const {
  if (lengthVersion_[axis] == changes_) return length_[axis];
  lengthVersion_[axis] = changes_; // first, so that a circle of sizes ends with the last ones known
  const Stack* stack = StackAbove();
  return length_[axis] = stack ? stack->ChildLength(*this, axis) : OwnLength(axis);
}

float Rect::OwnLength(int axis) const {
  if (fit_[axis]) {
    // The upper bound is applied last and wins: content 30, least 50 and most 40 give 40. A most
    // of 0 sets no limit.
    const float length = std::max(Natural(axis), least_[axis]);
    return most_[axis] > 0 ? std::min(length, most_[axis]) : length;
  }
  const float part = anchorMax_[axis] - anchorMin_[axis];
  // The parent is asked only when the anchors lie apart, which spares a parent that fits its
  // content from being asked for its own length in turn.
  const Rect* above = part != 0 && !StackAbove() ? Above() : nullptr;
  return size_[axis] + (above ? above->Length(axis) * part : 0);
}

float Rect::Natural(int axis) const {
  const Parts& parts = GetParts();
  if (parts.stack && parts.stack->Enabled()) return parts.stack->Natural(axis);
  float length = 0;
  for (Graphic* graphic : parts.graphics) length = std::max(length, graphic->Natural(axis));
  return length;
}

Stack* Rect::StackAbove() const {
  const Rect* above = free_ ? nullptr : Above();
  Stack* stack = above ? above->GetParts().stack : nullptr;
  return stack && stack->Enabled() ? stack : nullptr;
}

void Rect::SetLength(int axis, float length) {
  // The reverse of OwnLength: size_ holds what goes beyond the anchors. In a parent 400 wide with
  // anchors 0 and 1, a length of 360 becomes a size_ of -40.
  const float stretched = (anchorMax_[axis] - anchorMin_[axis]) * (Above() ? Above()->Length(axis) : 0);
  const float size = length - stretched;
  if (size == size_[axis]) return;
  size_[axis] = size;
  LayoutChanged();
}
void Rect::SetSize(vec2 size) {
  SetLength(0, size.x);
  SetLength(1, size.y);
}
void Rect::SetFit(bool width, bool height) {
  fit_ = {width, height};
  LayoutChanged();
}

// ---- places ----

vec2 Rect::Unmoved() const {
  // Local positions count from the parent's pivot, so the parent's lower left corner comes first,
  // then the point on the anchors, then the way from the held point to the own pivot. Parent 400
  // wide, anchors and hold at 1, own width 88, both pivots 0.5: -200 + 400 - 44 = 156.
  const Rect* above = Above();
  const vec2 room = above ? above->Size() : vec2(0);
  const vec2 corner = above ? -above->pivot_ * room : vec2(0);
  return corner + glm::mix(anchorMin_, anchorMax_, hold_) * room + (pivot_ - hold_) * Size();
}

void Rect::Settle() {
  if (placeVersion_ == changes_) return;
  placeVersion_ = changes_;
  const vec3 now = Where().LocalPosition();
  vec2 origin;
  if (Stack* stack = StackAbove()) {
    stack->Arrange();
    const Rect& above = *Above();
    // slot_ counts from the parent's lower left corner, a local position from pivot to pivot.
    origin = slot_ - above.pivot_ * above.Size() + pivot_ * Size();
  } else origin = Unmoved() + position_;
  if (vec2(now) != origin) Where().Place({origin, now.z});
}

// Someone set the local position: the anchored one follows.
void Rect::Moved() {
  // Counts as settled, or the next Settle would put the old place back. In a row nothing is kept,
  // so the next layout change returns the object to its slot.
  placeVersion_ = changes_;
  if (!StackAbove()) position_ = vec2(Where().LocalPosition()) - Unmoved();
}

void Rect::Rearranged() {
  partsKnown_ = false;
  LayoutChanged();
}

vec2 Rect::AnchoredPosition() const { return StackAbove() ? vec2(Where().LocalPosition()) - Unmoved() : position_; }
void Rect::SetAnchoredPosition(vec2 position) {
  if (StackAbove()) return Where().SetLocalPosition({Unmoved() + position, Where().LocalPosition().z});
  position_ = position;
  // No size depends on the position, so this rectangle alone settles again; 0 lies below the
  // counter's first value and forces it.
  placeVersion_ = 0;
}
void Rect::SetAnchors(vec2 min, vec2 max) {
  anchorMin_ = min;
  anchorMax_ = max;
  hold_ = vec2(0.5f);
  size_ = position_ = vec2(0);
  LayoutChanged();
}
void Rect::MoveAnchors(Area to) {
  anchorMin_ = to.min;
  anchorMax_ = to.max;
  LayoutChanged();
}
void Rect::SetHang(float part) {
  if (anchorMin_.x == part && anchorMax_.x == part) return;
  anchorMin_.x = anchorMax_.x = part;
  hold_.x = 0.5f;
  position_.x = 0;
  placeVersion_ = 0;
}

Area Rect::LocalArea() const {
  const vec2 size = Size();
  return {-pivot_ * size, (vec2(1) - pivot_) * size};
}
bool Rect::Contains(vec3 world) const { return LocalArea().Contains(vec2(Where().ToLocal(world))); }

const Rect::Parts& Rect::GetParts() const {
  if (partsKnown_) return parts_;
  partsKnown_ = true;
  parts_ = {};
  // Keeps the first component of its kind; later ones are passed over.
  const auto take = [](auto*& into, Component& component) {
    if (!into) into = dynamic_cast<std::remove_reference_t<decltype(into)>>(&component);
  };
  for (auto& component : Object().Components()) {
    if (component->Ended()) continue;
    if (auto* graphic = dynamic_cast<Graphic*>(component.get())) parts_.graphics.push_back(graphic);
    take(parts_.group, *component);
    take(parts_.mask, *component);
    take(parts_.stack, *component);
    take(parts_.button, *component);
  }
  return parts_;
}

// ---- templates ----
namespace {

// The part of a rectangle that a name such as "top-right" stands for.
void ReadPoint(const Node& node, vec2& point, const ReadOptions& options) {
  if (node.is == Node::Is::List) return Read(node, point, options);
  TextAlign align = TextAlign::Center;
  Read(node, align, options);
  // Values run in rows of three from the top left: 2 gives {1, 1}, the top right, and 7 gives
  // {0.5, 0}, the middle of the lower edge.
  point = {int(align) % 3 / 2.f, 1 - int(align) / 3 / 2.f};
}

} // namespace

void Rect::Read(const Node& node, const ReadOptions& options) {
  if (node.is == Node::Is::Text) {
    if (node.text == "fill") return Fill();
    return options.error(node, "rect is `fill`, [width, height], or a list of keys");
  }
  if (node.is == Node::Is::List) return ember::Read(node, size_, options);

  vec2 at(0.5f);
  vec4 anchors(-1);
  std::optional<float> edges[2][2]; // left, right; bottom, top: distances inwards
  const auto number = [&](const Node& value) {
    float read = 0;
    ember::Read(value, read, options);
    return read;
  };
  const auto length = [&](const Node& value, int axis) {
    if (value.text == "fit") fit_[axis] = true;
    else size_[axis] = number(value);
  };
  for (auto& [key, value] : node.fields) {
    if (key == "anchor") {
      if (value.text == "fill") anchors = {0, 0, 1, 1};
      else ReadPoint(value, at, options);
    } else if (key == "size") {
      if (value.items.size() != 2) options.error(value, "size is [width, height]");
      else
        for (int axis = 0; axis < 2; ++axis) length(value.items[axis], axis);
    } else if (key == "width") length(value, 0);
    else if (key == "height") length(value, 1);
    else if (key == "pos") ember::Read(value, position_, options);
    else if (key == "x") position_.x = number(value);
    else if (key == "y") position_.y = number(value);
    else if (key == "left") edges[0][0] = number(value);
    else if (key == "right") edges[0][1] = number(value);
    else if (key == "bottom") edges[1][0] = number(value);
    else if (key == "top") edges[1][1] = number(value);
    else if (key == "inset")
      for (auto& axis : edges) axis[0] = axis[1] = number(value);
    else if (key == "anchors") ember::Read(value, anchors, options);
    else if (key == "pivot") {
      ReadPoint(value, pivot_, options);
    } else if (key == "least") ember::Read(value, least_, options);
    else if (key == "most") ember::Read(value, most_, options);
    else if (key == "grow") ember::Read(value, grow_, options);
    else if (key == "free") ember::Read(value, free_, options);
    else
      options.error(value, "rect has no key \"" + key +
                               "\"; there are: anchor, size, width, height, pos, x, y, left, right, top, bottom, "
                               "inset, anchors, pivot, least, most, grow, free");
  }
  for (int axis = 0; axis < 2; ++axis) {
    const auto& [low, high] = edges[axis];
    float min = at[axis], max = at[axis];
    hold_[axis] = at[axis];
    if (low && high) {
      min = 0, max = 1;
      // A left of 10 and a right of 30 give a size_ of -40 and move the middle by -10: in a parent
      // 400 wide it reaches from 10 to 370.
      size_[axis] = -*low - *high;
      position_[axis] += (*low - *high) / 2;
      hold_[axis] = 0.5f;
    } else if (low) {
      min = max = hold_[axis] = 0;
      position_[axis] += *low;
    } else if (high) {
      min = max = hold_[axis] = 1;
      position_[axis] -= *high;
    }
    // Given anchors replace those from the edges, but size_, position_ and a held edge stay, so
    // the distances then count from the anchors.
    if (anchors[axis] >= 0) {
      min = anchors[axis], max = anchors[axis + 2];
      if (!low && !high) hold_[axis] = 0.5f;
    }
    anchorMin_[axis] = min;
    anchorMax_[axis] = max;
  }
  LayoutChanged();
}

} // namespace ember
