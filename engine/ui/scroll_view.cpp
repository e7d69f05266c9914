/*
 * Moves a larger rectangle within the one above it. Everything goes by one offset, from the view's
 * lower left corner to the content's, which is read from the transform each time and written by
 * MoveTo. While a finger drags, OnDrag places the content and OnLate measures its speed;
 * afterwards OnLate lets it fly on, slow down and come back within Bounds.
 */
#include "engine/ui/scroll_view.h"
#include "engine/ui/canvas.h"

namespace ember {

COMPONENT(ScrollView)

namespace {

constexpr float Rubber = 0.55f;    // how far it follows a finger beyond its bounds
constexpr float Friction = 0.135f; // what is left of a fling's speed after a second
constexpr float ReturnRate = 12;   // how fast it comes back from beyond its bounds
constexpr float WheelNotch = 120;

// What is seen of a way beyond the bounds.
float Stretch(float beyond, float room) {
  const float sign = beyond < 0 ? -1.f : 1.f;
  // Comes near room but doesn't reach it: 100 beyond in a view of 500 shows as about 50.
  return room > 0 ? sign * room * (1 - 1 / (std::abs(beyond) * Rubber / room + 1)) : 0;
}

} // namespace

void ScrollView::OnCreate() {
  if (!content || content->Above()) return;
  LogError("What " + Object().name + " scrolls needs a rectangle above it.");
  content = nullptr;
}

vec2 ScrollView::Offset() const {
  const Rect* view = content->Above();
  return vec2(content->Where().LocalPosition()) + content->LocalArea().min - view->LocalArea().min;
}

Area ScrollView::Bounds() const {
  // Content 800 high in a view of 500 may lie from -300, its top in sight, to 0, its bottom;
  // content 200 high stays at 300.
  const vec2 room = content->Above()->Size() - content->Size();
  // What is smaller than the view lies at its top left.
  return {{std::min(room.x, 0.f), room.y}, {0, std::max(room.y, 0.f)}};
}

void ScrollView::MoveTo(vec2 offset) {
  const vec2 now = Offset();
  if (!horizontal) offset.x = now.x;
  if (!vertical) offset.y = now.y;
  if (offset == now) return;
  Transform& where = content->Where();
  where.SetLocalPosition(where.LocalPosition() + vec3(offset - now, 0));
  moved();
}

float ScrollView::Position(int axis) const {
  const float room = content->Above()->Size()[axis] - content->Size()[axis];
  if (room >= 0) return axis == 1 ? 1 : 0;
  return std::clamp(Offset()[axis] / room, 0.f, 1.f);
}
void ScrollView::SetPosition(int axis, float position) {
  Stop();
  vec2 offset = Offset();
  const float room = content->Above()->Size()[axis] - content->Size()[axis];
  offset[axis] = room >= 0 ? (axis == 1 ? room : 0) : room * std::clamp(position, 0.f, 1.f);
  MoveTo(offset);
  // Keeps the jump out of the speed that OnLate measures during a drag.
  before_ = Offset();
}

void ScrollView::Reveal(const Rect& element) {
  Stop();
  const Rect& view = *content->Above();
  const vec2 size = view.Size(), corner = view.LocalArea().min;
  const Area area = element.LocalArea();
  const vec2 low = vec2(view.Where().ToLocal(element.Where().ToWorld({area.min, 0}))) - corner;
  const vec2 high = vec2(view.Where().ToLocal(element.Where().ToWorld({area.max, 0}))) - corner;
  // In a view 500 high, an element from 520 to 580 pushes the content by -80.
  const vec2 push = glm::max(-low, vec2(0)) - glm::max(high - size, vec2(0));
  const Area bounds = Bounds();
  MoveTo(glm::clamp(Offset() + push, bounds.min, bounds.max));
}

// ---- fingers ----

vec2 ScrollView::Finger(const Pointer& pointer) const {
  const Rect& view = *content->Above();
  const auto point = ScreenToPlane(view, pointer.position);
  // A finger that meets no point of the plane counts as not moved.
  return point ? vec2(view.Where().ToLocal(*point)) : finger_;
}

void ScrollView::OnBeginDrag(const Pointer& pointer) {
  dragging_ = true;
  dragged_ = before_ = Offset();
  finger_ = Finger(pointer);
}

void ScrollView::OnDrag(const Pointer& pointer) {
  const vec2 finger = Finger(pointer);
  // Kept without the stretch, or each step would stretch what is stretched already.
  dragged_ += finger - finger_;
  finger_ = finger;
  const Area bounds = Bounds();
  const vec2 room = content->Above()->Size(), inside = glm::clamp(dragged_, bounds.min, bounds.max);
  const vec2 beyond = dragged_ - inside;
  MoveTo(inside + vec2(Stretch(beyond.x, room.x), Stretch(beyond.y, room.y)));
}

void ScrollView::OnEndDrag(const Pointer&) { dragging_ = false; }

void ScrollView::OnWheel(float notches) {
  Stop();
  const Area bounds = Bounds();
  // Wheel up brings the content down, towards its top; it goes sideways only where vertical is
  // off.
  const vec2 way = vertical ? vec2(0, -notches) : vec2(notches, 0);
  MoveTo(glm::clamp(Offset() + way * WheelNotch, bounds.min, bounds.max));
}

void ScrollView::OnLate() {
  if (!content) return;
  const float seconds = InWorld().clock.UnscaledDelta();
  if (seconds <= 0) return;
  const vec2 now = Offset();
  if (dragging_) { // the speed it would fly on with: that of the last few frames
    // At 60 frames a second the newest frame counts for a third; from 0.05 seconds on it counts
    // alone.
    speed_ = glm::mix(speed_, (now - before_) / seconds, std::min(1.f, seconds * 20));
    before_ = now;
    return;
  }
  const Area bounds = Bounds();
  vec2 next = now;
  for (int axis = 0; axis < 2; ++axis) {
    const float inside = std::clamp(now[axis], bounds.min[axis], bounds.max[axis]);
    if (inside != now[axis]) {
      speed_[axis] *= std::exp(-ReturnRate * 2 * seconds);
      // 50 beyond becomes about 41 after a 60th of a second, plus what is left of the fling.
      next[axis] = inside + (now[axis] - inside) * std::exp(-ReturnRate * seconds) + speed_[axis] * seconds;
      if (std::abs(next[axis] - inside) < 0.25f) next[axis] = inside, speed_[axis] = 0;
    } else if (speed_[axis] != 0) {
      // 1000 units a second become 135 after one second, whatever the frame rate.
      speed_[axis] *= std::pow(Friction, seconds);
      if (std::abs(speed_[axis]) < 5) speed_[axis] = 0;
      next[axis] += speed_[axis] * seconds;
    }
  }
  if (next != now) MoveTo(next);
}

void ScrollView::OnDisable() {
  dragging_ = false;
  Stop();
}

} // namespace ember
