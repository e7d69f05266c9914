/*
 * While editing, the bytes typed in a frame are gathered into a copy of the value, and Set then
 * shows it and tells listeners. Leaving is decided afterwards, so letters typed in the same frame
 * as return still reach entered.
 */
#include "engine/ui/text_input.h"
#include <bit>

namespace ember {

COMPONENT(TextInput)

void TextInput::Set(std::string value) {
  if (value == value_) return;
  value_ = std::move(value);
  Show();
  changed(value_);
}

void TextInput::Edit(bool on) {
  editing_ = on;
  since_ = InWorld().clock.UnscaledNow();
  Show();
}

void TextInput::Show() {
  const bool caret = editing_ && std::fmod(InWorld().clock.UnscaledNow() - since_, 1.0) < 0.5;
  if (line_) line_->Set(value_ + (caret ? "|" : ""));
  if (hint_) hint_->Object().SetActive(value_.empty() && !editing_);
}

void TextInput::OnFrame() {
  if (!editing_) return;
  const Input& input = InWorld().Use<Input>();
  std::string next = value_;
  bool fits = false; // the present letter, as a whole
  for (char c : input.Typed()) {
    if (c == '\b') {
      while (!next.empty() && (next.back() & 0xC0) == 0x80) next.pop_back(); // the whole letter
      if (!next.empty()) next.pop_back();
      continue;
    }
    // A letter is taken or dropped with all its UTF-8 bytes, decided at the first: with 199 of 200
    // bytes used, a letter of two is refused and one of a single byte fits.
    if ((c & 0xC0) != 0x80) fits = int(next.size()) + std::max(1, std::countl_one(uint8_t(c))) <= longest;
    if (fits) next += c;
  }
  Set(next);
  const auto& under = InWorld().Use<Pointers>().Under();
  const bool elsewhere = input.Pressed() && (under.empty() || !under[0].object || !under[0].object->IsBelow(Object()));
  if (input.KeyPressed("Return")) {
    Edit(false);
    entered(value_);
  } else if (elsewhere) Edit(false);
  else Show();
}

} // namespace ember
