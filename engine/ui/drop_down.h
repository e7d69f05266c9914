// One of several options; a tap shows them all. Below it: a text `line` with the present one, and a hidden `list` whose
// first child is the pattern of a row: a button with a text.
#pragma once
#include "engine/ui/pointer.h"
#include "engine/ui/text.h"

namespace ember {

class DropDown : public Component, public ClickHandler {
public:
  int Get() const { return value_; }
  void Set(int value);
  Event<int> changed;

  void OnCreate() override;
  void OnClick(const Pointer&) override;
  void OnFrame() override;
  FIELDS(options_, value_, line_, list_)

private:
  void Fill();
  std::vector<std::string> options_;
  int value_ = 0;
  Ref<Text> line_;
  Ref<SceneObject> list_;
};

} // namespace ember
