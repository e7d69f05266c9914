// Shows a part of something larger, and lets fingers move it.
//
//   ScrollView: {}          below it: an object `content`, usually a column with `height: fit`
//   Mask: {}
#pragma once
#include "engine/ui/pointer.h"

namespace ember {

class ScrollView : public Component, public DragHandler {
public:
  Ref<Rect> content;
  bool horizontal = false, vertical = true;

  // 0 to 1: vertically 1 is the top, horizontally 0 the left. What was filled in before counts.
  float VerticalPosition() const { return Position(1); }
  void SetVerticalPosition(float position) { SetPosition(1, position); }
  void SetHorizontalPosition(float position) { SetPosition(0, position); }
  // Moves it just as far as needed to bring an element of the content into sight.
  void Reveal(const Rect& element);
  void Stop() { speed_ = vec2(0); }
  Event<> moved;

  void OnCreate() override;
  void OnTouch(const Pointer&) override { Stop(); }
  void OnBeginDrag(const Pointer&) override;
  void OnDrag(const Pointer&) override;
  void OnEndDrag(const Pointer&) override;
  void OnWheel(float notches) override;
  void OnLate() override;
  void OnDisable() override;
  FIELDS(content, horizontal, vertical)

private:
  float Position(int axis) const;
  void SetPosition(int axis, float position);
  // How far the content's lower left corner lies from the view's, and where it may lie.
  vec2 Offset() const;
  Area Bounds() const;
  void MoveTo(vec2 offset);
  vec2 Finger(const Pointer& pointer) const; // in the view's own space

  vec2 finger_{0};  // at its last step
  vec2 dragged_{0}; // the offset as the finger has it, also beyond the bounds
  vec2 before_{0};  // the offset in the last frame
  vec2 speed_{0};
  bool dragging_ = false;
};

} // namespace ember
