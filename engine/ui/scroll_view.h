// Shows a part of something larger, and lets fingers move it.
//
//   ScrollView: {}          below it: an object `content`, usually a column with `height: fit`
//   Mask: {}
#pragma once
#include "engine/ui/pointer.h"

namespace ember {

class ScrollView : public Component, public PressHandler, public DragHandler {
public:
  Ref<Rect> content;
  bool horizontal = false, vertical = true;

  // 0 to 1: vertically 1 is the top, horizontally 0 the left. What was filled in before counts.
  float VerticalPosition() const { return Position(1); }
  float HorizontalPosition() const { return Position(0); }
  void SetVerticalPosition(float position) { SetPosition(1, position); }
  void SetHorizontalPosition(float position) { SetPosition(0, position); }
  // Moves it just as far as needed to bring an element of the content into sight.
  void Reveal(const Rect& element);
  void Stop() { speed_ = vec2(0); }
  Event<> moved;

  void OnDown(const Pointer&) override { Stop(); }
  void OnBeginDrag(const Pointer&) override;
  void OnDrag(const Pointer&) override;
  void OnEndDrag(const Pointer&) override;
  void OnLate() override;
  void OnDisable() override;
  FIELDS(content, horizontal, vertical)

private:
  float Position(int axis) const;
  void SetPosition(int axis, float position);
  // How far the content's lower left corner lies from the view's, and between which values it may.
  vec2 Offset() const;
  void Bounds(vec2& least, vec2& most) const;
  void MoveTo(vec2 offset);

  vec2 dragged_{0}; // the offset as the finger has it, beyond the bounds too
  vec2 speed_{0};
  bool dragging_ = false;
};

} // namespace ember
