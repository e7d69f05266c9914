/*
 * Turns pointer events into clicks and a short movement of the scale. A press starts the shrinking
 * and sets the time of the first repeat; OnFrame drives both by the unscaled clock. Release or
 * leaving springs back from whatever scale was reached.
 */
#include "engine/ui/button.h"
#include "engine/motion/ease.h"
#include "engine/ui/group.h"

namespace ember {

COMPONENT(Button)

namespace {
constexpr float ShrinkTime = 0.08f, SpringTime = 0.15f;
constexpr double FirstRepeat = 0.5, NextRepeat = 0.1;
} // namespace

bool Button::Interactable() const { return interactable && Group::Awake(Object()); }

void Button::OnClick(const Pointer&) {
  if (Interactable() && !repeated_ && !Waits()) Click();
}
bool Button::TappedElse() const { return InWorld().Use<Pointers>().JustTappedElse(*Rect::Of(Object())); }
void Button::Click() {
  Use<Pointers>().clicked(Object());
  clicked();
}

void Button::Repeat() {
  if (!held_ || !repeats || grey || !Interactable() || InWorld().clock.UnscaledNow() < nextClick_) return;
  // Counted from now, not from when the click was due, so a slow frame causes no burst: due at
  // 10.5 but run at 10.8, the next comes at 10.9.
  nextClick_ = InWorld().clock.UnscaledNow() + NextRepeat;
  repeated_ = true; // letting go is no further click
  Click();
}

void Button::OnDown(const Pointer&) {
  held_ = true;
  repeated_ = false;
  nextClick_ = InWorld().clock.UnscaledNow() + FirstRepeat;
  if (!Interactable() || shrink == 1) return;
  // During a movement the local scale is a shrunken one; taking it as the resting scale would make
  // the button smaller with every quick press.
  if (state_ == Resting) rest_ = Where().LocalScale();
  state_ = Shrinking;
  from_ = now_;
  time_ = 0;
}
void Button::OnUp(const Pointer&) { SpringBack(); }
void Button::OnExit(const Pointer&) { SpringBack(); }
void Button::SpringBack() {
  held_ = false;
  if (state_ != Shrinking) return;
  state_ = Springing;
  from_ = now_;
  time_ = 0;
}

void Button::OnFrame() {
  Repeat();
  if (state_ == Resting) return;
  time_ += InWorld().clock.UnscaledDelta();
  if (state_ == Shrinking) now_ = Lerp(from_, shrink, time_ / ShrinkTime);
  else now_ = time_ < SpringTime ? from_ + (1 - from_) * Eased(Ease::OutBack, time_ / SpringTime) : 1;
  Where().SetLocalScale(rest_ * now_);
  if (state_ == Springing && time_ >= SpringTime) state_ = Resting;
}

void Button::OnDisable() {
  held_ = false;
  if (state_ == Resting) return;
  // Otherwise the next press would take the half-moved scale for the resting one.
  Where().SetLocalScale(rest_);
  state_ = Resting;
  now_ = 1;
}

} // namespace ember
