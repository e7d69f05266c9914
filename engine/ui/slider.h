// A value between two ends: a bar that shows it, with or without a knob to set it.
//
//   Slider: {value: 0.4}                       below it: an image `fill`, and a `knob` to slide
//   Slider: {value: 0.4, knob: none}           only shows
#pragma once
#include "engine/ui/image.h"
#include "engine/ui/pointer.h"

namespace ember {

class Slider : public Component, public DragHandler {
public:
  // Kept between its ends. Works whatever the slider's state.
  void Set(float value);
  float Get() const { return value_; }
  Event<float> changed;

  bool interactable = true;
  float least = 0, most = 1;

  void OnCreate() override { Show(); }
  void OnTouch(const Pointer& pointer) override { Follow(pointer); }
  void OnBeginDrag(const Pointer& pointer) override { Follow(pointer); }
  void OnDrag(const Pointer& pointer) override { Follow(pointer); }
  FIELDS(value_, least, most, interactable, fill_, knob_)

private:
  void Follow(const Pointer& pointer);
  void Show();
  float value_ = 0;
  Ref<Image> fill_;
  Ref<Rect> knob_;
};

} // namespace ember
