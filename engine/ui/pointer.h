// Fingers on the interface. What lies under each is found once a frame, before anything else happens, and serves the
// whole frame: a pop-up that closes on a press doesn't let the same press through to what is behind it.
//
// A component takes part by being a PressHandler, ClickHandler or DragHandler. Each kind of event goes to the nearest
// object with such a handler, at or above what was touched.
#pragma once
#include "engine/input/input.h"
#include "engine/ui/rect.h"
#include <span>

namespace ember {

struct Pointer {
  int id = 0;
  vec2 position{0}; // pixels from the bottom left of the screen
  vec2 moved{0};    // since the last frame
  vec2 start{0};    // where it went down
};

class PressHandler {
public:
  virtual ~PressHandler() = default;
  virtual void OnDown(const Pointer&) {}
  // Comes for every OnDown, wherever the finger is lifted, and also when the object becomes inactive.
  virtual void OnUp(const Pointer&) {}
  virtual void OnExit(const Pointer&) {} // moved off, or a drag took over
};

class ClickHandler {
public:
  virtual ~ClickHandler() = default;
  virtual void OnClick(const Pointer&) = 0; // pressed and released on it, without a drag
};

class DragHandler {
public:
  virtual ~DragHandler() = default;
  virtual void OnTouch(const Pointer&) {} // a press that may become a drag
  virtual void OnBeginDrag(const Pointer&) {}
  virtual void OnDrag(const Pointer&) = 0;
  virtual void OnEndDrag(const Pointer&) {}
  virtual void OnWheel(float) {} // notches, up is positive
};

class Pointers : public System {
public:
  static constexpr Step Steps[] = {Step::Input};
  static constexpr float DragDistance = 10; // canvas units before a press becomes a drag

  Pointers();
  void OnStep(Step) override;
  Event<SceneObject&> clicked; // any button, before it acts
  // The touches of one frame.
  void Handle(std::span<const Touch> touches);

  // ---- what the game asks ----
  // Whether the finger is over any element that stops fingers. The first finger unless one is named.
  bool OverInterface(int id = First) const { return !Under(id).empty(); }
  // Whether what lies in front there takes taps; a window that is closing doesn't.
  bool Heard(int id = First) const { return OverInterface(id) && !Under(id).front().asleep; }
  // The first element under the finger that carries a button itself, as it was at the start of the frame.
  struct ButtonHit {
    Ref<SceneObject> object;
    int layer;
    std::string tag;
  };
  std::optional<ButtonHit> ButtonUnder(int id = First) const;

  static constexpr int First = -1;
  struct Hit {
    Ref<SceneObject> object;
    std::optional<ButtonHit> button;
    bool asleep; // in a group that takes no input: it covers, but hears nothing
  };
  // Front to back.
  const std::vector<Hit>& Under(int id = First) const;
  std::vector<Hit> HitsAt(vec2 pixels) const;

  // Whether a tap has just met something else where this rectangle lies now. Quick taps at one place all mean what lay
  // there first.
  bool JustTappedElse(const Rect& rect) const;

  // An object is no longer shown: whatever was pressed on it gets its up now.
  void Hidden(SceneObject& object);

private:
  struct Finger {
    Pointer pointer;
    std::vector<Hit> under;
    Ref<SceneObject> pressed, clicked, dragged; // who hears presses, clicks and drags
    bool down = false, inside = false, dragging = false;
  };
  static SceneObject* Front(const Finger& finger);
  void Press(Finger& finger);
  void Move(Finger& finger);
  void Drag(Finger& finger);
  void Release(Finger& finger, bool cancelled);
  void LetGo(Finger& finger, bool left);
  void Remember(const Ref<SceneObject>& on, vec2 at);
  struct Tap {
    Ref<SceneObject> on; // what heard it
    vec2 at{0};          // pixels
    double time = -100;
  } tap_; // the last one
  std::vector<std::shared_ptr<Finger>> fingers_;
  std::vector<Hit> hover_; // under the mouse while its wheel turns
};

} // namespace ember
