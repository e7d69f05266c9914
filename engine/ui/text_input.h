// A line to type in; a tap begins, return or a tap elsewhere ends. Below it: a text `line`, and a text `hint` that
// shows while it is empty.
#pragma once
#include "engine/ui/pointer.h"
#include "engine/ui/text.h"

namespace ember {

class TextInput : public Component, public ClickHandler {
public:
  const std::string& Get() const { return value_; }
  void Set(std::string value);
  void Edit(bool on);
  bool Editing() const { return editing_; }
  Event<const std::string&> changed, entered; // each letter; return

  int longest = 200; // bytes

  void OnCreate() override { Show(); }
  void OnClick(const Pointer&) override { Edit(true); }
  void OnFrame() override;
  void OnDisable() override { Edit(false); }
  FIELDS(value_, longest, line_, hint_)

private:
  void Show();
  std::string value_;
  Ref<Text> line_, hint_;
  bool editing_ = false;
  double since_ = 0; // the caret blinks from here on
};

} // namespace ember
