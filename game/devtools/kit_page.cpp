/*
 * Shows one page of samples at a time and lets them be tried. OnInit remembers the texts and wires
 * the controls; OnShow then sets page and language from the window's data.
 */
#include "game/devtools/kit_page.h"
#include "engine/ui/tween_ui.h"

namespace Orbek {
COMPONENT(KitPage)

void KitPage::OnInit() {
  for (Text* text : Object().GetAllBelow<Text>(true))
    if (!text->Get().empty()) texts_.push_back({text, text->Get()});
  for (int i = 0; i < int(Tabs.size()); ++i)
    Tabs[size_t(i)]->Get<Button>()->clicked.Listen(*this, [this, i] { Turn(i + 1); });
  Upgrade_Btn->clicked.Listen(*this, [this] {
    const float now = Fire->Get();
    // Fills up in steps of 0.2, and starts over at 0.1 once it is above 0.9.
    Tween(*this).Fill(Fire, now > 0.9f ? 0.1f : now + 0.2f, 0.4f);
  });
  Done_Btn->clicked.Listen(*this, [this] {
    Toast->SetActive(true);
    Tween(*this).Fade(Toast, 0, 0.5f).From(1).Delay(2).Then([this] { Toast->SetActive(false); });
  });
  ClosedBy({Close_Btn});
  Language->changed.Listen(*this, [this](int language) { Say(language == 1); });
}

void KitPage::OnShow() {
  Turn(mPanelData.page);
  Language->Set(mPanelData.chinese);
  Say(mPanelData.chinese);
}

// Pages count from 1, the lists from 0. A number outside the range leaves all pages closed.
void KitPage::Turn(int page) {
  for (int i = 0; i < int(Tabs.size()); ++i) {
    const bool chosen = i + 1 == page;
    Tabs[size_t(i)]->Child("On")->SetActive(chosen);
    Tabs[size_t(i)]->Child("Off")->SetActive(!chosen);
    Pages[size_t(i)]->SetActive(chosen);
    if (chosen) Tween(*this).Fade(Pages[size_t(i)], 1, 0.25f).From(0);
  }
}

// Starts from the remembered English, so switching back loses nothing. A text without a
// translation stays English.
void KitPage::Say(bool chinese) {
  for (auto& [text, english] : texts_)
    if (text) text->Set(chinese ? words.Get(english, english) : english);
}

} // namespace Orbek
