#include "engine/world/touch_camera.h"
#include "engine/input/input.h"

namespace ember {

COMPONENT(TouchCamera)
COMPONENT(MovesView)

namespace {
constexpr float TapDistance = 20; // pixels: a tap never moves the map
constexpr float WheelStep = 0.9f; // a notch brings it nearer by a tenth
constexpr float Quickness = 25;   // how fast the measured speed follows the finger
constexpr float SlowestFling = 0.1f;

TouchCamera* Moved() {
  const auto camera = Camera::Main();
  return camera ? camera->Get<TouchCamera>() : nullptr;
}
} // namespace

float TouchCamera::Zoom() const {
  const vec3 eye = Where().Position(), forward = Where().Forward();
  const auto middle = Ray{eye, forward}.Meet(vec3(0));
  return middle ? glm::distance(eye, *middle) : 0;
}

void TouchCamera::OnDisable() {
  fingers_.clear();
  speed_ = vec3(0);
}

void TouchCamera::Take(const Pointer& finger) {
  if (Running()) fingers_.push_back({finger.id, finger.position, finger.position, true});
}
void TouchCamera::Wheel(float notches, vec2 around) {
  if (Running()) ZoomBy(std::pow(WheelStep, notches), around);
}

void TouchCamera::OnFrame() {
  const float seconds = InWorld().clock.UnscaledDelta();
  if (Where().Position() != left_) speed_ = vec3(0); // somebody else moved it
  const vec3 before = Where().Position();
  FollowFingers();
  if (fingers_.size() > 1) {
    speed_ = vec3(0);
  } else if (!fingers_.empty()) {
    if (seconds > 0) speed_ = Lerp(speed_, (Where().Position() - before) / seconds, Quickness * seconds);
  } else if (dragging_ || glm::length(speed_) < SlowestFling) {
    speed_ = vec3(0);
  } else {
    Pull(speed_ * seconds);
    speed_ *= std::exp(-damping / 100 * seconds);
  }
  left_ = Where().Position();
}

void TouchCamera::FollowFingers() {
  const auto& input = Use<Input>();
  const auto& pointers = Use<Pointers>();
  const auto before = fingers_;
  for (const Touch& touch : input.Touches()) {
    if (touch.phase == TouchPhase::Began) {
      if (!pointers.OverInterface(touch.id)) fingers_.push_back({touch.id, touch.position, touch.position, false});
      continue;
    }
    const auto finger = std::find_if(fingers_.begin(), fingers_.end(), [&](auto& f) { return f.id == touch.id; });
    if (finger == fingers_.end()) continue;
    if (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled) {
      fingers_.erase(finger);
      continue;
    }
    finger->now = touch.position;
  }
  if (dragging_) {
    for (Finger& finger : fingers_) finger.start = finger.now;
    return;
  }
  const bool sameHand = std::equal(fingers_.begin(), fingers_.end(), before.begin(), before.end(),
                                   [](auto& a, auto& b) { return a.id == b.id; });
  if (sameHand && fingers_.size() == 1) {
    Finger& finger = fingers_[0];
    if (finger.moved) Pan(before[0].now, finger.now);
    finger.moved |= glm::distance(finger.start, finger.now) > TapDistance;
  } else if (sameHand && fingers_.size() > 1) {
    const auto middle = [](const auto& fingers) { return (fingers[0].now + fingers[1].now) * 0.5f; };
    const auto spread = [](const auto& fingers) {
      return std::max(1.f, glm::distance(fingers[0].now, fingers[1].now));
    };
    Pan(middle(before), middle(fingers_));
    ZoomBy(spread(before) / spread(fingers_), middle(fingers_));
    for (Finger& finger : fingers_) finger.moved = true;
  }
  if (input.Wheel() != 0 && pointers.HitsAt(input.Position()).empty()) Wheel(input.Wheel(), input.Position());
}

// The ground that was below the finger stays below it.
void TouchCamera::Pan(vec2 from, vec2 to) {
  const auto* camera = Get<Camera>();
  const auto was = camera->ToGround(from), is = camera->ToGround(to);
  if (was && is) Pull(*was - *is);
}

// Moves within the bounds. Where code has taken the view outside them, the player can only bring it back.
void TouchCamera::Pull(vec3 way) {
  const auto middle = Ray{Where().Position(), Where().Forward()}.Meet(vec3(0));
  if (!middle) return;
  const vec2 now(middle->x, middle->z), wanted = now + vec2(way.x, way.z);
  const vec2 allowed = glm::clamp(wanted, glm::min(min, now), glm::max(max, now));
  Where().SetPosition(Where().Position() + vec3(allowed.x - now.x, 0, allowed.y - now.y));
}

void TouchCamera::ZoomBy(float factor, vec2 around) {
  const auto* camera = Get<Camera>();
  const float distance = Zoom();
  const auto before = camera->ToGround(around);
  if (distance == 0 || !before) return;
  const float wanted = std::clamp(distance * factor, std::min(nearest, distance), std::max(farthest, distance));
  Where().SetPosition(Where().Position() + Where().Forward() * (distance - wanted));
  if (const auto after = camera->ToGround(around)) Pull(*before - *after);
}

void MovesView::OnBeginDrag(const Pointer& finger) {
  if (TouchCamera* camera = Moved()) camera->Take(finger);
}
void MovesView::OnWheel(float notches) {
  if (TouchCamera* camera = Moved()) camera->Wheel(notches, Use<Input>().Position());
}

} // namespace ember
