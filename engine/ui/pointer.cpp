/*
 * Turns touches into events for the components of interface objects. In each frame every known
 * finger first gets its new place and the list of what lies under it, front first; only then are
 * handlers called. A press settles which objects will get the press, the click and the drag, and
 * the finger keeps them until it is lifted, a drag takes over or the object is hidden. Handlers
 * may change nearly anything, so a finger's state is cleared before the events that end it are
 * sent.
 */
#include "engine/ui/pointer.h"
#include "engine/ui/canvas.h"
#include "engine/ui/immediate.h"
#include "engine/ui/walk.h"

namespace ember {

Pointers::Pointers() { Use<Input>(); } // it goes first in each frame

// ---- what lies under a point ----
namespace {

struct Seeker {
  vec2 view; // -1 to 1
  mat4 camera;
  std::vector<Pointers::Hit>& hits;

  bool Covers(Rect& rect, float reach) const {
    // There is no point on a plane that is seen from its edge. A negative inset widens the area by
    // the reach.
    const auto point = OnPlane(camera * rect.Where().Matrix(), view);
    return point && rect.LocalArea().Inset(-reach).Contains(*point);
  }
  void Visit(Rect& rect, Graphic& graphic, const Surroundings& around) {
    if (!graphic.touch || !around.blocks || !Covers(rect, graphic.reach)) return;
    SceneObject& object = rect.Object();
    if (!hits.empty() && hits.back().object == &object) return; // two graphics of one object
    Pointers::Hit hit{&object, {}, !around.awake};
    if (rect.GetParts().button) hit.button = {&object, object.layer, object.tag};
    hits.push_back(std::move(hit));
  }
  // For a mask the bare rectangle counts, without any reach. Nothing is stored, so `PopMask` has
  // nothing to undo.
  bool PushMask(Rect& rect) { return Covers(rect, 0); }
  void PopMask() {}
};

// The nearest object at or above this one with such a handler that is running.
template <class Handler> SceneObject* FindHandler(SceneObject* object) {
  for (; object; object = object->Parent())
    for (auto& component : object->Components())
      if (component->Running() && !component->Ended() && dynamic_cast<Handler*>(component.get())) return object;
  return nullptr;
}

template <class Handler, class Call> void Send(const Ref<SceneObject>& to, const Call& call) {
  // Goes by index and asks for `to` again each time, since a handler may remove the object or
  // change its components. One that throws is logged, and the next still gets the event.
  for (size_t i = 0; to && i < to->Components().size(); ++i) {
    Component& component = *to->Components()[i];
    auto* handler = component.Running() && !component.Ended() ? dynamic_cast<Handler*>(&component) : nullptr;
    if (handler) try {
        call(*handler);
      } catch (...) { LogException("a pointer event on " + to->name); }
  }
}

} // namespace

std::vector<Pointers::Hit> Pointers::HitsAt(vec2 pixels) const {
  if (Use<Immediate>().Covers(pixels)) return {{nullptr, {}, true}}; // a developer's button lies above everything
  std::vector<Hit> hits;
  for (Canvas* canvas : Use<Interface>().Canvases()) {
    Seeker seeker{ScreenToView(pixels), canvas->View(), hits};
    WalkInterface(canvas->Object(), {}, seeker);
  }
  // The canvases come back to front; from here on index 0 is the front.
  std::reverse(hits.begin(), hits.end());
  return hits;
}

const std::vector<Pointers::Hit>& Pointers::Under(int id) const {
  for (auto& finger : fingers_)
    if (id == First || finger->pointer.id == id) return finger->under;
  // Filled only in a frame in which the wheel turns and no finger is known, otherwise empty.
  return hover_;
}
std::optional<Pointers::ButtonHit> Pointers::ButtonUnder(int id) const {
  for (auto& hit : Under(id))
    if (hit.button) return hit.button;
  return {};
}

// ---- events ----

void Pointers::OnStep(Step) {
  const Input& input = Use<Input>();
  Handle(input.Touches());
  hover_.clear();
  if (input.Wheel() == 0 || !fingers_.empty()) return;
  hover_ = HitsAt(input.Position());
  if (hover_.empty() || hover_[0].asleep) return;
  Send<DragHandler>(FindHandler<DragHandler>(hover_[0].object.get()),
                    [&](DragHandler& handler) { handler.OnWheel(input.Wheel()); });
}

void Pointers::Handle(std::span<const Touch> touches) {
  // Lifted fingers stay until here, so that `Under` can answer for them through the rest of their
  // last frame.
  std::erase_if(fingers_, [](auto& finger) { return !finger->down; }); // lifted in the last frame
  std::vector<std::shared_ptr<Finger>> moved;
  for (const Touch& touch : touches) {
    auto found =
        std::find_if(fingers_.begin(), fingers_.end(), [&](auto& finger) { return finger->pointer.id == touch.id; });
    if (found == fingers_.end()) {
      // A touch whose beginning was not seen is ignored until it ends.
      if (touch.phase != TouchPhase::Began) continue;
      auto finger = std::make_shared<Finger>();
      finger->pointer = {touch.id, touch.position, vec2(0), touch.position};
      found = fingers_.insert(fingers_.end(), finger);
    }
    Finger& finger = **found;
    // Has to come before the old position is overwritten.
    finger.pointer.moved = touch.position - finger.pointer.position;
    finger.pointer.position = touch.position;
    finger.under = HitsAt(touch.position);
    moved.push_back(*found);
  }
  for (size_t i = 0, next = 0; i < touches.size() && next < moved.size(); ++i) { // only now: an event may change all
    // Ignored touches are missing from `moved`. With touches 4, 7 and 9, of which 7 is ignored,
    // the round for 7 passes and 9 still meets its finger.
    if (touches[i].id != moved[next]->pointer.id) continue;
    Finger& finger = *moved[next++];
    switch (touches[i].phase) {
    case TouchPhase::Began:
      Press(finger);
      break;
    case TouchPhase::Moved:
    case TouchPhase::Stationary:
      Move(finger);
      break;
    case TouchPhase::Ended:
    case TouchPhase::Cancelled:
      Release(finger, touches[i].phase == TouchPhase::Cancelled);
      break;
    }
  }
}

SceneObject* Pointers::Front(const Finger& finger) {
  // A front object that is asleep gives nothing, rather than the one behind it: it still covers
  // that.
  return finger.under.empty() || finger.under[0].asleep ? nullptr : finger.under[0].object.get();
}

void Pointers::Press(Finger& finger) {
  finger.down = true;
  SceneObject* front = Front(finger);
  // Each kind is sought on its own, so a finger can press a button and drag the list around it.
  finger.pressed = FindHandler<PressHandler>(front);
  finger.clicked = FindHandler<ClickHandler>(front);
  finger.dragged = FindHandler<DragHandler>(front);
  finger.inside = true;
  Send<DragHandler>(finger.dragged, [&](DragHandler& handler) { handler.OnTouch(finger.pointer); });
  Send<PressHandler>(finger.pressed, [&](PressHandler& handler) { handler.OnDown(finger.pointer); });
}

void Pointers::Move(Finger& finger) {
  // Goes first, as a drag that begins may let go of the pressed object; `inside` is false then and
  // no second exit is sent.
  Drag(finger);
  SceneObject* front = Front(finger);
  const bool inside = finger.pressed && front && front->IsBelow(*finger.pressed);
  if (std::exchange(finger.inside, inside) && !inside)
    Send<PressHandler>(finger.pressed, [&](PressHandler& handler) { handler.OnExit(finger.pointer); });
}

void Pointers::Drag(Finger& finger) {
  if (!finger.dragged) return;
  if (!finger.dragging) {
    // Both conversions start from the bottom left, so a difference can be converted like a point.
    // The move that exceeds the distance sends `OnBeginDrag`, and `OnDrag` follows from the next
    // one on.
    if (glm::length(ScreenToCanvas(finger.pointer.position - finger.pointer.start)) <= DragDistance) return;
    finger.dragging = true;
    finger.clicked = nullptr;
    // An object that is both pressed and dragged stays pressed until the finger is lifted.
    if (finger.pressed != finger.dragged) LetGo(finger, true);
    Send<DragHandler>(finger.dragged, [&](DragHandler& handler) { handler.OnBeginDrag(finger.pointer); });
  } else if (finger.pointer.moved != vec2(0))
    Send<DragHandler>(finger.dragged, [&](DragHandler& handler) { handler.OnDrag(finger.pointer); });
}

namespace {
constexpr double DoubleTap = 0.4, QuickTap = 1.2; // seconds after another
constexpr float SamePlace = 60;                   // canvas units from it
} // namespace

void Pointers::Release(Finger& finger, bool cancelled) {
  // The last bit of way can still begin a drag, which takes the click away.
  Drag(finger);
  finger.down = false;
  const Ref<SceneObject> clicked = std::exchange(finger.clicked, nullptr);
  // Settled before `LetGo`, whose handlers may change what lies there. A cancelled touch gets no
  // click, but its `OnUp` and `OnEndDrag` are still sent.
  const bool click = !cancelled && clicked && clicked == FindHandler<ClickHandler>(Front(finger));
  LetGo(finger, false);
  const bool asleep = !finger.under.empty() && finger.under[0].asleep; // a tap that nobody hears means nothing
  if (!cancelled && !finger.dragging && !asleep) Remember(clicked, finger.pointer.position);
  // The second tap of a double tap means what the first one met, not what has opened there meanwhile.
  const bool meant = tap_.on == clicked || World::Get().clock.UnscaledNow() - tap_.time >= DoubleTap;
  if (click && meant) Send<ClickHandler>(clicked, [&](ClickHandler& handler) { handler.OnClick(finger.pointer); });
  if (std::exchange(finger.dragging, false))
    Send<DragHandler>(finger.dragged, [&](DragHandler& handler) { handler.OnEndDrag(finger.pointer); });
  finger.dragged = nullptr;
}

void Pointers::Remember(const Ref<SceneObject>& on, vec2 at) {
  const double now = World::Get().clock.UnscaledNow();
  const bool again = now - tap_.time < QuickTap && glm::length(ScreenToCanvas(at - tap_.at)) < SamePlace;
  // A quick tap at the same place on something else leaves the first one remembered. If A was
  // tapped and B has appeared there, a tap after 0.3 seconds is not passed on to B, while one
  // after 0.5 seconds is.
  if (!again || on == tap_.on) tap_ = {on, at, now};
}

bool Pointers::JustTappedElse(const Rect& rect) const {
  // True only for a recent tap that met another object but lies within this rectangle.
  if (World::Get().clock.UnscaledNow() - tap_.time >= QuickTap || tap_.on == &rect.Object()) return false;
  const auto point = ScreenToPlane(rect, tap_.at);
  return point && rect.Contains(*point);
}

void Pointers::LetGo(Finger& finger, bool left) {
  // Taken out first, so that a handler which hides the object does not cause a second `OnUp`.
  const Ref<SceneObject> pressed = std::exchange(finger.pressed, nullptr);
  if (left && std::exchange(finger.inside, false))
    Send<PressHandler>(pressed, [&](PressHandler& handler) { handler.OnExit(finger.pointer); });
  Send<PressHandler>(pressed, [&](PressHandler& handler) { handler.OnUp(finger.pointer); });
}

void Pointers::Hidden(SceneObject& object) {
  // By index and with a pointer of its own, since the handlers called here may change the list.
  // Only the object itself is compared; those below it need calls of their own.
  for (size_t i = 0; i < fingers_.size(); ++i) {
    const auto finger = fingers_[i];
    if (finger->clicked == &object) finger->clicked = nullptr;
    if (finger->pressed == &object) LetGo(*finger, false);
    if (finger->dragged == &object) {
      const Ref<SceneObject> dragged = std::exchange(finger->dragged, nullptr);
      if (std::exchange(finger->dragging, false))
        Send<DragHandler>(dragged, [&](DragHandler& handler) { handler.OnEndDrag(finger->pointer); });
    }
  }
}

} // namespace ember
