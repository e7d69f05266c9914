/*
 * Shows one of two objects for its value and tells listeners after a real change.
 */
#include "engine/ui/toggle.h"

namespace ember {

COMPONENT(Toggle)

void Toggle::Set(bool value) {
  if (value == value_) return;
  value_ = value;
  Show();
  changed(value);
}
void Toggle::Show() {
  if (on_) on_->SetActive(value_);
  if (off_) off_->SetActive(!value_);
}

} // namespace ember
