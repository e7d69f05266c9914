/*
 * Each frame copies the button's state into a watched value, whose watcher repaints the texts and
 * pictures with normalColor or with the colours noted at the start.
 */
#include "game/spare/button_extension.h"

namespace Orbek {
COMPONENT(ButtonExtension)
COMPONENT(DragBtn)

void ButtonExtension::OnStart() {
  // An empty reference still gets an entry, so that index i means the same text in both lists.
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

} // namespace Orbek
