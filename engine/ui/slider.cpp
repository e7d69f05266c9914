/*
 * Code and fingers both change the value through Set, which clamps it, shows it, and then tells
 * listeners if it differs.
 */
#include "engine/ui/slider.h"
#include "engine/ui/canvas.h"
#include "engine/ui/group.h"

namespace ember {

COMPONENT(Slider)

void Slider::Set(float value) {
  value = std::clamp(value, least, std::max(least, most));
  const bool differs = value != value_;
  value_ = value;
  Show();
  if (differs) changed(value);
}

void Slider::Show() {
  const float part = most > least ? std::clamp((value_ - least) / (most - least), 0.f, 1.f) : 0;
  if (fill_) fill_->SetFillAmount(part);
  if (knob_) knob_->SetHang(part);
}

void Slider::Follow(const Pointer& pointer) {
  const Rect* rect = Rect::Of(Object());
  if (!interactable || !rect || !knob_) return;
  const auto point = ScreenToPlane(*rect, pointer.position);
  if (!point || rect->Width() <= 0) return;
  // From 0 at the left edge to 1 at the right: 50 into a width of 200 is 0.25, which between ends
  // of 10 and 20 sets 12.5.
  const float part = (Where().ToLocal(*point).x - rect->LocalArea().min.x) / rect->Width();
  Set(least + (most - least) * std::clamp(part, 0.f, 1.f));
}

} // namespace ember
