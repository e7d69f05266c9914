// A switch. Below it: an object `on` and one `off`, of which the fitting one is shown.
#pragma once
#include "engine/ui/pointer.h"

namespace ember {

class Toggle : public Component, public ClickHandler {
public:
  bool Get() const { return value_; }
  void Set(bool value);
  Event<bool> changed;
  bool interactable = true;

  void OnCreate() override { Show(); }
  void OnClick(const Pointer&) override {
    if (interactable) Set(!value_);
  }
  FIELDS(value_, interactable, on_, off_)

private:
  void Show();
  bool value_ = false;
  Ref<SceneObject> on_, off_;
};

} // namespace ember
