/*
 * Components that add behaviour to buttons, either polling the button's state each frame or taking
 * presses themselves. Both repeating kinds keep a pressed flag and a timer, set at the press and
 * advanced in OnFrame.
 */
#include "game/framework/button_extension.h"

namespace Orbek {
COMPONENT(ButtonExtension)
COMPONENT(ButtonClick)
COMPONENT(ComButton)
COMPONENT(DragBtn)

void ButtonExtension::OnStart() {
  // Empty references get white as a placeholder, so that index i means the same entry in both
  // lists. The colours must be saved before Show overwrites them.
  for (auto& text : graysTxt) textColors_.push_back(text ? text->color : vec4(1));
  for (auto& image : mImgColor) imageColors_.push_back(image ? image->color : vec4(1));
  interactable_.Watch(*this, [this](bool interactable) { Show(interactable); });
}
void ButtonExtension::OnFrame() {
  if (const Button* button = Get<Button>()) interactable_ = button->interactable;
}
void ButtonExtension::Show(bool interactable) {
  for (size_t i = 0; i < graysTxt.size(); ++i)
    if (graysTxt[i]) graysTxt[i]->color = interactable ? textColors_[i] : normalColor;
  for (size_t i = 0; i < mImgColor.size(); ++i)
    if (mImgColor[i]) mImgColor[i]->color = interactable ? imageColors_[i] : normalColor;
  for (auto& image : mImgGray)
    if (image) image->grey = !interactable;
  if (grayButtonIocn) grayButtonIocn->interactable = interactable;
}

void ButtonClick::OnDown(const Pointer&) {
  pressed_ = Get<Button>() && Get<Button>()->Interactable();
  // Starts below zero: 0.1 - 0.4 = -0.3, so the first repeat comes after 0.4 s and later ones
  // every 0.1 s.
  time_ = TimeInterval - wait;
}
void ButtonClick::OnFrame() {
  if (!pressed_) return;
  Button* button = Get<Button>();
  if (!button || !button->Interactable()) {
    // Ends this press for good; a button enabled again needs a new one.
    pressed_ = false;
    return;
  }
  time_ += InWorld().clock.Delta();
  if (time_ < TimeInterval) return;
  time_ = 0;
  button->clicked();
}

void ComButton::OnDown(const Pointer&) {
  if (gray_) return;
  pressed_ = true;
  time_ = 0;
  Object().GetOrAdd<Group>().opacity = 0.8f;
  Invoke();
}
void ComButton::OnUp(const Pointer&) {
  pressed_ = false;
  Object().GetOrAdd<Group>().opacity = 1;
}
void ComButton::OnFrame() {
  if (!m_IsLinking || !pressed_ || gray_ || !Group::Awake(Object())) return; // a closing window sleeps
  time_ += InWorld().clock.Delta();
  if (time_ <= m_VaildTime + m_LickTime) return;
  // The first repeat comes after 1 + 0.3 s; starting again from 1 leaves 0.3 s between later ones.
  time_ = m_VaildTime;
  Invoke();
}
void ComButton::Look(bool gray) {
  gray_ = gray;
  Image* image = Get<Image>();
  if (!image) return;
  if (m_GraySprite.empty()) image->grey = gray;
  else image->SetSprite(gray ? m_GraySprite : m_NormalSprite);
}

} // namespace Orbek
