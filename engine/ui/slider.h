// A value between two ends: a bar that shows it, with or without a knob to set it.
//
//   Slider: {value: 0.4}                       below it: an object `fill`, and a `knob` to slide
//   Slider: {value: 0.4, knob: none}           only shows
#pragma once
#include "engine/ui/pointer.h"

namespace ember {

class Slider : public Component, public PressHandler, public DragHandler {
public:
  // Clamped to its ends. Works whatever the slider's state.
  void Set(float value);
  void RunTo(float value, float seconds = 0.4f); // in unscaled time
  float Get() const { return value_; }
  Event<float> changed;

  bool interactable = true;
  float least = 0, most = 1;

  void OnCreate() override { Show(); }
  void OnEnable() override { Show(); }
  void OnFrame() override;
  void OnDown(const Pointer& pointer) override { Follow(pointer); }
  void OnDrag(const Pointer& pointer) override { Follow(pointer); }
  FIELDS(value_, least, most, interactable, fill_, knob_)
  void Read(const Node& node, const ReadOptions& options) override;

private:
  void Follow(const Pointer& pointer);
  void Show();
  float value_ = 0;
  float from_ = 0, to_ = 0, time_ = 0, seconds_ = 0; // a run to a new value
  Ref<Rect> fill_, knob_;
};

} // namespace ember
