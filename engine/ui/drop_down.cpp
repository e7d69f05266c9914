/*
 * Keeps one choice out of a list of strings and shows it as a line of text that opens into rows.
 * Creation hides the list and copies a row for each option from the pattern. A click on a row
 * closes the list and goes through `Set`, which announces the change.
 */
#include "engine/ui/drop_down.h"
#include "engine/ui/button.h"

namespace ember {

COMPONENT(DropDown)

void DropDown::OnCreate() {
  list_->SetActive(false);
  Fill();
}

void DropDown::Fill() {
  if (list_->ChildCount() == 0) return LogError("The list of " + Object().name + " has no row to copy.");
  SceneObject& pattern = *list_->Child(0);
  if (!pattern.GetBelow<Text>(true) || !pattern.Get<Button>())
    return LogError("The row in the list of " + Object().name + " needs a text below it and has to be a button.");
  // The pattern stays switched off as child 0, so that the rows can be made anew from it.
  pattern.SetActive(false);
  while (list_->ChildCount() > 1) list_->Child(1)->Destroy();
  for (size_t i = 0; i < options_.size(); ++i) {
    SceneObject& row = pattern.Copy();
    row.GetBelow<Text>(true)->Set(options_[i]);
    row.Get<Button>()->clicked.Listen(*this, [this, i] {
      list_->SetActive(false);
      Set(int(i));
    });
    row.SetActive(true);
  }
  line_->Set(value_ >= 0 && value_ < int(options_.size()) ? options_[size_t(value_)] : "");
}

void DropDown::Set(int value) {
  // With three options, 3 and -1 are refused, and so is the present index: no event comes then.
  if (value == value_ || value < 0 || value >= int(options_.size())) return;
  value_ = value;
  line_->Set(options_[size_t(value)]);
  changed(value);
}

void DropDown::OnClick(const Pointer&) {
  list_->SetActive(!list_->ActiveSelf());
  Object().MoveLast(); // above what lies below it
}

void DropDown::OnFrame() { // a press elsewhere closes it
  if (!list_->ActiveSelf() || !InWorld().Use<Input>().Pressed()) return;
  const auto& under = InWorld().Use<Pointers>().Under();
  // The first hit is the front one. A hit without an object closes the list, too.
  if (under.empty() || !under[0].object || !under[0].object->IsBelow(Object())) list_->SetActive(false);
}

} // namespace ember
